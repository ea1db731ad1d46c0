/*
 * Fixes the exact text that records produce: the order of members, which empty ones are left out,
 * and how numbers, dates and special characters look. ToWire gives the compact form, ToJson the
 * indented one, and JsonSerde a variant with camel case names. The expected texts are compared
 * character by character, so a change in member order counts as a failure. A few cases also read
 * the text back to show that nothing written is unreadable.
 */
#include "model/content/ExerciseExchange.h"
#include "model/content/ItemEvents.h"
#include "model/content/ItemResults.h"
#include "model/content/SpeechResponse.h"
#include "model/record/JsonSerde.h"
#include "model/service/Account.h"
#include "model/service/ClientConfig.h"
#include "model/service/ErrorBodies.h"
#include "model/service/Questionnaire.h"
#include "model/service/SignIn.h"
#include "model/service/StartingLevelDashboard.h"
#include "model/service/WeekOneDashboard.h"

#include <cmath>
#include <gtest/gtest.h>
#include <limits>

namespace Tavro::Model {
namespace {

TEST(Writing, PutsEnumerationsFirstAndLeavesOutWhatIsEmpty) {
    // Designated initializers follow the order of declaration, so ItemEventListened shows that its
    // enumerations move ahead of time and index. Emptiness is decided per member: required ones of
    // LoginRequest appear as null, a viewId of 0 disappears while -1 stays, and false is written.
    // In TooManyRequestsResponse even a code of 0 and an empty message remain.
    const struct {
        std::string wire;
        std::string expected;
    } cases[] = {
        {ToWire(LoginRequest{}), R"({"email":null,"password":null})"},
        {ToWire(Fraction{}), R"({"unreduced":false})"},
        {ToWire(SLTDashboardRequest{}), "{}"},
        {ToWire(WeekOneState{}), R"({"completed":false})"},
        {ToWire(WeekOneState{.viewId = -1}), R"({"viewId":-1,"completed":false})"},
        {ToWire(WeekOnePersonalizedDashboardRequest{.version = "4", .language = StudyLanguage::EnUS}),
         R"({"language":"en-US","version":"4"})"},
        {ToWire(TooManyRequestsResponse{.message = "", .limiter = QuotaLimiter::User}),
         R"({"limiter":"User","code":0,"message":""})"},
        {ToWire(StartExerciseRequest{
             .goalId = 1, .courseId = 2, .lessonId = 3, .studyType = StudyType::Regular}),
         R"({"studyType":"regular","goalId":1,"courseId":2,"lessonId":3,"resetLesson":false})"},
        {ToWire(ItemEventListened{.eventType = EventType::Listened,
                                  .time = 900,
                                  .index = 2,
                                  .listeningType = ListeningType::ListenedModel,
                                  .listeningTrigger = ListeningTrigger::PrimaryButton}),
         R"({"eventType":"Listened","listeningType":"ListenedModel","listeningTrigger":"PrimaryButton",)"
         R"("time":900,"index":2,"resultsState":false})"},
        {ToWire(QuestionnaireQuestion{}),
         R"({"navbar":false,"tiles":false,"progress":false,"dark":false,"footer":false})"},
    };
    for (const auto& each : cases)
        EXPECT_EQ(each.wire, each.expected);
}

TEST(Writing, NestsRecordsListsAndValuesOfAnyKind) {
    const auto start = Make(SessionItemEvent{.eventType = EventType::Start});
    // The empty list of tags is written as [], because a list that is present differs from an
    // absent one. The event keeps its time of 0.
    EXPECT_EQ(ToWire(SessionItemResult{.sessionItemId = "a",
                                       .exerciseItemId = 7,
                                       .resultCode = SessionItemResultCode::Correct,
                                       .events = {start},
                                       .tags = std::vector<SessionItemResultTag>()}),
              R"({"resultCode":"Correct","sessionItemId":"a","exerciseItemId":7,)"
              R"("events":[{"eventType":"Start","time":0}],"tags":[]})");

    const auto target = Make(Target{.word = "ship", .phoneme = "i"});
    const auto skipped = Make(TalpenMeta{.taggedTranscript = "skipped", .targets = {target}});
    EXPECT_EQ(ToWire(VokonResponse{.errorClass = ErrorClass::NotRecognized,
                                   .talpenResponse = Make(TalpenResponse{.talpenMeta = skipped})}),
              R"({"errorClass":"NotRecognized","talpenResponse":{"utteranceNotRecognized":false,)"
              R"("talpenMeta":{"taggedTranscript":"skipped","targets":[{"word":"ship","phoneme":"i"}]}}})");
}

TEST(Writing, KeepsDefaultsOfRecordsBuiltHere) {
    // As a std::string it can be joined by + with the literals around it.
    const std::string address = DefaultContentAddress;
    // Only country is set here; the timeouts, retry count, address and zero uuid come from the
    // record itself.
    EXPECT_EQ(ToWire(Make(ConfigResponse{.country = "MX"})),
              R"({"timeoutMillis":5000,"vokonTimeoutMillis":5000,"retryCount":3,"cdnBaseUrl":")" + address +
                  R"(","uuid":"00000000-0000-0000-0000-000000000000","country":"MX"})");
}

TEST(Writing, RequiredEnumerationWithoutValueIsANumber) {
    const auto uuid = *Uuid::Parse("0f8fad5b-d9cb-469f-a165-70867728950e");
    // ToWire is given the plain record, not one from Make, so the missing uiLanguage gets as far
    // as the text and is written as 0.
    EXPECT_EQ(
        ToWire(SignupRequest{.uuid = uuid, .email = "a@b.c", .password = "12345678", .version = "v1.0.0"}),
        R"({"uiLanguage":0,"uuid":"0f8fad5b-d9cb-469f-a165-70867728950e","email":"a@b.c",)"
        R"("password":"12345678","version":"v1.0.0"})");
}

TEST(Writing, NumbersAndDates) {
    // A whole decimal gains one zero after the point, while 2.50 keeps the digits it was parsed
    // with.
    EXPECT_EQ(ToWire(QuestionnaireListItem{.number = 2}), R"({"number":2.0})");
    EXPECT_EQ(ToWire(QuestionnaireListItem{.number = *Decimal::Parse("2.50")}), R"({"number":2.50})");
    EXPECT_EQ(ToWire(RbsMeta{}),
              R"({"target":null,"modelAnswers":null,"forbiddenAnswers":null,"semanticThreshold":0.0})");
    // Doubles use the short form that reads back the same, with an exponent for large ones; 0.1
    // does not turn into a long row of digits.
    EXPECT_EQ(ToWire(ItemEventGopGreatImprovement{.responseScore = 1e300, .usersPreviousScore = 0.1}),
              R"({"eventType":0,"time":0,"responseScore":1e+300,"usersPreviousScore":0.1})");
    // The first 49 characters end just inside the name of the member after the date, which is
    // enough to see the month and day padded to two digits.
    EXPECT_EQ(ToWire(StartingLevelState{.guaranteeDate = {2026, 3, 5}}).substr(0, 49),
              R"({"initialLevel":0,"guaranteeDate":"2026-03-05","l)");
}

TEST(Writing, NumbersThatAreNotFiniteCountAsEmpty) {
    EXPECT_EQ(ToWire(GrammarAndSpellingAnalyser{.errorRateThreshold = std::nan("")}), "{}");
    // Inside a list the infinite number becomes 0.0 instead of vanishing, so that 0.5 keeps its
    // position.
    EXPECT_EQ(ToWire(TalpenResponse{.correctProbabilities = {std::numeric_limits<double>::infinity(), 0.5}}),
              R"({"utteranceNotRecognized":false,"correctProbabilities":[0.0,0.5]})");
}

TEST(Writing, EscapesOnlyWhatJsonAsksFor) {
    // Letters such as ñ and €, the slash, < and 0x7f pass unchanged. Control characters are
    // escaped, in the short form where JSON has one, and so are U+2028 and U+0085.
    EXPECT_EQ(ToWire(Audio{.url = "ñ/<\u2028\u0085\"\\\n\b\x01\x7f€"}),
              "{\"url\":\"ñ/<\\u2028\\u0085\\\"\\\\\\n\\b\\u0001\x7f€\"}");
}

TEST(Writing, WhatIsNoTextCanBeReadBack) {
    const auto cut = Make(Audio{.url = "a\xC3"}); // as where a text was cut inside a letter
    // 0xC3 opens a two-byte letter whose second byte is missing. It is written as U+FFFD, since
    // the reader refuses invalid UTF-8 and the text could not be read back otherwise.
    EXPECT_EQ(ToWire(cut), R"({"url":"a�"})");
    // The copy holds the replacement character and not the stray byte.
    EXPECT_EQ(Copy(cut)->url, "a�");
}

TEST(Writing, IndentsRecordsAndKeptValuesAlike) {
    // x is kept as JSON text and y is a record, yet both must be indented alike. The brace and
    // comma inside the text of c must not be taken for structure, and empty lists and objects stay
    // on one line.
    const auto request = Make(FeatureFlagRequest{
        .trafficId = "a",
        .attributes = {{"x", Any::FromJson(R"([1,{"b":[],"c":"},"}])")}, {"y", Make(Audio{})}}});
    EXPECT_EQ(ToJson(request), R"({
  "trafficId": "a",
  "attributes": {
    "x": [
      1,
      {
        "b": [],
        "c": "},"
      }
    ],
    "y": {}
  }
})");
}

TEST(Writing, AppsOwnTextsHaveCamelCaseNames) {
    const auto handling = Make(StartingLevelResultHandling{
        .StartingLevelResultTresholds = std::vector<Ref<StartingLevelResultThreshold>>()});
    // ToWire keeps the capital of the member's name, while JsonSerde lowers it and must still find
    // the member when reading.
    EXPECT_EQ(ToWire(handling), R"({"StartingLevelResultTresholds":[]})");
    EXPECT_EQ(JsonSerde::ToJson(handling), R"({"startingLevelResultTresholds":[]})");
    EXPECT_EQ(JsonSerde::FromJson<StartingLevelResultHandling>(JsonSerde::ToJson(handling)), handling);

    // Keys of a map are renamed as well. A run of capitals is lowered up to the one that starts
    // the next word: in URLValue, U, R and L change but V stays because a small letter follows.
    // Null values are not left out here.
    const auto flags = Make(FeatureFlagRequest{
        .trafficId = "a", .attributes = {{"UUID", nullptr}, {"URLValue", nullptr}, {"Id", nullptr}}});
    EXPECT_EQ(JsonSerde::ToJson(flags),
              R"({"trafficId":"a","attributes":{"uuid":null,"urlValue":null,"id":null}})");
}

} // namespace
} // namespace Tavro::Model

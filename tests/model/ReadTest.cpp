/*
 * Pins down how FromJson turns JSON text into records: what it accepts, what it refuses with a
 * JsonError and what it quietly skips or repairs. Most cases put a small piece of JSON into a
 * minimal document, read it and look at a single member. Where form matters as well as value, the
 * record is written again with ToWire and the texts are compared. Any is tested too, as the holder
 * of values whose type is chosen on use.
 */
#include "model/content/Envelope.h"
#include "model/content/ExerciseExchange.h"
#include "model/content/SpeechRequest.h"
#include "model/content/SpeechResponse.h"
#include "model/service/Account.h"
#include "model/service/ClientConfig.h"
#include "model/service/Dashboard.h"
#include "model/service/Questionnaire.h"
#include "model/service/User.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace Tavro::Model {
namespace {

std::string Repeat(std::string_view text, int times) {
    std::string result;
    while (times-- > 0)
        result += text;
    return result;
}

TEST(Reading, RequiredMembersMustStandThereButMayBeNull) {
    EXPECT_THROW(FromJson<TranslatableText>("{}"), JsonError);
    // The null is read as an absent text, which is not the same as the missing member refused
    // above.
    EXPECT_EQ(FromJson<TranslatableText>(R"({"text":null})")->text, Text());

    EXPECT_THROW(FromJson<ConfigResponse>(R"({"uuid":"00000000-0000-0000-0000-000000000000"})"), JsonError);
    const auto config =
        FromJson<ConfigResponse>(R"({"uuid":"00000000-0000-0000-0000-000000000000","country":null})");
    EXPECT_FALSE(config->country);
    // Reading does not fill in the 5000 that WriteTest.cpp expects from a ConfigResponse made in
    // code; a missing number becomes 0.
    EXPECT_EQ(config->timeoutMillis, 0) << "a default of records built here";
    EXPECT_FALSE(config->cdnBaseUrl);
    EXPECT_FALSE(config->rpbTimeoutMillis);
}

TEST(Reading, ErrorsNameTheMemberButNotTheValue) {
    try {
        // The id must be a number, so the text in its place causes the error. Messages may end up
        // in logs, hence the check that the value is not quoted.
        FromJson<DashboardResponse>(R"({"goals":[{"courses":[{"id":"hunter2"}]}]})");
        // Reached when nothing was thrown; without it the test would pass in that case.
        FAIL();
    } catch (const JsonError& error) {
        EXPECT_THAT(error.what(), testing::HasSubstr("Course.id"));
        EXPECT_THAT(error.what(), testing::Not(testing::HasSubstr("hunter2")));
    }
}

TEST(Reading, Enumerations) {
    // The value is pasted in raw, so callers bring their own quotes and can also pass numbers,
    // lists or null.
    const auto language = [](std::string_view value) {
        return FromJson<User>(R"({"uiLanguage":)" + std::string(value) + "}")->uiLanguage;
    };
    // Neither case nor the hyphen matters in a name, and the number 1 stands for the same value.
    for (const auto value : {R"("es-419")", R"("ES-419")", R"("es419")", "1"})
        EXPECT_EQ(language(value), UiLanguage::Es419) << value;
    for (const auto value : {R"("")", "null"})
        EXPECT_FALSE(language(value)) << value;
    // A number is taken over directly instead of being matched with a name; 99999999999 below
    // fails because it does not fit in 32 bits.
    EXPECT_EQ(language("7"), static_cast<UiLanguage>(7));
    for (const auto value : {R"("later")", "true", "1.5", "[]", "99999999999"})
        EXPECT_THROW(language(value), JsonError) << value;

    // Unlike uiLanguage above, this member does not take null for "no value".
    EXPECT_THROW(FromJson<RbsResponse>(R"({"resultType":null})"), JsonError);
}

TEST(Reading, KindsDontMix) {
    for (const auto json :
         {R"({"lessonId":"1"})", R"({"lessonId":1.0})", R"({"lessonId":3.7})", R"({"lessonId":3000000000})",
          R"({"lessonId":null})", R"({"lessonId":true})", R"({"lessonId":[1]})", R"({"name":1})",
          R"({"name":{}})", R"({"progress":[]})", R"({"progress":{"unreduced":0}})", "[]", "1", "\"\"", ""})
        EXPECT_THROW(FromJson<Lesson>(json), JsonError) << json;

    // Dates need two-digit months and days, a day that exists, no time part and a year above 0000.
    // Empty text is an error here, whereas for an enumeration it means no value.
    for (const auto date : {"2026-3-5", "2026-02-30", "2026-03-05T00:00:00", "0000-01-01", ""})
        EXPECT_THROW(FromJson<QuestionnaireState>(R"({"programEndDate":")" + std::string(date) + "\"}"),
                     JsonError)
            << date;
    const auto state = FromJson<QuestionnaireState>(R"({"programEndDate":"2026-03-05"})");
    EXPECT_EQ(state->programEndDate, (Date{2026, 3, 5}));
}

TEST(Reading, RealNumbers) {
    // The other members are given because leaving out a required one would throw before the number
    // is judged.
    const auto threshold = [](std::string_view value) {
        return FromJson<RbsMeta>(
                   R"({"target":"","modelAnswers":[],"forbiddenAnswers":[],"semanticThreshold":)" +
                   std::string(value) + " }")
            ->semanticThreshold;
    };
    EXPECT_EQ(threshold("0.7"), 0.7f);
    EXPECT_EQ(threshold("2"), 2.0f);
    // Too small a number sinks to zero, but one too large for a float is refused: 1e99 would still
    // fit a double, 1e999 would not.
    EXPECT_EQ(threshold("1e-99"), 0.0f);
    for (const auto value : {"1e99", "1e999", "0.7.1", "07", "+1", ".5", "NaN"})
        EXPECT_THROW(threshold(value), JsonError) << value;
}

TEST(Reading, DateTimesKeepTheirKind) {
    for (const auto time :
         {"2026-03-05T08:30:00Z", "2026-03-05T08:30:00.1234567+02:00", "2026-03-05T08:30:00"}) {
        // Comparing the whole text shows that Z, an offset, a missing zone and seven fractional
        // digits each survive the round trip.
        const auto json = R"({"emailSubscriptions":[],"timestamp":")" + std::string(time) + "\"}";
        EXPECT_EQ(ToWire(FromJson<EmailOptInResponse>(json)), json);
    }
}

TEST(Reading, SkipsWhatItDoesNotKnow) {
    // The name inside the unknown member must not leak out to the lesson, while NAME does count as
    // name because case is ignored.
    const auto lesson = FromJson<Lesson>(R"({"later":{"name":[1,{"name":"no"}]},"NAME":"yes","x":null})");
    EXPECT_EQ(lesson->name, "yes");
    // Skipping has to cope with any depth found here without exhausting the stack, so an unknown
    // member may be nested 100,000 deep.
    EXPECT_TRUE(FromJson<Lesson>(R"({"later":)" + Repeat("[", 100'000) + Repeat("]", 100'000) + "}"));
}

TEST(Reading, AbsentAndEmptyListsDiffer) {
    const auto empty = FromJson<Goal>(R"({"courses":[]})");
    const auto absent = FromJson<Goal>(R"({"courses":null})");
    EXPECT_NE(empty, absent);
    EXPECT_EQ(Copy(empty), empty);
    EXPECT_EQ(Copy(absent), absent);
    // A null in a list keeps its place and is not dropped, so positions stay the same.
    EXPECT_EQ(ToWire(FromJson<Goal>(R"({"courses":[null,{}]})")), R"({"courses":[null,{}]})");
}

TEST(Reading, RefusesDeepNestingAndTextAfterTheEnd) {
    const int deep = 100'000;
    // The same depth that is skipped above is refused here, because this value is kept rather than
    // thrown away.
    EXPECT_THROW(FromJson<QuestionnaireState>(R"({"user":)" + Repeat("[", deep) + Repeat("]", deep) + "}"),
                 JsonError);
    // FullName can contain itself, so here the records nest instead of free lists. The 50 levels
    // below must still be read, which puts the limit somewhere between the two.
    EXPECT_THROW(FromJson<FullName>(Repeat(R"({"phoneticRepresentation":)", deep) + "{}" + Repeat("}", deep)),
                 JsonError);
    EXPECT_EQ(FromJson<FullName>(Repeat(R"({"phoneticRepresentation":)", 50) + "{}" + Repeat("}", 50))
                  ->phoneticRepresentation->phoneticRepresentation->nickname,
              Text());
    for (const auto json : {"{} x", "{}{}", "{}]", "{},", "null 1"})
        EXPECT_THROW(FromJson<Goal>(json), JsonError) << json;
    EXPECT_TRUE(FromJson<Goal>(" {} \n"));
}

TEST(Reading, Texts) {
    const auto url = [](std::string_view text) {
        return FromJson<Audio>(R"({"url":")" + std::string(text) + "\"}")->url;
    };
    // The last two escapes are a surrogate pair and join into one character: 0x10000 + (0x3D <<
    // 10) + 0x200 = 0x1F600.
    EXPECT_EQ(url(R"(a\"\\\/\b\f\n\r\t\u00f1\uD83D\uDE00\\)"), "a\"\\/\b\f\n\r\tñ😀\\");
    EXPECT_EQ(url(R"(cut \ud83d)"), "cut \uFFFD");
    // A low half without a high one, and a high half followed by something else, each become
    // U+FFFD; the A after them is not swallowed.
    EXPECT_EQ(url(R"(\ude00\ud83d\u0041)"), "\uFFFD\uFFFDA");
    for (const auto text : {R"(\q)", R"(\u12)", R"(\u12g4)", "a\nb", "\xff"})
        EXPECT_THROW(url(text), JsonError) << text;
    // Escapes in member names are decoded before the name is looked up.
    EXPECT_EQ(FromJson<Audio>(R"({"\u0075rl":"a"})")->url, "a");
}

TEST(Reading, ValuesOfAnyKindAreCheckedAndKept) {
    const auto state = FromJson<QuestionnaireState>(R"({"user": { "a" : [ 1.50 , null, "\ud83d" ] } })");
    // White space goes and the lone surrogate is replaced, but 1.50 keeps its last zero, since
    // numbers are held as they were written.
    EXPECT_EQ(state->user.Json(), "{\"a\":[1.50,null,\"\uFFFD\"]}");
    EXPECT_FALSE(FromJson<QuestionnaireState>(R"({"user":null})")->user);
    for (const auto user : {R"({"a":tru})", R"({"a":1.2.3})", R"([1,])", R"({"a" 1})", R"(nul)"})
        EXPECT_THROW(FromJson<QuestionnaireState>(R"({"user":)" + std::string(user) + "}"), JsonError)
            << user;
}

TEST(Reading, SavedUserComesInThreeForms) {
    const auto user = Make(User{.email = "ana@example.com", .firstName = "Ana \"la\" ñ"});
    // The same user held as a record, as a JSON value and as a text that contains JSON. As has to
    // give an equal User from each, also after the state was written and read again.
    for (const auto& saved : {Any(user), Any::FromJson(ToJson(user)), Any::FromText(ToJson(user))}) {
        const QuestionnaireState state{.user = saved};
        EXPECT_EQ(state.user.As<User>(), user);
        EXPECT_EQ(FromJson<QuestionnaireState>(ToWire(state))->user.As<User>(), user);
    }
    EXPECT_FALSE(Any().As<User>());
    // A held record is not converted to another type, even though an empty Any simply gives
    // nothing.
    EXPECT_THROW(Any(user).As<Lesson>(), JsonError);
    EXPECT_THROW(Any::FromText("Ana").As<User>(), JsonError);
}

} // namespace
} // namespace Tavro::Model

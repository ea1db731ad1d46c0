/*
 * Feeds three response documents to FromJson through one shared template: first whole, then cut
 * short, then with one byte replaced. A shortened document has to be refused, while a changed one
 * may still be read, provided the result survives copying and writing. The documents mix nested
 * records, lists, numbers, escapes and free-form values, so the damage reaches many parts of the
 * reader.
 */
#include "model/content/ExerciseExchange.h"
#include "model/service/Dashboard.h"
#include "model/service/Questionnaire.h"

#include <gtest/gtest.h>

// Whatever happens to an answer on its way, there is a record or a JsonError.
namespace Tavro::Model {
namespace {

template<Record R>
void Damage(std::string_view document) {
    // The document has to be readable while whole, or the refusals below would prove nothing about
    // the damage.
    ASSERT_TRUE(FromJson<R>(document));

    const auto end = document.find_last_not_of(" \n") + 1;
    // An object without its last brace is incomplete, so each cut has to throw. White space after
    // that brace lies beyond end, because losing it harms nothing.
    for (std::size_t length = 0; length < end; ++length)
        EXPECT_THROW(FromJson<R>(document.substr(0, length)), JsonError) << "cut after " << length;

    std::string damaged(document);
    for (auto& byte : damaged) {
        const char whole = byte;
        for (const char wrong : {'\0', '"', '\\', '{', '}', '[', ']', ',', ':', '9', 'e', '-', 'x', '\xff'}) {
            byte = wrong;
            try {
                const auto record = FromJson<R>(damaged);
                // Some changes leave valid JSON, such as an id of 1 turned into 9. The handler
                // below accepts a JsonError, but another type of exception fails the test.
                EXPECT_EQ(ToWire(Copy(record)), ToWire(record)) << damaged;
            } catch (const JsonError&) {
            }
        }
        // Restored so that one byte at a time is wrong.
        byte = whole;
    }
}

TEST(DamagedJson, ExerciseWithFollowUps) {
    Damage<ExerciseResponse>(R"({"sessionItem":{"easy":{"id":"a1","exerciseItemId":12,
        "answer":{"target":"the ship","translation":"el barco \u00f1 \ud83d\ude00"},
        "options":[{"correct":true,"text":"ship"},{"correct":false,"text":"sheep"}],
        "sessionProgress":{"current":{"numerator":1,"denominator":8,"unreduced":true}},
        "followingItems":[
            {"result":"Correct","sessionItem":{"pronunciation":{"targets":[{"word":"ship","startTime":0.25,
                "endTime":1.5e0}]}}},
            {"result":"Incorrect","endReport":{"pronunciationMastery":{"numerator":-3,"denominator":4}}}]}}})");
}

TEST(DamagedJson, QuestionnairePage) {
    Damage<GetQuestionnaireResponse>(
        R"({"state":{"programEndDate":"2026-03-05","user":{"email":"a@b.c","n":[1.5,null]},
        "selectedOptions":[{"questionId":1}]},
        "questionnaire":{"initialQuestion":1,"questions":[{"id":1,"contents":[
            {"type":"list","listItems":[{"number":1.50,"title":"Uno",
                "requirements":{"type":"and","rules":[{"countryIs":"MX"}]}}]},
            {"type":"video","videoOptions":{"contents":[{"type":"title","text":"Hola"}]}}]}]}})");
}

TEST(DamagedJson, Dashboard) {
    Damage<DashboardResponse>(
        R"({"goals":[{"id":1,"name":"City","level":"upperintermediate","courses":[{"id":2,
        "lessons":[{"lessonId":3,"lessonNumber":1,"status":"InProgress","skillArea":"Grammar",
        "progress":{"numerator":1,"denominator":4}}],"background":{"width":10,"height":20,"url":"/a.png"}}]}],
        "selectedGoalId":1})");
}

} // namespace
} // namespace Tavro::Model

/*
 * Covers what records do once they exist: comparing, copying, hashing, printing, checking required
 * members and validating against rules. Make is the step that refuses missing required members,
 * whereas Validate returns a list of breaches of patterns and ranges. The rest deals with the
 * pieces that records are built from, namely enumerations, level conversions and exact decimals,
 * and with Property, which relies on comparison by value to decide whether to notify.
 */
#include "engine/reactive/Property.h"
#include "model/service/Account.h"
#include "model/service/ClientValidators.h"
#include "model/service/Dashboard.h"
#include "model/service/ErrorBodies.h"
#include "model/service/LessonFeedback.h"
#include "model/service/LevelConversion.h"
#include "model/service/QuestionnaireQuestion.h"
#include "model/service/SignIn.h"
#include "model/service/StartingLevelState.h"
#include "model/service/User.h"

#include <cmath>
#include <functional>
#include <gtest/gtest.h>

namespace Tavro::Model {
namespace {

TEST(Records, CompareByValueAndType) {
    // Makes new objects on each call, so the equalities below cannot come from shared references.
    const auto lesson = [](int id) { return Make(Lesson{.lessonId = id, .progress = Make(Fraction{1, 2})}); };
    const Course course{.lessons = {lesson(1), lesson(2)}};
    EXPECT_EQ(course, (Course{.lessons = {lesson(1), lesson(2)}}));
    EXPECT_NE(course, (Course{.lessons = {lesson(2), lesson(1)}}));
    EXPECT_NE(course, (Course{.lessons = {lesson(1)}}));
    EXPECT_EQ(Hash(course), Hash(Course{.lessons = {lesson(1), lesson(2)}}));

    // Equal members are not enough: inside an Any the type of the record counts as well.
    EXPECT_NE(Any(Make(NotFoundResponse{.code = 1, .message = "a"})),
              Any(Make(GoneResponse{.code = 1, .message = "a"})));
    EXPECT_EQ((UserLevelsInSkillBasedSlt{}), (UserLevelsInSkillBasedSlt{}));
    // NaN differs from itself in plain C++ comparison; records treat two of them as equal, or such
    // a record would differ from its own copy.
    EXPECT_EQ((GrammarAndSpellingAnalyser{std::nan("")}), (GrammarAndSpellingAnalyser{std::nan("")}));
}

TEST(Records, CopiesShareNothing) {
    const auto goal = Make(Goal{.courses = {Make(Course{.id = 1})}});
    const auto copy = Copy(goal);
    EXPECT_EQ(copy, goal);
    // The change goes through a nested reference, so it would show in goal if the copy were
    // shallow.
    copy->courses[0]->id = 2;
    EXPECT_EQ(goal->courses[0]->id, 1);
}

TEST(Records, Hashes) {
    EXPECT_EQ(Hash(Fraction{}), 8420539);
    // The numbers agree with starting at 41 and, for each member, multiplying by 59 and adding its
    // value: 41 * 59 + 3 = 2422, 2422 * 59 + 4 = 142902, 142902 * 59 + 1 = 8431219. A new order of
    // members would change the result.
    EXPECT_EQ(Hash(Fraction{3, 4, true}), 8431219);
    EXPECT_EQ(Hash(UserSkillLevel{UserLevel::Basic, true}), 142899);
    // 2.50 and 2.5 compare equal, so their hashes have to match even though they print
    // differently.
    EXPECT_EQ(Hash(StartingLevelResultThreshold{.treshold = *Decimal::Parse("2.50")}),
              Hash(StartingLevelResultThreshold{.treshold = *Decimal::Parse("2.5")}));
}

TEST(Records, TextFormIsForLogsAndHidesSecrets) {
    EXPECT_EQ(ToString(Fraction{1, 2}),
              "class Fraction {\n  Numerator: 1\n  Denominator: 2\n  Unreduced: False\n}\n");
    // A nested record is inserted with its own line break and without further indentation, hence
    // the blank line after its brace. An absent enumeration or text prints as nothing.
    EXPECT_EQ(ToString(Lesson{.lessonId = 1, .progress = Make(Fraction{}), .skillArea = SkillArea::Grammar}),
              "class Lesson {\n  LessonId: 1\n  LessonNumber: 0\n  Status: \n"
              "  Progress: class Fraction {\n  Numerator: 0\n  Denominator: 0\n  Unreduced: False\n}\n\n"
              "  Name: \n  SkillArea: Grammar\n}\n");
    // The password is masked whatever its length, so the text does not give that away either.
    EXPECT_EQ(ToString(LoginRequest{.email = "a@b.c", .password = "hunter22"}),
              "class LoginRequest {\n  Email: a@b.c\n  Password: ***\n}\n");
}

TEST(Records, AbsentOnesThrowWhenUsed) {
    const Goal goal;
    // Reaching through an absent record, list or text throws instead of running into undefined
    // behaviour.
    EXPECT_THROW((void)goal.progress->numerator, AbsentValue);
    EXPECT_THROW((void)goal.courses->size(), AbsentValue);
    EXPECT_THROW((void)goal.name->size(), AbsentValue);
    // A loop is the exception: over an absent list it runs zero times, so callers need no check
    // first.
    for (const auto& course : goal.courses)
        FAIL() << course->id;
}

TEST(Records, RequiredMembersAreCheckedInOrder) {
    const auto messageOf = [](const LoginRequest& request) -> std::string {
        try {
            // The request itself can be built incomplete; the check happens when Make turns it
            // into a shared record.
            Make(request);
            return "";
        } catch (const std::invalid_argument& error) {
            return error.what();
        }
    };
    EXPECT_EQ(messageOf({}), "email is a required property for LoginRequest and cannot be null");
    // An empty text counts as present, so the check moves on to the next member. The first one
    // missing is the one reported.
    EXPECT_EQ(messageOf({.email = ""}),
              "password is a required property for LoginRequest and cannot be null");
    EXPECT_EQ(messageOf({.email = "", .password = ""}), "");
}

TEST(Records, PropertyTellsOnlyWhatDiffers) {
    const auto dashboard = Make(DashboardResponse{.selectedGoalId = 1});
    Engine::Property<Ref<DashboardResponse>> held(dashboard);
    int told = 0;
    Engine::Lifetime lifetime;
    // Subscribing does not call the listener by itself, as told is still 0 further down.
    held.Changes(lifetime, [&](const auto&) { ++told; });

    held.Set(Make(DashboardResponse{.selectedGoalId = 1}));
    // Is compares identity: setting an equal value leaves the old object in place.
    EXPECT_TRUE(held.Get().Is(dashboard));
    // The property holds this very object, so the change is already inside it and Set finds
    // nothing different to report. To be noticed, a change needs a new record.
    dashboard->selectedGoalId = 2;
    held.Set(dashboard);
    EXPECT_EQ(told, 0);
    held.Set(Make(DashboardResponse{}));
    EXPECT_EQ(told, 1);
}

TEST(Rules, Patterns) {
    const auto accepts = [](const auto& record) { return Validate(record).empty(); };
    const auto email = [&](Text text) { return accepts(UpdateEmailRequest{std::move(text)}); };
    const auto password = [&](Text text) { return accepts(ClientValidatorPassword{std::move(text)}); };
    const auto time = [&](Text text) { return accepts(UserReminders{.time = std::move(text)}); };
    const auto version = [&](Text text) { return accepts(Principal{.version = std::move(text)}); };
    const auto traffic = [&](Text text) { return accepts(FeatureFlagRequest{.trafficId = std::move(text)}); };
    // Wrapping the lambdas in std::function gives them a common type, so they fit in one table.
    const struct {
        std::function<bool(Text)> rule;
        std::vector<const char*> good, bad;
    } cases[] = {
        {email, {"a@b.c", "a b@c.d", "ñ@ñ.ñ"}, {"", "a@b", "@b.c", "a@.b", "a.b@c"}},
        {password, {"12345678", "😀😀😀😀", "12345678\n"}, {"ñandúes", "1234567", "1234\n5678"}},
        {time, {"8:5", "08:05", "0:0", "23:59"}, {"24:00", "08:60", " 8:30", "8.30", ""}},
        {version, {"v1.2.3", "v1.2.3-x"}, {"V1.2.3", "1.2.3", "v1.2"}},
        {traffic, {"a"}, {"", "a b", "a\u00a0b"}},
    };
    for (const auto& each : cases) {
        for (const auto* text : each.good)
            EXPECT_TRUE(each.rule(text)) << text;
        for (const auto* text : each.bad)
            EXPECT_FALSE(each.rule(text)) << text;
    }
    // An absent required text is not reported as a breach; it throws as it does in Make.
    EXPECT_THROW(email({}), std::invalid_argument);
}

TEST(Rules, ReportEveryBreachInOrder) {
    const auto messages = [](const auto& record) {
        std::vector<std::string> texts;
        for (const auto& violation : Validate(record))
            texts.push_back(violation.message);
        return texts;
    };
    using Messages = std::vector<std::string>;
    // Both breaches are listed, so validation does not stop at the first.
    EXPECT_EQ(
        messages(SignupRequest{.email = "a", .password = "1234567", .firstname = "Ana", .version = "v1.0.0"}),
        (Messages{"Invalid value for Email, must match a pattern of .+@.+[.].+",
                  "Invalid value for Password, must match a pattern of ^.{8,}$"}));
    EXPECT_EQ(messages(FeedbackLessonRequest{.rating = 6}),
              Messages{"Invalid value for Rating, must be a value less than or equal to 5."});
    EXPECT_EQ(messages(FeedbackLessonRequest{.rating = 0}),
              Messages{"Invalid value for Rating, must be a value greater than or equal to 1."});
    // The upper bound belongs to the range, so 7 days pass.
    EXPECT_EQ(messages(UserExerciseSchedule{.practiceDaysPerWeek = 7}), Messages());
    // The violation names the member with a capital, unlike the JSON.
    EXPECT_EQ(Validate(User{.email = "a@b.c", .firstName = ""}).at(0).member, "FirstName");
}

TEST(Enumerations, HaveANameAndATextInJson) {
    EXPECT_EQ(Name(GoalLevel::Advanced), "Advanced");
    EXPECT_EQ(Wire(GoalLevel::Advanced), "advanced");
    EXPECT_EQ(Wire(QuestionnaireOptionType::Empty), "");
    // FromName takes the name in code, with exact case, and not the text used in JSON.
    EXPECT_EQ(FromName<GoalLevel>("Advanced"), GoalLevel::Advanced);
    EXPECT_FALSE(FromName<GoalLevel>("advanced"));
}

TEST(Levels, ConvertByNameAndScreensByNumber) {
    EXPECT_EQ(ToGoalLevel(UserLevel::Beginner), GoalLevel::Beginner);
    EXPECT_EQ(ToGoalLevel(UserLevel::Advanced), GoalLevel::Advanced);
    // No level in gives no level out, not a default.
    EXPECT_FALSE(ToGoalLevel({}));
    EXPECT_EQ(ToInfoFlowItemType(StartingLevelScreenType::Programme), InfoFlowItemType::Programme);
}

TEST(Decimals, AreExact) {
    // Parse returns an empty optional for refused input, shown in the table as "none".
    const auto text = [](std::string_view number) {
        const auto decimal = Decimal::Parse(number);
        return decimal ? decimal->ToString() : "none";
    };
    // At most 28 digits are kept. An integer of 29 digits is refused, but surplus decimals are
    // rounded: a final 5 after an even 8 leaves the 8, and a row of nines carries over into 10,
    // giving up decimals to stay within the limit. Trailing zeros survive, while -0 loses its
    // sign.
    const struct {
        const char *number, *expected;
    } cases[] = {
        {"0", "0"},
        {"2.50", "2.50"},
        {"-0.05", "-0.05"},
        {"1.5e3", "1500"},
        {"15e-3", "0.015"},
        {"-0", "0"},
        {"1234567890123456789012345678", "1234567890123456789012345678"},
        {"12345678901234567890123456789", "none"},
        {"0.12345678901234567890123456785", "0.1234567890123456789012345678"},
        {"9.9999999999999999999999999999", "10.00000000000000000000000000"},
        {"1e-40", "0.0000000000000000000000000000"},
        {"1e40", "none"},
        {"nan", "none"},
        {"1e", "none"},
        {"", "none"},
    };
    for (const auto& each : cases)
        EXPECT_EQ(text(each.number), each.expected) << each.number;

    // Conversion uses the short form of the float, not its exact binary value, which lies slightly
    // below 0.7.
    EXPECT_EQ(Decimal::From(0.7f)->ToString(), "0.7");
    EXPECT_EQ(Decimal::Parse("0.7")->ToFloat(), 0.7f);
    EXPECT_FALSE(Decimal::From(std::nanf("")));
    // Cuts towards zero; rounding down would give -4.
    EXPECT_EQ(Decimal::Parse("-3.9")->WholePart(), -3);
    EXPECT_EQ(*Decimal::Parse("2.5"), *Decimal::Parse("2.50"));
    EXPECT_LT(*Decimal::Parse("0.7"), *Decimal::Parse("0.71"));
    EXPECT_LT(*Decimal::Parse("-0.71"), *Decimal::Parse("-0.7"));
    // Bringing both to the same number of decimals would take 56 digits, so comparison has to
    // manage without overflowing there.
    EXPECT_GT(*Decimal::Parse("9999999999999999999999999999"),
              *Decimal::Parse("0.1234567890123456789012345678"));
}

} // namespace
} // namespace Tavro::Model

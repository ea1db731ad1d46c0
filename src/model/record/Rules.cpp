/*
 * Checks a record's members against a constant table of rules and lists what they break.
 * ViolationsOf picks the rules that carry the schema's name, finds each member by its wire name
 * and passes its address to Breach, which compares a number with a bound or hands a text to
 * Matches. An empty string from Breach means that the rule is kept; anything else becomes the
 * message of a Violation. Matches compiles its pattern anew on each call, so no state is kept
 * between calls.
 */
#include "engine/text/Unicode.h"
#include "model/record/Schema.h"

// Must stand before the include: it makes the plain pcre2 names mean the 16-bit functions, which
// take the units that ToUtf16 yields.
#define PCRE2_CODE_UNIT_WIDTH 16
#include <pcre2.h>

#include <memory>
#include <variant>

namespace Tavro::Model {
namespace {

struct Pattern {
    std::string_view text;
};
struct AtMost {
    int bound;
};
struct AtLeast {
    int bound;
};

struct Rule {
    std::string_view record;
    std::string_view member;
    std::variant<Pattern, AtMost, AtLeast> condition;
};

constexpr Pattern Email{".+@.+[.].+"};
constexpr Pattern Name{".+"};
constexpr Pattern Password{"^.{8,}$"};
constexpr Pattern Version{R"(^v(\d+\.\d+\.\d+).*)"};
// Leading zeros are optional: "9:5" and "09:05" both pass, while "24:00" fails because a first
// digit of 2 allows only 0 to 3 after it.
constexpr Pattern Time{"^(2[0-3]|[01]?[0-9]):([0-5]?[0-9])$"};
constexpr Pattern Identifier{R"(^[\S]{1,}$)"};

// The rules of one record stand in the order of its members.
constexpr Rule Rules[] = {
    {"ClientValidatorEmail", "email", Email},
    {"ClientValidatorFirstName", "email", Name},
    {"ClientValidatorPassword", "email", Password},
    {"FeatureFlagRequest", "trafficId", Identifier},
    {"FeedbackLessonRequest", "rating", AtMost{5}},
    {"FeedbackLessonRequest", "rating", AtLeast{1}},
    {"ForgotPasswordRequest", "email", Email},
    {"Lesson", "lessonNumber", AtLeast{1}},
    {"LessonDifficultyRequest", "difficulty", AtMost{5}},
    {"LessonDifficultyRequest", "difficulty", AtLeast{1}},
    {"LoginRequest", "email", Email},
    {"LoginRequest", "password", Password},
    {"Principal", "version", Version},
    {"SignupAppleRequest", "version", Version},
    {"SignupRequest", "email", Email},
    {"SignupRequest", "password", Password},
    {"SignupRequest", "firstname", Name},
    {"SignupRequest", "version", Version},
    {"UpdateEmailRequest", "email", Email},
    {"UpdateNameRequest", "firstname", Name},
    {"UpdateRemindersRequest", "time", Time},
    {"User", "email", Email},
    {"User", "firstName", Name},
    {"UserExerciseSchedule", "practiceDaysPerWeek", AtMost{7}},
    {"UserExerciseSchedule", "practiceDaysPerWeek", AtLeast{0}},
    {"UserReminders", "time", Time},
};

// Characters are counted in 16-bit units, as the backend counts them.
bool Matches(std::string_view pattern, std::string_view text) {
    struct Free {
        void operator()(pcre2_code* code) const { pcre2_code_free(code); }
        void operator()(pcre2_match_data* data) const { pcre2_match_data_free(data); }
        void operator()(pcre2_compile_context* context) const { pcre2_compile_context_free(context); }
    };
    const auto unitsOf = [](const std::u16string& units) {
        return reinterpret_cast<PCRE2_SPTR>(units.data());
    };

    const std::unique_ptr<pcre2_compile_context, Free> context(pcre2_compile_context_create(nullptr));
    // Set here so that the library's build default has no say: a dot then stops at a line feed
    // only.
    pcre2_set_newline(context.get(), PCRE2_NEWLINE_LF);
    const auto source = Engine::Unicode::ToUtf16(pattern);
    int error = 0;
    PCRE2_SIZE place = 0;
    // UCP lets \d and \S go by Unicode properties. UTF mode stays off, so a surrogate pair counts
    // as two: four emoji outside the basic plane satisfy the eight of Password.
    const std::unique_ptr<pcre2_code, Free> code(
        pcre2_compile(unitsOf(source), source.size(), PCRE2_UCP, &error, &place, context.get()));
    if (!code) throw std::logic_error("Broken pattern " + std::string(pattern));

    const std::unique_ptr<pcre2_match_data, Free> match(pcre2_match_data_create(1, nullptr));
    const auto units = Engine::Unicode::ToUtf16(text);
    // The match data has room for one pair only, so a pattern with groups, such as Version,
    // returns 0 on success. Hence the test for >= 0; no match and errors are negative.
    return pcre2_match(code.get(), unitsOf(units), units.size(), 0, 0, match.get(), nullptr) >= 0;
}

// What the value breaks the rule by; empty where it keeps it.
std::string Breach(const Rule& rule, const Member& member, const void* value) {
    // The cast in At is unchecked: a Pattern rule must name a Text member and a bound must name an
    // int.
    if (const auto* pattern = std::get_if<Pattern>(&rule.condition)) {
        const auto& text = At<Text>(value);
        // An absent text throws and so ends the whole validation, whereas an empty one is put to
        // the pattern like any other.
        if (!text)
            throw std::invalid_argument(std::string(member.wire) + " of " + std::string(rule.record) +
                                        " is absent and cannot be validated");
        return Matches(pattern->text, *text) ? "" : "must match a pattern of " + std::string(pattern->text);
    }
    const int number = At<int>(value);
    if (const auto* most = std::get_if<AtMost>(&rule.condition))
        return number <= most->bound
                   ? ""
                   : "must be a value less than or equal to " + std::to_string(most->bound) + ".";
    const int least = std::get<AtLeast>(rule.condition).bound;
    return number >= least ? "" : "must be a value greater than or equal to " + std::to_string(least) + ".";
}

} // namespace

// `record` must be of the type that `schema` describes. Violations come in the order of the table,
// and a record without rules gives an empty list. A rating of 0 keeps AtMost{5} but breaks
// AtLeast{1}, which makes one violation.
std::vector<Violation> ViolationsOf(const RecordSchema& schema, const void* record) {
    std::vector<Violation> violations;
    for (const auto& rule : Rules) {
        if (rule.record != schema.name) continue;
        for (const auto& member : schema.members) {
            if (member.wire != rule.member) continue;
            if (const auto breach = Breach(rule, member, member.In(record)); !breach.empty())
                violations.push_back({"Invalid value for " + member.Name() + ", " + breach, member.Name()});
        }
    }
    return violations;
}

} // namespace Tavro::Model

/*
 * Feeds small pages written as JSON to ButtonsOf and compares the buttons that come back. The
 * first test compares whole buttons, with their look, their action and whether they wait; the
 * second looks at the waiting alone. A simple predicate stands in for the check of requirements,
 * so no controller or stage is needed.
 */
#include "onboarding/questionnaire/PageButtons.h"
#include "model/record/Record.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using namespace Model;

// A page and the buttons expected on it, in the order of its options; options that aren't shown
// have no entry.
struct ButtonsCase {
    const char* page;
    std::vector<PageButton> buttons;
};

/// Only what has no requirements is shown.
std::vector<PageButton> ButtonsOn(const std::string& page) {
    // The parsed page is a temporary that lives until the end of this statement, long enough for
    // ButtonsOf to read it.
    return ButtonsOf(*FromJson<QuestionnaireQuestion>(page),
                     [](auto& requirement) { return requirement == nullptr; });
}

TEST(PageButtons, FollowTheOptionsAndWhatThePageAsks) {
    using enum ButtonType;
    using enum PageAction;
    // A lone option without a style becomes Primary, two become Basic. In the case with five
    // options, 2 and 4 take over the link of option 1; option 3 has requirements, so it is left
    // out and its "primary" isn't handed on to 4. An unknown style such as "whatever" gives Basic
    // and ends the run of links.
    for (auto& [page, buttons] : std::vector<ButtonsCase>{
             {R"({})", {}},
             {R"({"options":[{"id":7,"description":"Ok"}]})", {{7, "Ok", Primary, Answer}}},
             {R"({"options":[{"id":1},{"id":2}]})", {{1, "", Basic, Answer}, {2, "", Basic, Answer}}},
             // A style goes on, but not from an option that isn't shown.
             {R"({"options":[{"id":1,"buttonStyle":"link"},{"id":2},
                             {"id":3,"buttonStyle":"primary","requirements":{"type":"and"}},{"id":4},
                             {"id":5,"buttonStyle":"whatever"}]})",
              {{1, "", LinkDark, Answer},
               {2, "", LinkDark, Answer},
               {4, "", LinkDark, Answer},
               {5, "", Basic, Answer}}},
             // What leads on by itself
             {R"({"type":"ProgramView","options":[{"id":1}]})", {}},
             {R"({"contents":[{"type":"slideshow"}],"options":[{"id":1}]})", {}},
             {R"({"contents":[{"type":"preparingProgram"}],"options":[{"id":1}]})", {}},
             {R"({"contents":[{"type":"preparingProgramSimple"}],"options":[{"id":1}]})", {}},
             // Fields
             {R"({"contents":[{"type":"signupEmail"}],"options":[{"id":1}]})",
              {{1, "", Primary, Submit, true}}},
             {R"({"contents":[{"type":"signupName"}],
                  "options":[{"id":1,"buttonStyle":"primary"},{"id":2,"buttonStyle":"link"}]})",
              {{1, "", Primary, Submit, true}, {2, "", LinkDark, Answer}}},
             {R"({"onLeaveInterceptors":["signup"],"options":[{"id":1}]})", {{1, "", Primary, Nothing}}},
             {R"({"onLeaveInterceptors":["endQuestionnaire"],"options":[{"id":1}]})",
              {{1, "", Primary, End}}},
             // Plans and days
             {R"({"contents":[{"type":"studySchedule"}],
                  "options":[{"id":1,"buttonStyle":"other"},{"id":2}]})",
              {{1, "", Basic, ConfirmPlan, true}, {2, "", Basic, ConfirmPlan, true}}},
             {R"({"contents":[{"type":"daySelection"}],"options":[{"id":1}]})",
              {{1, "", Primary, Answer, true}}},
             {R"({"scroll":"afterDelay","options":[{"id":1}]})", {{1, "", Primary, Answer, true}}},
         })
        EXPECT_EQ(ButtonsOn(page), buttons) << page;
}

// A link is free to go on when it has both a style and a follow-up of its own: a follow-up that
// merely inherits the look waits, and so does a link without a follow-up. An option of type
// ToHomePage doesn't wait either.
TEST(PageButtons, OnlyALinkWithAPlaceOfItsOwnLeadsPastWhatThePageAsks) {
    struct Case {
        std::string options;
        std::vector<bool> wait;
    };
    // Keep this a bare object without a comma, since the cases below join it to other options.
    std::string link = R"({"id":1,"buttonStyle":"link","followUpQuestion":9})";
    for (std::string asks : {"studySchedule", "daySelection"})
        for (auto& [options, wait] : std::vector<Case>{
                 {R"({"followUpQuestion":8})", {true}},
                 {R"({"followUpQuestion":8},{"buttonStyle":"other","followUpQuestion":9})", {true, true}},
                 {link, {false}},
                 {link + R"(,{"followUpQuestion":8})", {false, true}}, // looks like the link above it
                 {R"({"followUpQuestion":8},)" + link + R"(,{"buttonStyle":"primary"})", {true, false, true}},
                 {R"({"buttonStyle":"link"})", {true}},
                 {R"({"type":"ToHomePage"},{"id":2})", {false, true}}}) {
            // Comparing the whole list also catches a button too many or too few.
            std::vector<bool> waits;
            for (auto& button :
                 ButtonsOn(R"({"contents":[{"type":")" + asks + R"("}],"options":[)" + options + "]}"))
                waits.push_back(button.waits);
            EXPECT_EQ(waits, wait) << asks << " " << options;
        }
}

} // namespace
} // namespace Tavro::UI

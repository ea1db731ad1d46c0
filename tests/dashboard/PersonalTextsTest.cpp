/*
 * Fills the learner's name and programme day into texts and compares what is left once the markup
 * is parsed. Names that look like tags or placeholders must come out letter by letter.
 */
#include "dashboard/shared/PersonalTexts.h"

#include "core/text/TagReplacer.h"
#include "engine/text/Markup.h"
#include "engine/text/TextStyle.h"

#include <gtest/gtest.h>

namespace Tavro::UI {
namespace {

// A null name means that there is no learner, which leaves the name's place empty. The programme
// day is always 4.
std::string Shown(const std::string& text, const char* name) {
    std::optional<Learner> learner;
    if (name) learner = Learner{.firstName = name};
    // Whoever replaces tags once more mustn't find any in the name.
    auto markup = TagReplacer().Replace(PersonalText(TagReplacer().Replace(text), learner, 4));
    return Engine::ParseMarkup(markup, {}).text;
}

TEST(PersonalTexts, SpeakToTheLearner) {
    // The name "{0} [b]" tests that an inserted name is neither filled in again nor read as
    // markup.
    struct {
        const char *text, *name, *shown;
    } table[]{
        {"¡Hola, #FIRST_NAME#! Día #PROGRAM_DAY#", "Lucía", "¡Hola, Lucía! Día 4"},
        {"#FIRST_NAME#[b]#PROGRAM_DAY#[/b]", nullptr, "4"},
        {"Tu programa, {username}", "Lucía", "Tu programa, Lucía"},
        {"¡Hola, {0}!", "Lucía", "¡Hola, Lucía!"},
        {"Tu programa, {username} #FIRST_NAME# {0}", "{0} [b]", "Tu programa, {0} [b] {0} [b] {0} [b]"},
        {"¡Hola, {0}!", "#FIRST_NAME# {username} <b>", "¡Hola, #FIRST_NAME# {username} <b>!"},
    };
    for (auto& [text, name, shown] : table)
        EXPECT_EQ(Shown(text, name), shown);
}

} // namespace
} // namespace Tavro::UI

/*
 * Holds the data behind `TagReplacer`, which applies a table's entries from top to bottom to the
 * whole text. An opening and a closing tag are separate entries, and nothing checks that a text
 * pairs them. No replacement contains a square bracket, so the output of one entry is not taken
 * for the placeholder of another. When stripping, only the placeholders matter: `[br]` then
 * vanishes without leaving a line feed.
 */
#include "core/text/TagReplacer.h"

namespace Tavro::TagTables {

namespace {

// Shares tag names with the standard table but not always their look: `[highlight]` is #007AFF
// here and #0CB531 there.
constexpr Tag legacyTags[] = {
    {"[i]", "<i>"},
    {"[/i]", "</i>"},
    {"[b]", "<b>"},
    {"[/b]", "</b>"},
    {"[u]", "<u>"},
    {"[/u]", "</u>"},
    {"[br]", "\n"},
    {"[highlight]", "<color=#007AFF>"},
    {"[/highlight]", "</color>"},
    {"[0]", "<color=#2DD62D>"},
    {"[/0]", "</color>"},
    {"[1]", "<color=#EB1300>"},
    {"[/1]", "</color>"},
    {"[2]", "<color=#0DF7DB>"},
    {"[/2]", "</color>"},
    {"[3]", "<color=#FFF100>"},
    {"[/3]", "</color>"},
    {"[4]", "<color=#EB008B>"},
    {"[/4]", "</color>"},
    {"[5]", "<color=#A839FF>"},
    {"[/5]", "</color>"},
    {"[6]", "<color=#00ADEE>"},
    {"[/6]", "</color>"},
    {"[white]", "<b><color=#FFFFFF>"},
    {"[/white]", "</color></b>"},
};

// `[i]` has no entry here, so it stays in the text as written. Where an opening tag stands for two
// markup tags, its closing tag must end them in reverse order, as `[subject]` does with colour and
// mark.
constexpr Tag standardTags[] = {
    {"[highlight]", "<color=#0CB531>"},
    {"[/highlight]", "</color>"},
    {"[wrong]", "<color=#F44646>"},
    {"[/wrong]", "</color>"},
    {"[grammar]", "<color=#007AFF>"},
    {"[/grammar]", "</color>"},
    {"[blue]", "<color=#007AFF>"},
    {"[/blue]", "</color>"},
    {"[subject]", "<color=#000000FF><mark=#19C5E840>"},
    {"[/subject]", "</mark></color>"},
    {"[object]", "<color=#000000FF><mark=#F4BE2640>"},
    {"[/object]", "</mark></color>"},
    {"[mainverb]", "<color=#000000FF><mark=#FF1D1D40>"},
    {"[/mainverb]", "</mark></color>"},
    {"[auxverb]", "<color=#000000FF><mark=#EC05FD40>"},
    {"[/auxverb]", "</mark></color>"},
    {"[question]", "<color=#000000FF><mark=#2EF02140>"},
    {"[/question]", "</mark></color>"},
    {"[extra]", "<color=#000000FF><mark=#1284E540>"},
    {"[/extra]", "</mark></color>"},
    {"[strong]", "<color=#050505>"},
    {"[/strong]", "</color>"},
    {"[black]", "<color=#050505>"},
    {"[/black]", "</color>"},
    {"[emphasis]", "<color=#007AFF>"},
    {"[/emphasis]", "</color>"},
    {"[correct]", "<font-weight=600><color=#007AFF>"},
    {"[/correct]", "</color=#007AFF></font-weight>"},
    {"[semi-strong]", "<color=#050505><font-weight=600>"},
    {"[/semi-strong]", "</font-weight></color>"},
    {"[semi]", "<font-weight=600>"},
    {"[/semi]", "</font-weight>"},
    {"[b]", "<b>"},
    {"[/b]", "</b>"},
    {"[u]", "<u>"},
    {"[/u]", "</u>"},
    {"[br]", "\n"},
};

// `[b]` becomes a named style here, while the other tables use `<b>`.
constexpr Tag readingComprehensionTags[] = {
    {"[b]", "<style=ReadingBold>"},
    {"[/b]", "</style>"},
    {"[u]", "<u>"},
    {"[/u]", "</u>"},
    {"[i]", "<i>"},
    {"[/i]", "</i>"},
    {"[br]", "\n"},
};

} // namespace

// `constinit` has these views set before any dynamic initialisation, so a `TagReplacer` with
// static storage can already use them. The header's `extern` makes them visible outside this file.
constinit const TagTable standard = standardTags;
constinit const TagTable legacy = legacyTags;
constinit const TagTable questionnaire;
constinit const TagTable readingComprehension = readingComprehensionTags;

} // namespace Tavro::TagTables

/*
 * Turns a grade into marked places in the learner's text. PlacesIn merges mistakes and long
 * sentences into one ordered list, SetTextWithCorrections cuts a hole in the text for each place
 * and fills it with the mistaken words or a warning sign, and the base class shows the result. A
 * tap on a sign comes back through HandleSpecialClickIds, which knows it by the link id.
 */
#include "exercises/writing/NlpWritingHighlightedUserInput.h"

#include "core/text/TextPieces.h"
#include "engine/text/Label.h"
#include "exercises/clickable/NlpWritingCorrectionTooltip.h"
#include "ui/UIExtensions.h"

#include <algorithm>

namespace Tavro::UI {

static constexpr auto wallOfTextId = "WallOfText";

std::vector<GradedPlace> PlacesIn(const Model::GrammarAndSpellingResponse& grade) {
    // One entry for each match in the same order, so the index a piece carries also finds its
    // match in grade.matches.
    std::vector<SentPiece> sent;
    for (auto& match : grade.matches)
        sent.push_back({match->offset, match->offset + match->errorLength});
    std::vector<GradedPlace> places;
    for (auto& piece : PiecesOf(grade.text.OrEmpty(), sent))
        places.push_back({piece.characters, piece.sent});

    for (int unit : grade.wallOfTextCharIds) {
        auto character = CharacterAtUnit(grade.text.OrEmpty(), unit);
        if (!character) continue;
        // The first place that ends after the character. The list has to stay in order for this,
        // so signs are inserted where they belong and not appended.
        auto next = std::ranges::find_if(
            places, [&](const GradedPlace& place) { return place.characters.End() > *character; });
        // With a mistake over characters 10 to 14, a long sentence marked at 12 gets its sign at
        // 10; one marked at 5 keeps 5.
        int first = next == places.end() ? *character : std::min(*character, next->characters.first);
        GradedPlace sign{{first, 0}, {}};
        // Two long sentences marked within one mistake would get the same sign twice; the second
        // finds it right before next.
        if (next == places.begin() || *std::prev(next) != sign) places.insert(next, sign);
    }
    return places;
}

NlpWritingHighlightedUserInput::NlpWritingHighlightedUserInput()
    : HighlightedClickableText(
          {.text = Type::graded, .link = Colours::red, .selected = Colours::blush, .underline = {}}) {}

void NlpWritingHighlightedUserInput::Look(Build b) {
    HighlightedClickableText::Look(b);
    textField->SetSprites(
        {{.icon = Icons::warning, .width = 1.1f, .height = 1.1f, .rise = -0.19f, .margin = -0.25f}});
}

void NlpWritingHighlightedUserInput::SetData(Data next) {
    data = std::move(next);
    HighlightedClickableText::SetData(
        {.tooltip = data.tooltip, .onHighlightedWordPressed = data.onHighlightedWordPressed});
}

void NlpWritingHighlightedUserInput::SetTextWithCorrections(const Model::GrammarAndSpellingResponse& grade) {
    static const std::string sign = std::string("<link=") + wallOfTextId + ">" +
                                    Coloured("<sprite index=0>", Colours::sun) +
                                    "</link>\u2060"; // on the line of what follows
    std::vector<GradedPlace> graded = PlacesIn(grade);
    std::vector<Engine::TextRange> holes;
    for (auto& place : graded)
        holes.push_back(place.characters);
    HoleText text = HoleText::FromRanges(grade.text.OrEmpty(), holes);

    std::vector<Place> places;
    // Hole i belongs to graded[i], so both lists must keep the same order and length.
    for (size_t i = 0; i < graded.size(); ++i) {
        if (graded[i].match)
            places.push_back({text.Inner(i), MessageFor(*grade.matches[*graded[i].match])});
        else
            places.push_back({.text = sign, .message = {}, .isMarker = true});
    }
    Show(std::move(text), std::move(places));
}

std::string NlpWritingHighlightedUserInput::MessageFor(const Model::GrammarAndSpellingMatch& match) const {
    if (match.replacements.empty())
        return localizationContext->GetString("Spelling mistake?", data.shouldUseEnglish);
    return match.replacements[0].OrEmpty() + "?";
}

bool NlpWritingHighlightedUserInput::HandleSpecialClickIds(const std::string& id) {
    if (id != wallOfTextId) return false;
    if (auto callback = data.onAttemptedWallOfTextInteraction) callback();
    return true;
}

} // namespace Tavro::UI

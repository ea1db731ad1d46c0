/*
 * Shows a sentence with its corrections and animates them step by step. SetData cuts the text into
 * pieces, one for each correction, and Markup writes them with the colours and size held in
 * present. The setters behind the tweens change one of these values and write the whole text
 * again, while deleted words are struck by a component of their own. Room for additions has to be
 * made before they drop, as they start at size 0.
 */
#include "exercises/reacting/ReactBySpeakingCorrectionMarkedText.h"

#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "engine/text/Markup.h"
#include "exercises/reacting/AnimatedStrikethrough.h"
#include "ui/UIExtensions.h"

#include <algorithm>

namespace Tavro::UI {

using enum Model::TextOperationType;

// Correct pieces start with this and turn green. Deleted ones keep it.
constexpr Colour initialColour = Colours::ink.WithAlpha(0.2f);

void ReactBySpeakingCorrectionMarkedText::Look(Build) {
    room = node.GetOrAdd<LayoutElement>().SetFlexible({1, -1});
    visibleText = node.Add<Label>(std::string_view(), Type::bubble);
    strikethrough = node.Add<AnimatedStrikethrough>(*visibleText);
}

void ReactBySpeakingCorrectionMarkedText::SetData(Data next) {
    using enum ReactBySpeakingColorState;
    corrections.clear();
    // In the other states the list stays empty, so the text has no pieces and takes a single tint.
    if (next.correctnessState == Neutral) corrections = std::move(next.corrections);
    std::vector<TextRange> pieces, struck;
    for (const Correction& correction : corrections) {
        pieces.push_back(correction.characters);
        if (correction.type == Delete) struck.push_back(correction.characters);
    }
    // Piece i must belong to correction i, because Markup looks up the type with the same index.
    text = HoleText::FromRanges(next.text, pieces);
    strikethrough->SetWords(std::move(struck));
    strikethrough->SetAmount(0);
    visibleText->SetTint(next.correctnessState == Perfect   ? Colours::green
                         : next.correctnessState == Example ? Colours::blue
                                                            : Colours::ink);
    // Takes back a height that an earlier animation may have set, so that the text decides again.
    room->SetPreferredHeight(-1);
    Show({.correct = initialColour, .addition = Colours::clear, .additionSize = 0});
}

bool ReactBySpeakingCorrectionMarkedText::Has(Model::TextOperationType type) const {
    return std::ranges::find(corrections, type, &Correction::type) != corrections.end();
}

std::string ReactBySpeakingCorrectionMarkedText::Markup(const Present& of) const {
    return text.FillMarkup([&](size_t i) {
        // Escaped, or a character such as < in the sentence could be read as a tag.
        std::string piece = Engine::EscapeMarkup(text.Inner(i));
        switch (corrections[i].type) {
        case Equals: return Coloured(piece, of.correct);
        case Delete: return Coloured(piece, initialColour);
        case Insert:
            // Half grown, an addition is written with a size of 50.000000%.
            return Coloured("<size=" + std::to_string(100 * of.additionSize) + "%>" + piece + "</size>",
                            of.addition);
        }
        return piece;
    });
}

// Kept as a whole, so that each setter can pass on the values that it doesn't change.
void ReactBySpeakingCorrectionMarkedText::Show(const Present& next) {
    present = next;
    visibleText->SetText(Markup(present));
}

// ---- Steps

Tween ReactBySpeakingCorrectionMarkedText::AnimateCorrectParts(float seconds) {
    using Self = ReactBySpeakingCorrectionMarkedText;
    return To(*this, &Self::CorrectColour, &Self::SetCorrectColour, Colours::green, seconds);
}

void ReactBySpeakingCorrectionMarkedText::SetCorrectColour(Colour colour) {
    Show({colour, present.addition, present.additionSize});
}

Tween ReactBySpeakingCorrectionMarkedText::AnimateIncorrectParts(float seconds) {
    return To(*strikethrough, &AnimatedStrikethrough::Amount, &AnimatedStrikethrough::SetAmount, 1, seconds);
}

Tween ReactBySpeakingCorrectionMarkedText::AnimateSpacingForAdditions(float seconds) {
    using Self = ReactBySpeakingCorrectionMarkedText;
    return To(*this, &Self::AdditionSize, &Self::SetAdditionSize, 1, seconds)
        .Ease(Easing::InOutQuart)
        .OnStart([this] { MeasureGrowth(); });
}

/// The text grows by whole lines. The room it asks for grows evenly, to the height that it will have.
void ReactBySpeakingCorrectionMarkedText::MeasureGrowth() {
    Present grown = present;
    grown.additionSize = 1;
    heightBefore = visibleText->PreferredHeight();
    // Measures the text as it will be, at the present width, without showing it.
    heightAfter = visibleText->PreferredSizeOf(Markup(grown), node.rect.Width()).y;
}

void ReactBySpeakingCorrectionMarkedText::SetAdditionSize(float size) {
    Show({present.correct, present.addition, size});
    // From 40 to 60, a size of 0.5 asks for 50. At 1 the text has its full height, and the fixed
    // one is given up.
    room->SetPreferredHeight(size < 1 ? heightBefore + (heightAfter - heightBefore) * size : -1);
}

Tween ReactBySpeakingCorrectionMarkedText::AnimateAdditionsDrop(float seconds) {
    return To<float>(
               *this, [] { return 0.f; }, [this](float share) { SetDrop(share); }, 1, seconds)
        .OnComplete([this] {
            // The drop changes only the look of single characters, while the markup still has the
            // additions clear. Writing ink into it keeps them visible the next time the text is
            // set.
            Show({present.correct, Colours::ink, present.additionSize});
        });
}

void ReactBySpeakingCorrectionMarkedText::SetDrop(float share) {
    constexpr float above = 10;
    // For other types the inner loop ends at once. At a share of 0.25 an added character stands
    // 7.5 above its place with an alpha of 0.25.
    for (auto& [type, characters] : corrections)
        for (int i = characters.first; type == Insert && i < characters.End(); ++i)
            visibleText->SetLook(
                i, {.offset = {0, above * (1 - share)}, .alpha = share, .colour = Colours::ink});
}

} // namespace Tavro::UI

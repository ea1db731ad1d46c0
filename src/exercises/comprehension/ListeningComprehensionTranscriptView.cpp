/*
 * Builds a scrolling transcript with a player and a button below it, and fills all three in
 * SetData. The text can pass through two tag replacers: a local one that drops the emphasis tags,
 * then the injected one, which sees every text.
 */
#include "exercises/comprehension/ListeningComprehensionTranscriptView.h"

#include "core/text/TagReplacer.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"

namespace Tavro::UI {

void ListeningComprehensionTranscriptView::Look(Build b) {
    // As high as its text, if there is room.
    Build place = b.At(20, 112, 335, 364, Hold::TopBottom).Column({.align = Align::MiddleLeft});
    Build panel = place.Plate(Plate::textPanel);
    panel.Target().Add<VerticalGroup>(LinearStyle{.padding = Edges::Sides(4, 12)});
    transcript = panel.Add<ScrollingTexts>(
        SoftScroll::Style{.column = {.padding = Edges::Sides(16, 12)}, .ground = Colours::air, .edge = 24});
    labelTranscript = transcript->Column().Text(Type::graded);
    audioPlayerTranscript = b.At(57.5f, 516, 260, 142, Hold::Bottom).Add<AudioPlayer>();
    button = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
}

void ListeningComprehensionTranscriptView::SetData(const Data& next) {
    // Without the emphasis its tags go, too.
    static const Tag marks[] = {{"[correct]", ""}, {"[/correct]", ""}};
    // With showCorrect off, "a [correct]b[/correct] c" becomes "a b c" here, before the injected
    // replacer gets to see the tags.
    std::string text = next.showCorrect ? next.transcript : TagReplacer(marks).Replace(next.transcript);
    transcript->ShowBeginning();
    labelTranscript->SetText(tagReplacer->Replace(text));
    button->SetData({.text = next.buttonText, .onPointerClicked = next.onButton});
    // Empties the player, so a recording has to be given through Player() after this call.
    audioPlayerTranscript->SetData({});
}

} // namespace Tavro::UI

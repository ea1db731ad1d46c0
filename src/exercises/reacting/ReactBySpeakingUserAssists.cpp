/*
 * Shows the prompt of a step and the help for it, and swaps them as answers go wrong. Pressing the
 * help button puts a box in its place: useful words at first, and after a later mistake the whole
 * expected phrase, with a button to hear it if there is audio. `hasShownKeywords` links the two
 * stages and is cleared for each new step. Advice on unrecognised answers replaces the prompt for
 * a while, and `wasCorrectLastTime` remembers which prompt to bring back. SetData has to come
 * first, as the other methods read the step from it.
 */
#include "exercises/reacting/ReactBySpeakingUserAssists.h"

#include "engine/draw/Group.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "engine/text/Markup.h"
#include "lesson/ShrinkToFit.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float openSeconds = 0.3f;
constexpr Edges marginsOfWords = Edges::Sides(22, 0);
// The listen button is 44 wide and stands 12 from the right edge, which makes 56; 68 leaves
// another 12 between it and the phrase.
constexpr Edges marginsOfPhrase{20, 0, 68, 0}; // beside the listen button

} // namespace

// ---- The look

void ReactBySpeakingUserAssists::Look(Build b) {
    Build task = b.Column({.gap = 24});
    task.Target().Add<ShrinkToFit>();
    promptText = task.Text(Type::h2.Centred());

    Build help = task.Column();
    tipButtonAndBoxGroup = help;
    tipButton = help.Sized(311, 52).Named("HelpButton").Add<ButtonTextIcon>(ButtonType::Basic);
    // Added here because OfferHelp and ShowTipBox fetch it without checking that it exists.
    tipButton->node.GetOrAdd<LayoutElement>();
    Build box = help.Column({.plate = Plate::textPanel, .padding = Edges::Sides(0, 18), .gap = 8});
    tipBox = box.Target().Add<Engine::Group>();
    tipBoxTitle = box.Text(Type::heading.In(Colours::slate).Centred());
    tipBoxContents = box.Text(Type::lead.Centred());
    listenToAnswerButton =
        box.Pin({1, 0.5f}, {44, 44}, {-12, 0}).Named("ListenToAnswer").Add<IconButtonBasicSmallListen>();
    // The button is pinned to the box's right edge. Were it not ignored, the column would give it
    // a row of its own below the text.
    listenToAnswerButton->node.GetOrAdd<LayoutElement>().SetIgnored(true);

    Build ways = task.Column({.gap = 12});
    choice = ways;
    continueButton = ways.Sized(311, 52).Add<ButtonText>();
    tryAgainButton = ways.Sized(311, 52).Add<ButtonText>(ButtonType::Outline);
}

// Splits at a dot with a space on both sides; other dots stay part of the words. From "red · blue"
// the loop takes "red", adds the coloured dot and drops everything through the separator, and the
// last line adds "blue". Without a separator the text comes back whole, only escaped.
std::string CluesMarkup(std::string_view clues) {
    constexpr std::string_view separator = " · ";
    constexpr auto gap = "\u2004\u2004"; // two thirds of an em
    constexpr auto noBreak = "\u2060";   // no line begins with a dot
    // The brackets matter: `gap` and `noBreak` are plain character pointers, which can't be added
    // to each other, so each has to meet a string first.
    std::string dot = gap + (noBreak + Coloured("<b>•</b>", Colours::dot)) + gap;
    std::string markup;
    for (size_t at; (at = clues.find(separator)) != std::string_view::npos;) {
        // Only the words are escaped. The dot is markup itself and would otherwise show up as
        // text.
        markup += EscapeMarkup(clues.substr(0, at)) + dot;
        clues.remove_prefix(at + separator.size());
    }
    return markup + EscapeMarkup(clues);
}

// ---- The task

void ReactBySpeakingUserAssists::SetData(Data next) {
    data = std::move(next);
    // Set back before the first press, so that every step begins with the words and not with the
    // phrase.
    hasShownKeywords = false;
    ShowPrompt(true);
    OfferHelp(Tr("Help"), Icons::hint);
    tipBoxTitle->SetText(localizationContext->GetString("Useful words"));
    tipBoxTitle->node.SetActive(true);
    tipBoxContents->SetText(CluesMarkup(data.step->clues.OrEmpty()));
    tipBoxContents->SetMargins(marginsOfWords);
    listenToAnswerButton->node.SetActive(false);
    listenToAnswerButton->SetData({.onPointerClicked = data.playAnswerAudio});
    continueButton->SetData({.text = localizationContext->GetString("Continue"),
                             .onPointerClicked = data.onContinueButtonPressed});
    tryAgainButton->SetData({.text = localizationContext->GetString("Try again"),
                             .onPointerClicked = data.onTryAgainButtonPressed});
}

// Remembers its choice, so that ShowPromptAgain can restore the same prompt after advice. Help and
// choice exclude each other: here the help comes back and the choice goes.
void ReactBySpeakingUserAssists::ShowPrompt(bool wasCorrect) {
    wasCorrectLastTime = wasCorrect;
    auto& prompt = wasCorrect ? data.step->prompt : data.step->promptAfterIncorrectAnswer;
    promptText->SetText(tagReplacer->Replace(prompt.OrEmpty()));
    tipButtonAndBoxGroup->SetActive(true);
    choice->SetActive(false);
}

void ReactBySpeakingUserAssists::ShowAfterMistake() {
    ShowPrompt(false);
    ResetButtonBackAfterCluesShown();
}

// Leaves `wasCorrectLastTime` alone, since the advice only covers the prompt for a time. Attempts
// 1 and 2 show text alone; from 3 on the Continue and Try again buttons appear too.
void ReactBySpeakingUserAssists::ShowNotRecognized(int attempt) {
    const char* advice = attempt == 1   ? Tr("Please try again. This time, speak more loudly and clearly.")
                         : attempt == 2 ? Tr("Speak more loudly and clearly. You can do it!")
                                        : Tr("Nice try, let’s continue.");
    promptText->SetText(localizationContext->GetString(advice));
    tipButtonAndBoxGroup->SetActive(false);
    choice->SetActive(attempt > 2);
}

// ---- Help

void ReactBySpeakingUserAssists::OfferHelp(const char* text, const char* icon) {
    // Stops an opening that is still running. Its last step would hide the button that is about to
    // be shown.
    opening = Tween();
    tipButton->SetData({.text = localizationContext->GetString(text),
                        .icon = icon,
                        .onPointerClicked = [this] { PressHelp(); }});
    tipButton->node.SetActive(true);
    // From here on, undoes what ShowTipBox did: the button takes its place in the column again, is
    // fully visible and can be touched, and the box is gone.
    tipButton->node.Get<LayoutElement>()->SetIgnored(false);
    auto& group = tipButton->node.GetOrAdd<Engine::Group>();
    group.SetAlpha(1);
    group.blocksTouches = true;
    tipBox->node.SetActive(false);
}

void ReactBySpeakingUserAssists::ResetButtonBackAfterCluesShown() {
    // Who hasn't opened the words yet keeps the first help button, and still gets the words before
    // the phrase.
    if (!hasShownKeywords) return;
    OfferHelp(Tr("Correct phrase"), Icons::tip);
    tipBoxTitle->node.SetActive(false);
    auto& phrase = *data.step->exampleExpectedAnswer;
    bool canBeHeard = phrase.audio && phrase.audio->url;
    // Plain text, as the phrase isn't markup, unlike the words that CluesMarkup has prepared.
    tipBoxContents->SetPlainText(phrase.text.OrEmpty());
    tipBoxContents->SetMargins(canBeHeard ? marginsOfPhrase : marginsOfWords);
    listenToAnswerButton->node.SetActive(canBeHeard);
}

void ReactBySpeakingUserAssists::PressHelp() {
    ShowTipBox();
    // The exchange hands on the old value and sets the new one in one go: the first press in a
    // step reports false, a later press for the phrase reports true.
    data.onTipButtonPressed(std::exchange(hasShownKeywords, true));
}

/// In the button's place.
void ReactBySpeakingUserAssists::ShowTipBox() {
    auto& button = *tipButton->node.Get<Engine::Group>();
    // Touches end at once, though the button is visible for another 0.3 seconds, so a second tap
    // can't count as another use of help.
    button.blocksTouches = false;
    // Lets the box move up into the button's place straight away, while the button fades over it.
    tipButton->node.Get<LayoutElement>()->SetIgnored(true);
    tipBox->node.SetActive(true);
    tipBox->SetAlpha(0);
    tipBox->node.rect.SetScale(0.5f);

    // All three run together. The box is opaque after 0.1 seconds but keeps growing from half size
    // for 0.3, and only then is the faded button switched off.
    Sequence change;
    change.Append(DOFade(button, 0, openSeconds));
    change.Join(DOScale(tipBox->node, 1, openSeconds));
    change.Join(DOFade(*tipBox, 1, 0.1f));
    change.OnComplete([this] { tipButton->node.SetActive(false); });
    Change(opening, change);
}

} // namespace Tavro::UI

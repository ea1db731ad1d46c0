#include "exercises/dialogue/ConversationBubble.h"

#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"

namespace Tavro::UI {
namespace {

constexpr float miniWidth = 85;
constexpr float paintSeconds = 0.1f;

} // namespace

void ConversationBubble::LookOfPlate(Build b) {
    plate = *bubble;
    answerRevealer = b.Add<AnswerRevealerSentence>(Type::bubble);
    translation = b.Text(Type::small);
    translationColour = *translation;
}

void ConversationBubble::SetData(Data next) {
    data = std::move(next);
    translation->SetPlainText(data.translatedText);
    answerRevealer->SetInitial(data.targetText.empty() ? data.correctText : data.targetText);
    HideTranslation(data.translatedText.empty());

    SetSide(data.isUser);
    bubble->node.Get<LayoutElement>()->SetPreferredWidth(data.isMini ? miniWidth : width);
    SetMargins(data.isMini ? Edges::Sides(14, 12) : margins);
    OfferSound(answerRevealer->Target() == 0 ? data.audio : nullptr);
    audioState->Bind(data.audio);
    SetPadding(0);

    plate.change->Kill();
    plate.Set(ColoursFor(Neutral).plate);
    translationColour.change->Kill();
    translationColour.Set(ColoursFor(Neutral).translation);
    button->SetData({.onPointerClicked = data.onClick});
}

void ConversationBubble::SetAudio(std::shared_ptr<AudioHandle> audio) {
    data.audio = std::move(audio);
    OfferSound(data.audio);
    audioState->Bind(data.audio);
}

void ConversationBubble::HideTranslation(bool hide) {
    translation->node.SetActive(!hide);
}

// ---- Verdicts

void ConversationBubble::SetCorrectness(Verdict verdict) {
    Paint(verdict);
    if (verdict == Correct) ShowWhole(true);
}

void ConversationBubble::SetCorrectnessReaction(Verdict verdict) {
    Paint(verdict);
    ShowWhole(verdict == Correct);
}

ConversationBubble::LineColours ConversationBubble::ColoursFor(Verdict verdict) const {
    if (verdict == Correct) return {Colours::mint, Colours::leaf};
    if (verdict == Incorrect) return {Colours::blush, Colours::brick};
    return {data.isUser ? Colours::sky : Colours::pale, Colours::slate};
}

void ConversationBubble::Paint(Verdict verdict) {
    LineColours colours = ColoursFor(verdict);
    Change(plate.change, plate.To(colours.plate, paintSeconds));
    Change(translationColour.change, translationColour.To(colours.translation, paintSeconds));
}

void ConversationBubble::ShowWhole(bool correct) {
    answerRevealer->SetAnswer(data.correctText, correct);
    OfferSound(data.audio);
}

// ---- Its place

void ConversationBubble::Settle(float delay) {
    constexpr float aside = 25;
    constexpr float beyond = -5;
    float seconds = animationParams->exerciseRecitedBubbleShrink;
    auto move = [this](float padding, float duration) {
        return To(*this, &ConversationBubble::Padding, &ConversationBubble::SetPadding, padding, duration)
            .Ease(Easing::Linear);
    };
    SetPadding(aside);
    Sequence settle;
    settle.Interval(delay).Append(move(beyond, seconds)).Append(move(0, seconds / 2));
    settling = Play(settle); // also when the line appears just now
}

float ConversationBubble::Padding() const {
    return row->Padding().left + row->Padding().right;
}

void ConversationBubble::SetPadding(float padding) {
    row->SetPadding(data.isUser ? Edges{.right = padding} : Edges{.left = padding});
}

} // namespace Tavro::UI

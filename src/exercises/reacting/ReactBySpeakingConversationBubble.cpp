/*
 * Shows a spoken line in a coloured bubble, plays it on a tap and builds the animation that
 * corrects it. SetData hands the text and corrections to the marked text, and PlayTextCorrections
 * strings that text's steps together with the requests for audio.
 */
#include "exercises/reacting/ReactBySpeakingConversationBubble.h"

#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"

namespace Tavro::UI {

void ReactBySpeakingConversationBubble::LookOfPlate(Build plate) {
    SetMargins(Edges::Sides(16, 12));
    correctionMarkedText = plate.Add<ReactBySpeakingCorrectionMarkedText>();
    topEdge = plate.Pin({0.5f, 1}, {width, 0}).Box();
    // Left out of the layout, so that this empty box doesn't affect the size of the plate.
    topEdge->GetOrAdd<LayoutElement>().SetIgnored(true);
}

void ReactBySpeakingConversationBubble::SetData(Data next) {
    using enum ReactBySpeakingColorState;
    data = std::move(next);
    SetSide(data.alignRight);
    bubble->SetFill(data.colorState == Perfect   ? Colours::mint
                    : data.colorState == Example ? Colours::sky
                                                 : Colours::pale);
    correctionMarkedText->SetData({data.text, data.colorState, data.corrections});
    button->SetData({.onPointerClicked = [this] { OnClicked(); }});

    OfferSound(data.audio);
    audioState->Bind(data.audio);
}

void ReactBySpeakingConversationBubble::OnClicked() {
    if (data.audio && data.audio->HasSound())
        data.audio->Play();
    else
        log.Error("No audio assigned to the conversation bubble");
    // Called through a copy, which stays alive even if the callback gives the bubble new data.
    if (auto callback = data.onClicked) callback();
}

Tween ReactBySpeakingConversationBubble::PlayTextCorrections() {
    constexpr float marking = 0.5f, spacing = 0.8f, pause = 0.25f, drop = 0.25f;
    Sequence steps;
    if (data.colorState == ReactBySpeakingColorState::Perfect || data.corrections.empty())
        return steps.Interval(0.1f);

    auto& text = *correctionMarkedText;
    if (text.HasStrikethroughs() && data.requestStrikethroughAudio)
        steps.Call(data.requestStrikethroughAudio);
    steps.Append(text.AnimateCorrectParts(marking)).Join(text.AnimateIncorrectParts(marking));
    if (!text.HasAdditions()) return steps.Interval(spacing + pause);
    steps.Append(text.AnimateSpacingForAdditions(spacing)).Interval(pause);
    steps.Append(text.AnimateAdditionsDrop(drop));
    if (data.requestAdditionAudio)
        steps.CallAt(marking + spacing + pause + drop / 2, data.requestAdditionAudio);
    return steps;
}

} // namespace Tavro::UI

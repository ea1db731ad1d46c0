#include "exercises/roleplay/ChatBubble.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "engine/text/Markup.h"
#include "ui/UIExtensions.h"
#include "ui/controls/IconButtonWithSpinner.h"

namespace Tavro::UI {

void ChatBubble::Look(Build b) {
    canvasGroup = node.Add<Engine::Group>();
    node.Add<LayoutElement>().SetFlexible({1, -1});
    line = node.Add<HorizontalGroup>();
    Build column = b.Column({.gap = 8});
    Build plate = column.Column(
        {.plate = Plate::Speech(Colours::pale, false, 24), .padding = {20, 17, 20, 17}, .gap = 10});
    background = plate.Target().Get<Shape>();
    text = plate.Text(Type::chat);
    Build row = plate.Row({.gap = 12});
    buttons = row;
    listenButton = row.Named("Listen").Add<IconButtonBase>();
    translateButton =
        row.Named("Translate").Add<IconButtonWithSpinner>(IconButtonStyle{.icon = Icons::translate});
    playOwnRecordingButton = row.Named("PlayOwn").Add<IconButtonBase>(IconButtonStyle{.icon = Icons::play});
    translationText = column.Text(Type::small.In(Colours::slate));
}

void ChatBubble::SetData(Data next) {
    data = std::move(next);
    line->SetChildAlign(data.isUser ? Align::UpperRight : Align::UpperLeft);
    SetColors(data.isUser ? BubbleType::ValidUser : BubbleType::Interlocutor);
    translationText->node.SetActive(false);
    listenButton->SetData({.onPointerClicked = [this] {
        if (data.onListenButtonClicked) data.onListenButtonClicked();
        PlayAudio();
    }});
    playOwnRecordingButton->SetData({.onPointerClicked = [this] {
        if (data.onPlayButtonClicked) data.onPlayButtonClicked();
        PlayAudio();
    }});
    translateButton->SetData({.onPointerClickedWithCompletedCallback = [this](auto completed, auto failed) {
        data.getTranslation(*this).Subscribe(
            life,
            [this, completed](const std::string& translation) {
                translationText->SetText(Engine::EscapeMarkup(translation));
                translationText->node.SetActive(true);
                completed();
            },
            [failed](auto) { failed(); });
    }});
    DisplayDots();
    DisplayButtons(false);
}

void ChatBubble::SetColors(BubbleType next) {
    type = next;
    background->SetFill(type == BubbleType::Interlocutor ? Colours::pale
                        : type == BubbleType::ValidUser  ? Colours::sky
                                                         : Colours::cream);
}

void ChatBubble::SetText(const std::string& next) {
    plainText = next;
}

void ChatBubble::SetAlpha(float alpha) {
    canvasGroup->SetAlpha(alpha);
}

void ChatBubble::DisplayDots() {
    text->SetText("...");
}

void ChatBubble::DisplayText() {
    text->SetText(Engine::EscapeMarkup(plainText));
}

void ChatBubble::DisplayButtons(bool show) {
    buttons->SetActive(show);
    listenButton->node.SetActive(!data.isUser);
    translateButton->node.SetActive(!data.isUser);
    playOwnRecordingButton->node.SetActive(data.isUser);
}

Tween ChatBubble::FadeIn(float seconds) {
    return DOFade(*canvasGroup, 1, seconds);
}

Sequence ChatBubble::AnimateFromDotsToText(float seconds) {
    return Sequence().Call([this] { DisplayText(); }).Interval(seconds);
}

Sequence ChatBubble::AnimateToShowButtons(float seconds) {
    return Sequence().Call([this] { DisplayButtons(true); }).Interval(seconds);
}

Sequence ChatBubble::AnimateToErrorType(float seconds) {
    return Sequence().Call([this] { SetColors(BubbleType::Error); }).Interval(seconds);
}

void ChatBubble::PlayAudio() {
    if (playbackAudio) playbackAudio->Play();
}

} // namespace Tavro::UI

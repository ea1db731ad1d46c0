/*
 * Places recording buttons and widgets in strips down a page and holds them with simulated
 * fingers, some of which slide to the left. The pages and the functions that press share the
 * constants for the strips' tops, so a moved strip takes its finger along. HoldRecordButtons fits
 * the page of Recording, and HoldToTheLimit that of RecordingLimit; the page has to be there
 * before the fingers go down.
 */
#include "devtools/playground/Pages.h"
#include "engine/scene/Stage.h"
#include "engine/text/Label.h"
#include "media/recording/RecordingButton.h"
#include "media/recording/RecordingWidget.h"
#include "media/recording/UserRecorder.h"

namespace Tavro::UI::Playground {
namespace {

constexpr float speakAtRest = 92;
constexpr float speakHeld = 210;
constexpr float speakSlid = 310;
constexpr float widgetAtRest = 410;
constexpr float widgetHeld = 510;
constexpr float widgetSlid = 610;
constexpr float widgetAtTheEnd = 710;

void Speak(Build page, float y, Handle<Label> time = nullptr) {
    page.At(20, y, RecordingButton::size.x, RecordingButton::size.y)
        .Add<RecordingButton>()
        .SetData({.text = time});
}

void Widget(Build page, float y) {
    auto recorder = page.Target().stage.container.Get<UserRecorder>();
    auto& widget = page.At(8, y, RecordingWidget::size.x, RecordingWidget::size.y).Add<RecordingWidget>();
    // The recorder names the widget as its owner, so the widget must exist first; then the widget
    // gets the recorder.
    recorder->SetData({.owner = widget});
    widget.SetData({recorder});
}

/// Of a button in the strip that begins there.
Vec2 MiddleOf(float top) {
    // Points are measured from the middle of a screen 812 high, with y growing upwards. For a top
    // of 210 that is 406 - 210 = 196, less half the button's height.
    return {0, 812 / 2.f - top - RecordingButton::size.y / 2};
}

} // namespace

void Recording(Build page) {
    page.Target().stage.container.Get<MicrophoneRequest>()->RequestMicrophone(nullptr, nullptr);
    page.At(20, 48, 335, 35).Text(Type::title, "Grabar");
    Speak(page, speakAtRest);
    Speak(page, speakHeld, page.At(235, 48, 120, 35).Text(Type::h1.Right()));
    Speak(page, speakSlid);
    for (float y : {widgetAtRest, widgetHeld, widgetSlid, widgetAtTheEnd})
        Widget(page, y);
}

void RecordingLimit(Build page) {
    page.At(20, 48, 335, 35).Text(Type::title, "Límite de tiempo");
    Speak(page, speakHeld, page.At(32, 466, 311, 30).Text(Type::h1.Centred()));
    Widget(page, widgetSlid);
}

void HoldToTheLimit(Input& input) {
    int pointer = 0;
    // Each finger has its own number, 1 and 2, so both are down at once.
    for (float top : {speakHeld, widgetSlid})
        input.Down(++pointer, MiddleOf(top));
}

void HoldRecordButtons(Input& input) {
    // The two strips at rest are left out, as no finger touches them.
    struct {
        float top;
        float slide;
    } fingers[] = {
        {speakHeld, 0}, {speakSlid, -70}, {widgetHeld, 0}, {widgetSlid, -75}, {widgetAtTheEnd, -150}};
    int pointer = 0;
    for (auto& finger : fingers) {
        Vec2 place = MiddleOf(finger.top);
        input.Down(++pointer, place);
        // A slide is a move by the same pointer after its press: on widgetSlid it ends 75 to the
        // left of the middle.
        if (finger.slide != 0) input.Move(pointer, place + Vec2{finger.slide, 0});
    }
}

} // namespace Tavro::UI::Playground

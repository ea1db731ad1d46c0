/*
 * Builds the page that asks for the microphone and wires its two buttons to the caller's
 * callbacks. The fixed texts are set with the layout, while the buttons get their labels and
 * actions later, through the data. The page class adds the screen to a parent, fills it straight
 * away and returns its node.
 */
#include "lesson/ScreenMicrophoneAccess.h"

#include "engine/text/Label.h"

namespace Tavro::UI {

void ScreenMicrophoneAccess::Look(Build b) {
    // The disc and the icon share one box, so the 60 wide icon sits in the middle of the 120 wide
    // disc.
    b.At(127.5f, 224, 120, 120, Hold::Centre).Disc(Colours::sky);
    b.At(127.5f, 224, 120, 120, Hold::Centre).Icon(Icons::record, Colours::blue, 60);
    Build texts = b.At(32, 384, 311, 0, Hold::Centre).Column({.width = 311, .gap = 8});
    texts.Translated(Type::title.Centred(), Tr("Your voice, your best practice"));
    texts.Translated(
        Type::body.In(Colours::slate).Centred(),
        Tr("To hear how you speak, Tavro needs the microphone. It listens only while you record."));
    continueButton = b.At(32, 640, 311, 52, Hold::Bottom).Add<ButtonText>();
    // It begins 12 below the button above, which ends at 640 + 52 = 692.
    cancelButton = b.At(32, 704, 311, 44, Hold::Bottom).Add<ButtonText>(ButtonType::LinkDark);
}

void ScreenMicrophoneAccess::SetData(Data next) {
    continueButton->SetData({.text = localizationContext->GetString("Continue"),
                             .onPointerClicked = std::move(next.onClickContinue)});
    cancelButton->SetData({.text = localizationContext->GetString("Not now"),
                           .onPointerClicked = std::move(next.onClickCancel)});
}

Node& MicrophoneAccessPage::Show(Node& parent, std::function<void()> onClickContinue,
                                 std::function<void()> onClickCancel) {
    auto& screen = Build(parent).Add<ScreenMicrophoneAccess>();
    screen.SetData({std::move(onClickContinue), std::move(onClickCancel)});
    return screen.node;
}

} // namespace Tavro::UI

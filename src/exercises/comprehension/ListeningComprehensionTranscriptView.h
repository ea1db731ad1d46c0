/*
 * Declares a panel with a transcript, a player and a button, where SetData fills the text and the
 * button while the recording is set from outside through Player().
 */
#pragma once

#include "lesson/ScreenSubViewBase.h"
#include "media/audio/AudioPlayer.h"
#include "ui/controls/ButtonText.h"
#include "ui/overlays/ScrollingTexts.h"

namespace Tavro {
// Naming the type is enough for the member below; the .cpp, which calls Replace, includes the full
// header.
class TagReplacer;
}

namespace Tavro::UI {

/// What is said in a clip, to read along.
class ListeningComprehensionTranscriptView : public ScreenSubViewBase {
public:
    struct Data {
        std::string transcript;
        bool showCorrect = false; ///< emphasises what answers the question
        std::string buttonText;
        std::function<void()> onButton;
    };
    void SetData(const Data& next);

    AudioPlayer& Player() const { return *audioPlayerTranscript; }

private:
    void Look(Build b) override;
    void OnDeactivated() override { audioPlayerTranscript->Stop(); }

    Inject<TagReplacer> tagReplacer;
    Handle<ScrollingTexts> transcript;
    Handle<Label> labelTranscript;
    Handle<AudioPlayer> audioPlayerTranscript;
    Handle<ButtonText> button;
};

} // namespace Tavro::UI

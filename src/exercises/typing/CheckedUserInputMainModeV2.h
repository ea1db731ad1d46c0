#pragma once

#include "exercises/typing/CheckedInputResults.h"
#include "exercises/typing/ChunkInput.h"
#include "exercises/typing/KeyboardOffset.h"

namespace Tavro::UI {

/// The answer of the main mode: keeps the keyboard open until something is submitted, judges that and marks
/// its mistakes.
class CheckedUserInputMainModeV2 : public View {
public:
    struct Data {
        std::string targetAnswer;
        std::vector<std::string> alternativeAnswers;
        std::function<bool()> hasListened; ///< to the answer, when it is submitted
        std::function<void(const CheckedInputResults&)> onUserInputChecked;
        std::function<void()> trackInputFieldClicked;
    };
    void SetData(Data next);

    /// Opens the keyboard after a while. A new call takes the place of the one before.
    void SetInputActiveDelayed(float delay, std::function<void()> onActivated = {});
    /// Closes the keyboard for good.
    void CleanUp();
    void RevealCorrectAnswer(bool useNeutral);

    std::string UserAnswerText() const { return userAnswerField->UserAnswer(); }
    /// Since the last `SetData`, even if it was deleted again.
    bool HasUserEnteredText() const { return hasUserEnteredText; }
    /// Of the last keystroke, or of when the keyboard opened; in seconds of app time.
    double LastInputTimeStamp() const { return lastInputTimeStamp; }

private:
    static constexpr Logger log = LogFactory::Create<CheckedUserInputMainModeV2>();

    void Look(Build b) override;
    Routine ActivateLater(float delay, std::function<void()> onActivated);
    void ActivateInput();
    void OnAnswerFieldValueChanged();
    void OnAnswerFieldEditEnd();
    void OnAnswerFieldValueSubmitted();

    Inject<KeyboardOffsetControls> keyboardOffsets;
    Handle<ChunkInput> userAnswerField;
    RoutineSlot activation;
    Data data;
    bool hasUserEnteredText = false;
    double lastInputTimeStamp = 0;
};

} // namespace Tavro::UI

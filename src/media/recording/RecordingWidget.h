#pragma once

#include "ui/View.h"

#include <memory>

namespace Tavro::UI {

class UserRecorder;

/// The red button: held to speak, slid into the trash can to cancel, with the last seconds counted down.
class RecordingWidget : public View {
public:
    struct Data {
        std::shared_ptr<UserRecorder> userRecorder;
    };
    void SetData(Data next);
    void SetInteractable(bool interactable);
    bool HasBeenSetInteractable() const { return hasBeenSetInteractable; }

private:
    Data data;
    bool hasBeenSetInteractable = false;
};

} // namespace Tavro::UI

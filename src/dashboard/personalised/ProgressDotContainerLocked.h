#pragma once

#include "core/localisation/LocalizationContext.h"
#include "ui/View.h"

namespace Tavro::UI {

class AudioEffectController;
class SmallTick;

/// What comes after the first week, locked until that is done. Then it becomes a tick.
class ProgressDotContainerLocked : public View {
public:
    Tween AnimateCompletionTickmarkIn();
    void SetTickmarkInstantly();
    Tween FadeText(bool fadeIn, float duration);

private:
    void Look(Build b) override;

    Inject<AudioEffectController> audioEffectController;
    Inject<LocalizationContext> localizationContext;
    Handle<Node> locked;
    Handle<Label> bottomText;
    Handle<SmallTick> tickmark;
};

} // namespace Tavro::UI

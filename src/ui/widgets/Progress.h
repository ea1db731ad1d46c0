#pragma once

#include "ui/View.h"
#include "ui/theme/AnimationParams.h"
#include "ui/theme/AnimationSpeedupCheck.h"

namespace Engine {
class Meter;
}

namespace Tavro::UI {

/// Something that fills as its progress goes from 0 to 1.
class ProgressBase : public View {
public:
    virtual float Progress() const;
    virtual float SubFill() const;
    virtual void SetProgress(float progress);
    virtual void SetSubFill(float progress);
    virtual void SetColor(Colour colour);

protected:
    /// A second, paler fill below the first.
    void LookOfFills(Build b, Colour track, float ring);

    Handle<Meter> fill;
    Handle<Meter> subFill;
};

class ProgressPrimaryHorizontal : public ProgressBase {
private:
    void Look(Build b) override;
};

/// A ring with its value in the middle.
class ProgressCircular : public ProgressBase {
public:
    void SetProgress(float progress) override;

protected:
    void Look(Build b) override;
    void OnCreated() override;
    Handle<Label> label;
};

class ProgressPrimaryCircular : public ProgressCircular {};

/// A high bar with its value on it.
class ProgressBarWithPercentages : public ProgressBase {
public:
    void SetProgress(float progress) override;
    void SetSubFill(float progress) override;
    /// From where it is. Nothing moves until somebody plays it.
    Sequence AnimateToFull();

protected:
    void Look(Build b) override;
    /// Writes the present value on both texts. They lie upon each other.
    virtual void ShowValue();

    Handle<Label> textFront; ///< on the fill
    Handle<Label> textBack;

private:
    Handle<Node> filledPart;
    Inject<AnimationParams> animationParams;
    Inject<AnimationSpeedupCheck> animationSpeedupCheck;
};

/// The share of a lesson's present part, review or new content, that is done.
float ProgressOfPart(float current, float reviewEnd, bool reviewInProgress);

} // namespace Tavro::UI

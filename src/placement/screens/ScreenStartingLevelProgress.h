#pragma once

#include "placement/screens/ScreenStartingLevelBase.h"

namespace Tavro::UI {

class LogoProgressAnimationController;
class ProgressBase;

/// Shows that something is being made, and then what. An item with a hidden continuation moves on by itself;
/// the next one of its kind comes on the same page, below the sign that is there already.
class ScreenStartingLevelProgress : public ScreenStartingLevelBase {
public:
    bool UpdateData(const Data& next) override;
    /// Too short a stay to count as a view.
    void OnAnimatingIn() override {}
    void OnAnimatedIn() override;

protected:
    void BuildTexts(const PageColumn& column) override;
    void BuildDescription(const PageColumn& column) override;
    void BuildParagraph(const PageColumn& column, const std::string& text) override;
    void BuildFoot(Build foot) override;

    /// What fills.
    virtual void BuildSign(const PageColumn& column) = 0;
    /// Fills it, and calls `OnCompleteProgress` at its end.
    virtual void Animate() = 0;
    virtual bool IsCentred() const { return true; }
    /// Whether learners above Intermediate go past what follows.
    virtual bool HasSkip() const = 0;

    bool HasHiddenContinuation() const { return !data.question.hiddenContinuation.empty(); }
    void OnCompleteProgress();

    Handle<Engine::Group> texts;

private:
    void OnClick();

    Handle<Engine::Group> button;
    TweenSlot arrival;
};

/// A ring.
class ScreenStartingLevelRadial : public ScreenStartingLevelProgress {
    void BuildSign(const PageColumn& column) override;
    void Animate() override;
    bool HasSkip() const override;

    Handle<ProgressBase> progress;
    TweenSlot progressSequence;
};

/// The app's icon. It becomes the app's name, and the programme comes below it.
class ScreenStartingLevelProgramme : public ScreenStartingLevelProgress {
    void BuildSign(const PageColumn& column) override;
    void Animate() override;
    bool IsCentred() const override { return HasHiddenContinuation(); }
    bool HasSkip() const override;

    Handle<LogoProgressAnimationController> logoProgressAnimationController;
};

} // namespace Tavro::UI

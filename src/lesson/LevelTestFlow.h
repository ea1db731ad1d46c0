#pragma once

namespace Tavro::UI {

/// The pages of the starting-level test around its lessons. Bound by the test.
class LevelTestFlow {
public:
    virtual ~LevelTestFlow() = default;

    /// The lesson's first item takes the place of the page that is shown.
    virtual void FadeOutScreen() = 0;
    /// A lesson of the test is over: its next page comes, and stays when the exercise scene goes.
    virtual void ShowAfterLesson() = 0;
    /// Takes all pages away.
    virtual void HideAndClear() = 0;
};

} // namespace Tavro::UI

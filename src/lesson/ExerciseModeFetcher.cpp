/*
 * Turns an item into a screen that is ready to show it. Initialize must come first, as it supplies
 * the shared screen data and the scene parts. GetNextExerciseData then checks the item and gives
 * back a function; only calling that function picks or makes the screen and hands it the item.
 */
#include "lesson/ExerciseModeFetcher.h"

#include "client/FeatureFlagsService.h"
#include "session/state/ExerciseState.h"
#include "ui/screens/SceneContainer.h"
#include "ui/widgets/TopBarProgress.h"

namespace Tavro::UI {

void ExerciseModeFetcher::Initialize(ExerciseScreenCreationData data) {
    screenCache.clear();
    creationData = std::move(data);
}

ExerciseModeFetcher::NextExerciseData
ExerciseModeFetcher::GetNextExerciseData(const Model::Ref<Model::SessionItemAlternatives>& alternatives) {
    auto item = Model::GetCurrentSessionItem(alternatives);
    // All checks come before SetExerciseData, so an unfit item leaves the exercise state as it
    // was.
    if (!item) throw UnfitItem("An item without a mode");
    const ExerciseMode* mode = modes->Find(item.ModeType(), *featureFlagsService);
    if (!mode) throw UnfitItem("No screen for the mode " + Name(item.ModeType()));
    if (const char* fault = mode->faultIn ? mode->faultIn(item) : nullptr)
        throw UnfitItem("An item of the mode " + Name(item.ModeType()) + " with " + fault);

    exerciseState->SetExerciseData(item);
    // Holds its own copy of the item but only a pointer to the mode, which lives in ExerciseModes.
    auto prepare = [this, mode, item]() -> ScreenExerciseBase& {
        ScreenExerciseBase& screen = GetOrCreateScreenFromCache(*mode);
        auto data = creationData.common;
        data.item = item;
        // The callbacks have to be in the data before SetData, which begins the item.
        InitializeCommonDataFields(data);
        screen.SetData(std::move(data));
        return screen;
    };
    return {prepare, mode->intro ? &*mode->intro : nullptr};
}

void ExerciseModeFetcher::InitializeCommonDataFields(ScreenExerciseBase::Data& data) const {
    auto topBar = creationData.topBar;
    auto toBar = [topBar](void (TopBarProgress::*set)(bool)) {
        return [topBar, set](bool value) {
            // The handle is tested at each call, so a callback that outlives the top bar does
            // nothing.
            if (topBar) (topBar.Get()->*set)(value);
        };
    };
    data.changeSkipInteractability = toBar(&TopBarProgress::SetSkipButtonInteractability);
    data.changeSkipVisibility = toBar(&TopBarProgress::ToggleSkipVisibility);
    data.changeBackInteractability = toBar(&TopBarProgress::SetBackButtonInteractability);
    data.showTopBar = [topBar](bool shown) {
        if (topBar) shown ? topBar->ShowAll() : topBar->HideInstantly();
    };
}

ScreenExerciseBase& ExerciseModeFetcher::GetOrCreateScreenFromCache(const ExerciseMode& mode) {
    auto& screens = screenCache[&mode];
    auto active = creationData.getCurrentlyActiveScreen();
    // Skips screens that are gone and the one being shown, which mustn't get a new item yet. With
    // two screens of a mode at least one is free, so no third is made.
    for (auto& screen : screens)
        if (screen && !(screen == active)) return *screen;
    auto& strip = *creationData.sceneContainer;
    ScreenExerciseBase& made = mode.makeScreen(strip.node);
    strip.Reorganize();
    screens.emplace_back(made);
    return made;
}

} // namespace Tavro::UI

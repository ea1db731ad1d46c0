#pragma once

#include "lesson/ExerciseModes.h"
#include "lesson/ScreenExerciseBase.h"

#include <map>
#include <stdexcept>

namespace Tavro::UI {

class SceneContainer;
class TopBarProgress;

/// An item that can't be shown: no mode takes it, or it lacks what its mode needs.
struct UnfitItem : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Finds the screen for an item. Each mode has two at most: the next item is made ready while the last one is
/// still shown.
class ExerciseModeFetcher {
public:
    struct ExerciseScreenCreationData {
        /// All that screens are given besides their item.
        ScreenExerciseBase::Data common;
        Handle<TopBarProgress> topBar;
        Handle<SceneContainer> sceneContainer; ///< new screens wait there
        std::function<Handle<ScreenExerciseBase>()> getCurrentlyActiveScreen;
    };
    struct NextExerciseData {
        /// Prepares the screen, which begins the item.
        std::function<ScreenExerciseBase&()> getNextExerciseScreen;
        const IntroScreenDataEntry* intro = nullptr;
    };

    virtual ~ExerciseModeFetcher() = default;

    /// Screens made before aren't used again.
    void Initialize(ExerciseScreenCreationData data);
    /// Throws `UnfitItem`. Otherwise the exercise state holds the item's id and mode from here on.
    NextExerciseData GetNextExerciseData(const Model::Ref<Model::SessionItemAlternatives>& alternatives);

protected:
    /// The starting-level test sets its variant here.
    virtual void InitializeCommonDataFields(ScreenExerciseBase::Data& data) const;

private:
    ScreenExerciseBase& GetOrCreateScreenFromCache(const ExerciseMode& mode);

    Inject<ExerciseModes> modes;
    Inject<FeatureFlagsService> featureFlagsService;
    Inject<ExerciseState> exerciseState;

    ExerciseScreenCreationData creationData;
    std::map<const ExerciseMode*, std::vector<Handle<ScreenExerciseBase>>> screenCache;
};

} // namespace Tavro::UI

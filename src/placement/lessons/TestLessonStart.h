#pragma once

#include "client/items/ObservableSessionItemProvider.h"
#include "core/log/Logger.h"
#include "placement/state/StartingLevelTestState.h"

namespace Tavro {

class ExerciseState;

/// Starts the lessons of the starting-level test, from its dashboard and from within a section.
class TestLessonStart {
public:
    TestLessonStart();
    ~TestLessonStart();

    /// The lesson that the test wants next. Fails where there is none.
    ObservableSessionItemProvider::Starts Start(StartingLevelTestState& test, bool resetLesson);

private:
    static constexpr Logger log = LogFactory::Create<TestLessonStart>();
    Engine::Inject<ExerciseState> exerciseState;
    Engine::Inject<ObservableSessionItemProvider> sessionItemProvider;
};

} // namespace Tavro

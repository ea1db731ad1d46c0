#pragma once

#include "engine/inject/Inject.h"
#include "lesson/LessonContext.h"
#include "lesson/ResendableRequest.h"
#include "ui/Engine.h"

#include <list>

namespace Engine {
class Stage;
}
namespace Tavro {
class TavroClient;
}

namespace Tavro::UI {

/// Tells the backend what the learner thinks of the lesson just played. Outlives the lesson's scene, so that
/// what is said last arrives, too.
class LessonFeedback {
public:
    LessonFeedback();

    void SendDifficulty(int difficulty);
    /// From 1 to 5.
    void SendRating(int rating, const Model::Text& feedback);
    /// What the learner wrote without being asked for stars. Each of several arrives.
    void SendRemark(const std::string& text);

private:
    static ResendableRequest::Call Lesson(TavroClient& client, const LessonContext& lesson, int rating,
                                          const Model::Text& feedback);

    Inject<TavroClient> client;
    Inject<ObservableRequestFactory> requests;
    Inject<LessonContext> lesson;
    Inject<Stage> stage;

    ResendableRequest difficulty{*requests, "lesson-difficulty"};
    ResendableRequest rating{*requests, "lesson-feedback"};
    std::list<ResendableRequest> remarks; ///< on their way, and perhaps some that have arrived
    Lifetime life;
};

} // namespace Tavro::UI

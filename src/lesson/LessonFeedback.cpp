#include "lesson/LessonFeedback.h"

#include "client/TavroClient.h"
#include "engine/scene/Stage.h"
#include "model/record/Record.h"
#include "model/service/LessonFeedback.h"

#include <algorithm>

namespace Tavro::UI {

LessonFeedback::LessonFeedback() {
    stage->focusChanged.Subscribe(life, [this](bool focused) {
        auto follow = [focused](ResendableRequest& request) { focused ? request.Resume() : request.Pause(); };
        follow(difficulty);
        follow(rating);
        std::ranges::for_each(remarks, follow);
    });
}

void LessonFeedback::SendDifficulty(int option) {
    Api::Body<Model::LessonDifficultyRequest> body =
        Make(Model::LessonDifficultyRequest{.difficulty = option,
                                            .sessionId = lesson->sessionId,
                                            .goal = lesson->goalId,
                                            .course = lesson->courseId,
                                            .lesson = lesson->lessonId});
    difficulty.Send([client = &*client, body](auto& cancellation) {
        return client->Create().FeedbackApi().DifficultyLessonWithHttpInfoAsync(body, 0, cancellation);
    });
}

ResendableRequest::Call LessonFeedback::Lesson(TavroClient& client, const LessonContext& lesson, int rating,
                                               const Model::Text& feedback) {
    Api::Body<Model::FeedbackLessonRequest> body =
        Make(Model::FeedbackLessonRequest{.feedback = feedback,
                                          .rating = rating,
                                          .sessionId = lesson.sessionId,
                                          .course = lesson.courseId,
                                          .lesson = lesson.lessonId});
    return [&client, body](auto& cancellation) {
        return client.Create().FeedbackApi().FeedbackLessonWithHttpInfoAsync(body, 0, cancellation);
    };
}

void LessonFeedback::SendRating(int stars, const Model::Text& feedback) {
    rating.Send(Lesson(*client, *lesson, stars, feedback));
}

void LessonFeedback::SendRemark(const std::string& text) {
    remarks.remove_if([](auto& sent) { return sent.Done(); });
    remarks.emplace_back(*requests, "lesson-feedback").Send(Lesson(*client, *lesson, 0, text)); // no rating
}

} // namespace Tavro::UI

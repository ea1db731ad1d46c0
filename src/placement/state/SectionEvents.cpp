/*
 * Builds and sends the backend events for the start of a lesson, the feedback on it, the end of a
 * section and the end of the test. Two things are carried between calls: the level at which the
 * last lesson began, and one feedback record that is filled in pieces. `LessonJudged` and
 * `LearnerAgreed` write their pieces without sending, and `Feedback` adds the place and sends the
 * whole. A judgement therefore has to come before the feedback that should report it.
 */
#include "placement/state/SectionEvents.h"

#include "model/service/LevelConversion.h"

#include <algorithm>

namespace Tavro {

using namespace Model;
using Event = SendEventRequestEventType;

void SectionEvents::LessonStarted(const Place& place) {
    // Kept because the learner's answer may change the level before `SectionDone`, which reports
    // this one beside the new one.
    lastTestLevel = place.level;
    events.Send({.eventType = Event::SLTSubsectionStart,
                 .sltSubsectionStart =
                     Make(SendEventRequestSltSubsectionStart{.sltVersion = place.version,
                                                             .lessonId = place.lessonId,
                                                             .initialLevel = place.level,
                                                             .skillArea = place.skill,
                                                             .isShortSection = place.testIndex == 0})});
}

void SectionEvents::LessonJudged(const Judged& lesson) {
    auto count = [&](SessionItemResultCode code) {
        return int(std::ranges::count_if(lesson.results,
                                         [code](auto& result) { return result->resultCode == code; }));
    };
    feedback.lessonId = lesson.lessonId;
    feedback.itemCount = int(lesson.results.size());
    feedback.correctCount = count(SessionItemResultCode::Correct);
    feedback.nearCorrectCount = count(SessionItemResultCode::NearCorrect);
    feedback.incorrectCount = count(SessionItemResultCode::Incorrect);
    feedback.skipCount = lesson.skipCount;
    feedback.familiarityThreshold = lesson.threshold;
    feedback.familiarityResult = lesson.passed;
    if (auto rate = Decimal::From(lesson.score))
        feedback.familiarityRate = *rate;
    else
        log.Error("The lesson has no score");
}

void SectionEvents::Feedback(const Place& place) {
    feedback.sltVersion = place.version;
    feedback.skillArea = place.skill;
    feedback.testLevel = ToGoalLevel(place.level);
    // The record isn't cleared by sending. A second `Feedback` for the same lesson repeats its
    // counts, with whatever agreement was set in between.
    events.Send({.eventType = Event::SLTSubsectionFeedback, .sltSubsectionFeedback = Make(feedback)});
}

/// The learner's answer has moved `testIndex` on already.
void SectionEvents::SectionDone(const Place& place) {
    // After a short part the index has gone from 0 to 1, so 1 means short here, while
    // `LessonStarted` tests for 0.
    events.Send({.eventType = Event::SLTSectionDone,
                 .sltSectionDone = Make(SendEventRequestSltSectionDone{.sltVersion = place.version,
                                                                       .lessonId = place.lessonId,
                                                                       .skillArea = place.skill,
                                                                       .isShortSection = place.testIndex == 1,
                                                                       .lastTestLevel = lastTestLevel,
                                                                       .calculatedUserLevel = place.level})});
}

void SectionEvents::TestDone(const Text& version, Opt<UserLevel> level, int points) {
    events.Send({.eventType = Event::SLTDone,
                 .sltDone = Make(SendEventRequestSltDone{
                     .sltVersion = version, .userLevel = level, .levelPoints = points})});
}

void SectionEvents::Forget() {
    lastTestLevel = {};
    feedback = {};
}

} // namespace Tavro

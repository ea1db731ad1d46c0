#pragma once

#include "model/content/ItemResults.h"
#include "session/LearnerEvents.h"

#include <span>

namespace Tavro {

/// Tells the backend how a learner fares in the sections of the starting-level test.
class SectionEvents {
public:
    /// Where in the test something happens.
    struct Place {
        Model::Text version;
        int lessonId = 0;
        Model::SkillArea skill{};
        Model::UserLevel level{}; ///< of that skill
        int testIndex = 0;
    };
    struct Judged {
        int lessonId = 0;
        std::span<const Model::Ref<Model::SessionItemResult>> results;
        int skipCount = 0;
        float score = 0;
        Model::Decimal threshold;
        bool passed = false;
    };

    void LessonStarted(const Place& place);
    /// The next feedback tells of it.
    void LessonJudged(const Judged& lesson);
    /// With the result, or with how hard the writing was. The next feedback tells of it.
    void LearnerAgreed(bool agrees) { feedback.familiarityAgreement = agrees; }
    void Feedback(const Place& place);
    void SectionDone(const Place& place);
    void TestDone(const Model::Text& version, Model::Opt<Model::UserLevel> level, int points);

    void Forget();

private:
    static constexpr Logger log = LogFactory::Create<SectionEvents>();
    LearnerEvents events;
    Model::Opt<Model::UserLevel> lastTestLevel; ///< at which the last lesson began
    Model::SendEventRequestSltSubsectionFeedback feedback;
};

} // namespace Tavro

/*
 * Checks how full the bar stands while the lessons of a placement section are worked through. The
 * fixture enters a section, builds the progress object and hangs a bar on it. Each reading then
 * goes the same way: hand over a fraction or the maximum, let time pass, read the bar. The tests
 * look at the share one lesson takes, at the climb over successive lessons, and at a progress that
 * is missing.
 */
#include "placement/lessons/TestProgress.h"

#include "SectionWorld.h"

using namespace Tavro;
using namespace Tavro::UI;
using Model::SkillArea;
using Model::UserLevel;

namespace {

/// The bar of a section that begins at this level.
struct SectionBar : SectionWorld {
    explicit SectionBar(SkillArea skill, UserLevel level = UserLevel::Basic, int version = 8) {
        Enter(int(skill), version, level);
        // The optional lets the construction wait until the section is entered and this scope is
        // open. The bar is assigned right after, since the readings go through topBar.
        Container::Scope making(container);
        progress.emplace();
        progress->topBar = Build(Root()).Add<TopBarProgress>();
    }
    /// Where it stands with this share of the lesson done.
    float At(int percent) {
        progress->SetSessionProgress(Make(Model::SessionProgress{
            .current = Make(Model::Fraction{.numerator = percent, .denominator = 100})}));
        return Value();
    }
    float AtTheEnd() {
        progress->SetProgressToMax();
        return Value();
    }
    float Value() {
        // Time moves on before the bar is read, so that a movement towards the new value can run
        // its course.
        Advance(1);
        return progress->topBar->GetProgress();
    }
    /// The learner has passed a lesson and agrees that it was easy.
    void PassLesson() {
        Test().FinishLesson();
        Test().HandleUserAnswer(-1, nullptr);
    }
    std::optional<TestProgress> progress;
};

struct Case {
    const char* what;
    SkillArea skill;
    UserLevel level;
    int version;
    int testIndex;
    int speakingLessonIndex;
    float halfway;
    float end;
};

TEST(TestProgress, FillsTheShareOfItsLesson) {
    using enum SkillArea;
    // The end is what one lesson adds: a fifth, a quarter or a third by level. The third speaking
    // lesson begins at 2/5, so half of its fifth gives 0.5 and the whole gives 0.6. With testIndex
    // 1 the lesson takes all that remains.
    const Case cases[] = {
        {"a beginner's short lesson", Grammar, UserLevel::Beginner, 8, 0, 0, 0.1f, 0.2f},
        {"a basic short lesson", Vocabulary, UserLevel::Basic, 4, 0, 0, 0.1f, 0.2f},
        {"an intermediate short lesson", Reading, UserLevel::Intermediate, 4, 0, 0, 0.125f, 0.25f},
        {"an advanced short lesson", Listening, UserLevel::Advanced, 4, 0, 0, 1 / 6.f, 1 / 3.f},
        {"a long lesson that was interrupted", Vocabulary, UserLevel::Basic, 4, 1, 0, 0.5f, 1},
        {"writing as in version 4", Writing, UserLevel::Basic, 4, 0, 0, 0.1f, 0.2f},
        {"writing from version 5 on", Writing, UserLevel::Basic, 5, 1, 0, 0.5f, 1},
        {"the third speaking lesson", Speaking, UserLevel::Advanced, 8, 0, 2, 0.5f, 0.6f},
        {"the long speaking lesson", Speaking, UserLevel::Basic, 8, 1, 4, 0.9f, 1},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.what);
        SectionBar bar(c.skill, c.level, c.version);
        bar.Test().State()->testIndex = c.testIndex;
        bar.Test().State()->speakingLessonIndex = c.speakingLessonIndex;
        EXPECT_NEAR(bar.At(50), c.halfway, 0.001f);
        EXPECT_NEAR(bar.AtTheEnd(), c.end, 0.001f);
    }
}

TEST(TestProgress, NeverRunsBackwards) {
    SectionBar bar(SkillArea::Vocabulary);
    EXPECT_NEAR(bar.At(0), 0, 0.001f);
    EXPECT_NEAR(bar.AtTheEnd(), 0.2f, 0.001f);
    // A passed lesson keeps its fifth: the second runs from 0.2 over 0.3 to 0.4, the third from
    // 0.4 to 0.6.
    for (float begin : {0.2f, 0.4f}) {
        bar.PassLesson();
        EXPECT_NEAR(bar.At(0), begin, 0.001f);
        EXPECT_NEAR(bar.At(50), begin + 0.1f, 0.001f);
        EXPECT_NEAR(bar.AtTheEnd(), begin + 0.2f, 0.001f);
    }
    // The long lesson starts where the third one ended, at 0.6, and spreads the remaining 0.4 over
    // itself, so its half is 0.8.
    bar.Test().State()->testIndex = 1;
    EXPECT_NEAR(bar.At(0), 0.6f, 0.001f);
    EXPECT_NEAR(bar.At(50), 0.8f, 0.001f);
    EXPECT_NEAR(bar.AtTheEnd(), 1, 0.001f);
}

TEST(TestProgress, WithoutProgressTheBarStays) {
    SectionBar bar(SkillArea::Vocabulary);
    float before = bar.At(50);
    bar.progress->SetSessionProgress(nullptr);
    // Compared exactly, because a null progress must not move the bar at all.
    EXPECT_EQ(bar.Value(), before);
}

} // namespace

#pragma once

#include "LessonPlayer.h"
#include "dashboard/personalised/PersonalizedDashboardItem.h"
#include "dashboard/personalised/ScrollViewPdV3.h"
#include "dashboard/shared/SkillBasedLessonButton.h"
#include "engine/text/Label.h"

namespace Tavro {

/// "v7-day" names a learner, but no test.
inline std::string TestName(std::string learnerKey) {
    std::erase(learnerKey, '-');
    return learnerKey;
}

/// The buttons that lead on after a celebration.
inline const std::string nextDay = "Ir al siguiente día", nextWeek = "Ir a la siguiente semana";

/// A learner with a programme of their own: takes its lessons from the personalised dashboard.
struct ProgrammeLearner : LessonPlayer {
    using LessonPlayer::LessonPlayer;

    /// The same phone later: the app was closed in between.
    explicit ProgrammeLearner(ProgrammeLearner& before) : LessonPlayer(before.sandbox) {
        TakeOver(before);
        Open();
        Arrive();
    }

    void Begin(const std::string& learnerKey) {
        LogIn(learnerKey);
        Arrive();
    }
    void Arrive() {
        if (!AdvanceUntil([this] { return IsOnDashboard(); }, 20))
            throw std::runtime_error("No dashboard:\n" + Describe());
        Advance(3); // the logo has opened
    }
    bool IsOnDashboard() { return ActiveScene() == Scene::PersonalizedDashboardScene; }

    /// The card or row of the lesson that comes next.
    Engine::Node* NextLesson() {
        for (auto* row : Root().GetInChildren<UI::SkillBasedLessonButton>())
            if (row->IsActiveItem() && !row->IsCompleted()) return &row->node;
        for (auto* card : Root().GetInChildren<UI::PersonalizedDashboardItem>())
            if (card->IsAvailable()) return &card->node;
        return nullptr;
    }
    /// Its texts, also those of its hint.
    std::vector<std::string> NextLessonSays() {
        std::vector<std::string> texts;
        if (auto* next = NextLesson())
            for (auto* label : next->GetInChildren<Engine::Label>())
                texts.push_back(label->ShownText());
        return texts;
    }
    void OpenNextLesson() {
        FollowLessons();
        DontAskForStars();
        if (!Await([this] { return NextLesson() != nullptr; }))
            throw std::runtime_error("No lesson:\n" + Describe());
        Tap(*NextLesson());
    }
    /// Up to the moment at which the learner is back and a change can be told. Without a manner its exercises
    /// are skipped.
    void TakeNextLesson(std::optional<Manner> manner = {}) {
        TakeNextLesson(manner, [this] { return IsOnDashboard(); });
    }
    void TakeNextLesson(std::optional<Manner> manner, const std::function<bool()>& isThere) {
        OpenNextLesson();
        Await([this] { return GoOn(), !IsOnDashboard(); });
        Play(manner, isThere);
    }

    /// Scrolls until it is in view.
    bool Finds(std::string_view text) {
        auto& page = *Root().GetInChildren<UI::ScrollViewPdV3>().front();
        for (float place = 1; !Sees(text); place -= 0.05f) {
            if (place < 0) return false;
            page.SetScrollPos(place);
            Advance();
        }
        return true;
    }
};

} // namespace Tavro

#pragma once

#include "app/testing/AppStage.h"

#include <set>

namespace Tavro::UI {
class DebugAutoPlayer;
} // namespace Tavro::UI

namespace Tavro {

/// Walks through the app as learners meet it, without a window: time and touches come from here, and the
/// automatic player does the lessons. The first screen of each kind is saved as a picture once it is at rest.
///
/// Whatever goes wrong on the way ends it with an exception that tells the reason: an error in the log, a
/// screen that leads nowhere.
class Tour {
public:
    /// Takes the place of the pictures in `folder`.
    Tour(const std::string& backend, std::filesystem::path folder);

    // ---- The way. The first step opens the app.

    /// Through the questionnaire to the starting-level test.
    void SignUp();
    /// To the dashboard of this learner.
    void LogIn(const std::string& email, const std::string& password);
    /// To the dashboard that comes after the test.
    void TakeTest();
    /// To the dashboard that tells of it.
    void PlayLesson();
    /// To the whole programme.
    void PlayFirstWeek();
    /// Logs out there.
    void LookIntoMenu();

    const std::vector<std::filesystem::path>& Pictures() const { return pictures; }
    void Save(const std::string& name);

    AppStage phone;
    bool inEnglish = false; ///< the interface; before the first step

private:
    void Open();
    void Play();

    /// What the learner can touch. Without a kind it is nothing to look at.
    struct Place {
        const void* screen = nullptr;
        std::string kind;
        bool isDashboard = false;
        bool operator==(const Place&) const = default;
    };
    Place WhereNow();
    std::string KindOfDashboard();
    int LessonsDone();

    void Rest();
    void WaitUntil(const std::function<bool()>& condition);
    /// Lets time go by and looks into the log.
    void Advance(float seconds);

    Engine::Lifetime life;
    std::filesystem::path folder;
    std::vector<std::filesystem::path> pictures;
    std::set<std::string> kindsSeen;
    Place place;
    float stay = 0; ///< there
    std::shared_ptr<UI::DebugAutoPlayer> player;
};

} // namespace Tavro

#pragma once

#include "app/testing/AppStage.h"

#include <filesystem>
#include <string>
#include <vector>

namespace Tavro::UI {
class DebugAutoPlayer;
class FlowExerciseController;
} // namespace Tavro::UI

namespace Tavro {

/// The journey of a learner from the first screen through a lesson to the dashboard that counts it, without a
/// window: the app as it is, with time and touches from here. The automatic player does the lesson. Each
/// screen is saved as a picture once it is at rest.
///
/// Whatever goes wrong on the way ends it with an exception that tells the reason: an error in the log, a
/// screen that leads nowhere.
class Tour {
public:
    /// Takes the place of the pictures in `folder`.
    Tour(const std::string& backend, std::filesystem::path folder);
    ~Tour();

    /// The lesson is the fifth on this phone, so the learner is asked how they like the app.
    void AskForStars();
    void Take(const std::string& email, const std::string& password);
    const std::vector<std::filesystem::path>& Pictures() const { return pictures; }

    AppStage phone;

private:
    void Open();
    void LogIn(const std::string& email, const std::string& password);
    void PlayLesson();
    void FollowPlayer();

    /// What the learner looks at, told from what comes next; without a name between two.
    struct Place {
        std::string name;
        std::string item; ///< of a lesson
        bool operator==(const Place&) const = default;
    };
    Place WhereNow();
    int LessonsDone();

    void WaitUntil(const char* what, const std::function<bool()>& condition);
    /// Lets time go by and looks into the log.
    void Advance(float seconds);
    void Save(const std::string& name);

    std::filesystem::path folder;
    std::vector<std::filesystem::path> pictures;

    std::shared_ptr<UI::DebugAutoPlayer> player;
    std::function<bool()> isSplashOpen; ///< over the dashboard
    Engine::Handle<UI::FlowExerciseController> lesson;
    Engine::Lifetime life;
};

} // namespace Tavro

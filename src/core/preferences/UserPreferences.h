#pragma once

#include "engine/device/Clock.h"
#include "engine/device/Random.h"
#include "engine/device/Store.h"
#include "engine/inject/Inject.h"

namespace Tavro {

/// One value that survives a restart.
template<class T>
class Preference {
public:
    Preference(Engine::Store& store, const char* key, T absent = {})
        : store(store), key(key), absent(std::move(absent)) {}
    Preference(const Preference&) = delete;

    T Get() const;
    void Set(const T& value);
    /// Until it is set again, it has the value that it has in a new installation.
    void Clear() { store.Remove(key); }

private:
    Engine::Store& store;
    const char* key;
    T absent;
};

/// What the app remembers on this device: tokens, the learner's settings, and the developers' switches.
class UserPreferences {
    Engine::Inject<Engine::Store> store;
    Engine::Inject<Engine::Random> random;
    Engine::Inject<Engine::Clock> clock;

public:
    using OptionalText = std::optional<std::string>;

    /// Before anything else is asked for. Raises std::runtime_error when they can't be read for now.
    void Load() { store->Load(); }

    // ---- Session
    Preference<std::string> jwtToken{*store, "KeyJwtToken"};
    Preference<std::string> refreshToken{*store, "KeyRefreshToken"};
    /// Made at its first use.
    std::string DeviceId();
    void SetDeviceId(const std::string& id) { deviceId.Set(id); }
    Preference<OptionalText> sessionId{*store, "KeySessionId"};
    std::string CreateSessionId();
    /// What the backend has to hear yet (`Outbox`).
    Preference<std::string> unsent{*store, "KeyUnsent"};
    /// Fills the login fields at the next start.
    Preference<OptionalText> lastKnownEmail{*store, "LastKnownEmail"};

    // ---- The learner's settings
    Preference<bool> audioEffects{*store, "KeyAudioEffects", true};
    Preference<bool> androidHaptics{*store, "KeyAndroidHaptics", true};
    Preference<bool> pushPermissionShown{*store, "PushPermissionShown"};
    Preference<bool> pushEnabled{*store, "PushEnabled"};

    // ---- What the learner is asked
    Preference<std::string> questionnaireHistory{*store, "KeyQuestionnaireMemory"}; ///< JSON
    Preference<bool> questionnaireCompleted{*store, "KeyQuestionnaireCompleted"};

    /// Whether the rating screen is due. Each call counts one lesson: the first yes comes within five calls,
    /// the next ones every five.
    bool ShowRatingScreen();

    // ---- The developers' switches
    Preference<OptionalText> restBaseUrlOverride{*store, "KeyRestBaseUrlOverride"};
    Preference<int> debugNetworkDelay{*store, "KeyDebugDelay"}; ///< milliseconds for every request
    Preference<int> pdRaffleOn{*store, "PDRaffle"};
    Preference<bool> autoPlayExercises{*store, "AutoPlayExercises"};
    Preference<float> autoPlayExerciseSkipTime{*store, "AutoPlayExerciseSkipTime", 1};
    Preference<float> autoPlayDashboardSkipTime{*store, "AutoPlayDashboardSkipTime", 5};
    Preference<OptionalText> stopOnExerciseType{*store, "StopOnExerciseType"};
    Preference<bool> showAdditionSkipButton{*store, "ShowAdditionalSkipButton"};
    Preference<bool> showSceneContainer{*store, "ShowSceneContainer"};
    Preference<bool> useProxy{*store, "UseProxy"};
    Preference<std::string> proxyIp{*store, "ProxyIp"};
    Preference<int> proxyPort{*store, "ProxyPort"};
    Preference<bool> useCustomProxy{*store, "CustomProxy"};
    Preference<bool> disabledExerciseImages{*store, "DisableExerciseImages"};
    Preference<bool> ignoreQuestionnaireSignup{*store, "IgnoreQuestionnaireSignup"};
    Preference<bool> shouldSpeedupAnimations{*store, "SpeedupAnimations"};
    Preference<bool> useFakeProgress{*store, "UseFakeProgress"};
    Preference<bool> shouldShowTouchIndicators{*store, "ShowTouchIndicators", true};
    Preference<int> studySchedule{*store, "StudySchedule"};
    /// Not remembered.
    bool shouldShowDebugSkip = true;

    // ---- Exercises the learner put off. Not remembered either.
    void SkipSpeakingForMinutes(float minutes);
    void SkipSpeakingAndListeningForMinutes(float minutes);
    bool ShouldSkipSpeaking(Engine::WallTime utcNow) const { return skipSpeakingUntilUtc > utcNow; }
    bool ShouldSkipSpeakingAndListening(Engine::WallTime utcNow) const {
        return skipSpeakingAndListeningUntilUtc > utcNow;
    }

    /// Also what others keep in the store.
    void DeleteAllPreferences() { store->Clear(); }

    /// 32 random digits, hyphenated 8-4-4-4-12.
    static std::string NewGuid(Engine::Random& random);

private:
    Preference<OptionalText> deviceId{*store, "KeyDeviceId"};
    Preference<int> ratingCounter{*store, "KeyShowRatingScreen"};
    Engine::WallTime skipSpeakingUntilUtc = Engine::WallTime::min();
    Engine::WallTime skipSpeakingAndListeningUntilUtc = Engine::WallTime::min();
};

} // namespace Tavro

#pragma once

#include "AppOnPhone.h"
#include "Hands.h"
#include "model/content/ExerciseExchange.h"
#include "model/content/SpeechRequest.h"
#include "model/record/Json.h"
#include "model/record/Record.h"

#include <future>
#include <regex>

namespace Tavro {

/// An exercise of the mode "easy" whose answer is "a cup of coffee", as the backend sends it.
inline std::string CoffeeItem(const std::string& more = {}) {
    return R"({"easy":{"id":"a","exerciseItemId":1,"answer":{"target":"a cup of coffee",)"
           R"("translation":"una taza de café",)"
           R"("audio":{"url":"/sounds/a-cup-of-coffee-grace-57253d8f.mp3"}},)"
           R"("image":{"url":"/images/lesson-coffee.png"},)"
           R"("options":[{"text":"a cup of coffee","correct":true},{"text":"a glass of milk"},)"
           R"({"text":"a piece of cake"},{"text":"a bottle of water"}])" +
           more + "}}";
}

/// A word or number in what an exercise tells of a moment; empty if it has none.
inline std::string MemberOf(const std::string& event, const std::string& name) {
    std::smatch found;
    std::regex_search(event, found, std::regex("\"" + name + "\":\"?([^\",}]+)"));
    return found[1];
}

/// Somebody who plays lessons with the whole app.
struct LearnerOnPhone : AppOnPhone, Hands {
    explicit LearnerOnPhone(Sandbox& sandbox) : AppOnPhone(sandbox), Hands(static_cast<TestStage&>(*this)) {
        device.microphone.sound.assign(20 * Engine::Microphone::rate, 0.5f);
        device.permissions.SetGranted(Engine::Permission::Microphone);
        device.store.Set("micPermission", 1); // they were asked before
    }
    using Hands::Tap;

    void OpenCourse(const std::string& learnerKey, std::string_view course) {
        LogIn(learnerKey);
        Tap(course);
    }

    /// A lesson of one exercise, from the dashboard and back. The backend forgets it, so that the dashboard
    /// is the same each time.
    void PlayCoffeeLesson() {
        sandbox.Next("/start-exercise",
                     {.status = 200, .body = R"({"sessionId":"s","sessionSplash":{"new":["Coffee"]}})"});
        sandbox.Next("/exercise", {.status = 200, .body = R"({"sessionItem":)" + CoffeeItem() + "}"});
        sandbox.Next("/exercise", {.status = 200, .body = "{}"});
        DontAskForStars();
        for (auto* what : {"Empezar la lección 4", "¡Vamos!", "a cup of coffee", "Continuar", "Continuar"})
            Tap(what);
        if (!WaitFor("Empezar la lección 4")) throw std::runtime_error("No dashboard:\n" + Describe());
        Advance(3);
    }

    /// The backend does what the next request there asks for, or that after so many others, and is gone
    /// before it answers. To be waited for before `sandbox.Start`.
    std::future<void> LoseBackendAt(const std::string& path, int others = 0, bool served = true) {
        size_t last = sandbox.Requests(path).size() + size_t(others) + 1;
        if (others > 0) sandbox.Next(path, {.times = others});
        sandbox.Next(path, {.delay = std::chrono::minutes(1), .servedFirst = served});
        return std::async(std::launch::async, [this, path, last] {
            for (int looks = 0; sandbox.Requests(path).size() < last; ++looks) {
                if (looks > 12'000) throw std::runtime_error("Nobody asks for " + path);
                std::this_thread::sleep_for(std::chrono::milliseconds(5));
            }
            sandbox.Stop();
        });
    }

    /// Who is heard after this touch: "PLP" are lines of the partner, the learner and the partner.
    std::string VoicesAfter(std::string_view button) {
        device.audio.played.clear();
        Tap(button);
        Advance(20);
        std::string voices;
        for (auto& clip : device.audio.played)
            if (clip->Seconds() > 0.5) voices += clip->samples[clip->samples.size() / 2] == 0.5f ? 'L' : 'P';
        return voices;
    }

    /// What the backend heard of each exercise, with its steps in brackets:
    /// "NearCorrect [Listened] (Correct) (NearCorrect [Listened]) Start Result Stop".
    std::vector<std::string> Results() const {
        std::vector<std::string> lines;
        for (auto& request : sandbox.Requests("/exercise")) {
            auto result = Model::FromJson<Model::ExerciseRequest>(request.body)->results;
            if (result) lines.push_back(LineOf(*result));
        }
        return lines;
    }

    /// What the backend got to hear: "Goal 1, course 11, lesson 5, item 110501 #0, 1.4 s: Could I have the
    /// recipe?". In spoken dialogues "#1 after 2" is a step and how often it was tried before.
    std::vector<std::string> Recordings() const {
        std::vector<std::string> lines;
        for (auto& request : sandbox.Requests("/vokon"))
            lines.push_back(LineOf(*Model::FromJson<Model::VokonMetaData>(request.parts.at("vokonMetaData")),
                                   request.parts.at("audioSample")));
        return lines;
    }

private:
    static std::string LineOf(const Model::VokonMetaData& about, const std::string& sound) {
        auto clip = Engine::DecodeClip(sound);
        bool silent = std::ranges::all_of(clip->samples, [](float sample) { return sample == 0; });
        auto& asked = *about.speechRecognition;
        std::ostringstream line;
        auto& context = *about.itemMetaData;
        line << "Goal " << context.goalId << ", course " << context.courseId << ", lesson "
             << context.lessonNumber << ", item " << about.itemData->speakingItemId << " #"
             << about.itemData->speakingItemIndex;
        if (asked.rbsMeta) line << " after " << about.itemData->attempts;
        line << ", " << std::lround(clip->Seconds() * 10) / 10. << (silent ? " s of silence: " : " s: ")
             << *(asked.asrMeta   ? asked.asrMeta->target
                  : asked.rbsMeta ? asked.rbsMeta->target
                                  : asked.talpenMeta->taggedTranscript);
        return line.str();
    }
    static std::string LineOf(const Model::SessionItemResult& result) {
        std::string line = Verdict(result);
        for (auto& step : result.stepResults)
            line += " (" + Verdict(*step) + ")";
        for (auto& event : result.events)
            line += " " + KindOf(event.Json());
        return line;
    }
    template<class Judged>
    static std::string Verdict(const Judged& judged) {
        std::string words = Name(*judged.resultCode);
        for (auto tag : judged.tags)
            words += " [" + Name(tag) + "]";
        return words;
    }
    /// "Start", or "Mic:Correct" for what was said.
    static std::string KindOf(const std::string& event) {
        std::string verdict = MemberOf(event, "micResultCode");
        return MemberOf(event, "eventType") + (verdict.empty() ? "" : ":" + verdict);
    }
};

} // namespace Tavro

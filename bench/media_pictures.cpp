// What a learner feels of sounds and pictures that arrive: frames, waiting, memory.
#include "Frames.h"
#include "Memory.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "media/audio/AudioRepository.h"
#include "media/audio/SessionItemAudioController.h"
#include "media/testing/MediaStage.h"
#include "model/content/Shared.h"
#include "ui/widgets/ImageContainerFetched.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <fstream>
#include <thread>

using namespace Tavro;
using namespace Tavro::UI;

namespace {

/// A drawing as a PNG file of 750 × 500 pixels.
const std::string& Photo() {
    static const std::string bytes = [] {
        MediaStage stage;
        stage.device.display.screen.Set(ScreenShape::Plain({750, 500}));
        Build(stage.Root()).Art("lesson-market", Fit::Cover);
        stage.Advance();
        auto file = stage.device.files.Path("photo.png");
        stage.Shot(file);
        std::ifstream stream(file, std::ios::binary);
        return std::string(std::istreambuf_iterator<char>(stream), {});
    }();
    return bytes;
}

void ServePhotos(MediaStage& stage) {
    stage.device.http.otherwise = [](const HttpRequest&) {
        return HttpResponse{.status = 200, .body = Photo()};
    };
}

Node& AddPage(MediaStage& stage, int number) {
    Node& page = stage.Root().AddChild("Page");
    page.rect.SetSize({335, 20 * 234});
    for (int i = 0; i < 20; ++i) {
        Node& card = page.AddChild("Card");
        card.rect.SetSize({335, 224});
        card.rect.SetY(234 * (float(i) - 9.5f));
        auto& picture = card.Add<ImageContainerFetchedWithPlaceholder>(Fit::Cover, Corners::All(20));
        picture.LoadFromUrl("https://content/" + std::to_string(number) + "-" + std::to_string(i) + ".png");
    }
    return page;
}

/// What the processor did for this thread, in milliseconds.
double Work() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

void Report(benchmark::State& state, const std::string& name, std::vector<double> times) {
    std::ranges::sort(times);
    state.counters[name + "_median_ms"] = times[times.size() / 2];
    state.counters[name + "_p99_ms"] = times[times.size() * 99 / 100];
}

/// At the pace of a screen, so that the workers have their time, too. "work" leaves out what other programs
/// on this machine cost.
void ScrollWhilePicturesArrive(benchmark::State& state) {
    using Clock = std::chrono::steady_clock;
    constexpr int framesOfPage = 150;
    MediaStage stage;
    ServePhotos(stage);
    Build(stage.Root()).Fill(Plate::page);
    Node* page = nullptr;
    std::vector<double> times, works;
    for (auto _ : state) {
        int frame = int(times.size());
        if (frame % framesOfPage == 0) {
            if (page) page->Destroy();
            page = &AddPage(stage, frame / framesOfPage);
        }
        auto start = Clock::now();
        double workBefore = Work();
        page->rect.SetY(-2000 + 4000 * float(frame % framesOfPage) / framesOfPage);
        stage.device.clock.Advance(TestStage::frameSeconds);
        DrawFrame(stage.stage);
        works.push_back(Work() - workBefore);
        std::chrono::duration<double, std::milli> time = Clock::now() - start;
        times.push_back(time.count());
        state.SetIterationTime(time.count() / 1000);
        std::this_thread::sleep_until(start + std::chrono::microseconds(16667));
    }
    Report(state, "frame", times);
    Report(state, "work", works);
    state.counters["pictures"] = double(stage.RequestsFor("png"));
}
BENCHMARK(ScrollWhilePicturesArrive)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(600);

void StartSoundInMemory(benchmark::State& state) {
    MediaStage stage;
    auto sound = Make(Model::Audio{.url = "/a.wav"});
    stage.Serve("a.wav", ToneFile(3));
    auto& audio = stage.Get<SessionItemAudioController>();
    audio.Preload(sound);
    stage.Advance(0.1f);
    for (auto _ : state) {
        audio.PlayAudio(sound);
        if (!audio.IsPlaying()) state.SkipWithError("It didn't start at once");
    }
}
BENCHMARK(StartSoundInMemory)->Unit(benchmark::kMicrosecond);

/// Loads, shows and clears sounds and pictures 50 times; tells how much more memory is in use than after the
/// fifth.
void GrowthOverFiftyRounds(benchmark::State& state) {
    for (auto _ : state) {
        MediaStage stage;
        ServePhotos(stage);
        auto& audio = stage.Get<SessionItemAudioController>();
        double afterFifth = 0;
        for (int round = 1; round <= 50; ++round) {
            Node& page = AddPage(stage, 1);
            stage.Serve("a.wav", ToneFile(3));
            audio.PlayAudio(Make(Model::Audio{.url = "/a.wav"}));
            stage.Advance(2);
            audio.StopAudio();
            stage.Get<AudioRepository>().Clear();
            page.Destroy();
            stage.Advance(301); // downloaded bytes are kept for five minutes
            // The test's own notes.
            stage.device.Forget();
            stage.analytics->events.clear();
            if (round == 5) afterFifth = HeldBytes();
        }
        state.counters["growth_kB"] = (HeldBytes() - afterFifth) / 1024;
    }
}
BENCHMARK(GrowthOverFiftyRounds)->Unit(benchmark::kSecond)->Iterations(1);

} // namespace

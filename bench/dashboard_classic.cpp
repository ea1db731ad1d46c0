#include "Frames.h"
#include "dashboard/DashboardWorld.h"
#include "dashboard/classic/GoalSelectorDashboard.h"
#include "dashboard/settings/ScreenDashboardMenu.h"
#include "engine/layout/ScrollArea.h"
#include "ui/widgets/ImageContainerFetched.h"

#include <SDL_image.h>
#include <benchmark/benchmark.h>

#include <chrono>
#include <fstream>
#include <thread>

namespace Tavro::UI {
namespace {

/// A full dashboard: 5 goals with 8 courses of 12 lessons.
struct Full : DashboardWorld {
    Full() : DashboardWorld(5, 8, 12) { Open(); }

    template<class C>
    C& Find() {
        return *Controller().node.GetInChildren<C>(true).front();
    }
    ScrollArea& Page() { return *Find<ScrollViewGoals>().node.template GetInChildren<ScrollArea>().front(); }
};

void Frames(benchmark::State& state, const std::function<void(Full&)>& begin, int frames) {
    Full world;
    TimeFrames(state, world, frames, [&] { begin(world); });
}

void OpenCard(benchmark::State& state) {
    Frames(
        state, [](Full& world) { world.Card(2).OnClickCourse(); }, 15);
}
void ScrollPage(benchmark::State& state) {
    Frames(
        state,
        [](Full& world) {
            world.Page().SetVelocity({0, world.Page().Vertical() > 0.5f ? 2000.f : -2000.f});
        },
        60);
}
void FlingStrip(benchmark::State& state) {
    Frames(
        state,
        [goal = 0](Full& world) mutable {
            world.Find<ScrollViewGoals>().SetScrollPos(0);
            world.Advance();
            goal = (goal + 3) % 5;
            world.Find<GoalSelectorDashboard>().MoveToFocus(goal + 1, 0.45f);
        },
        27);
}
void SlideMenu(benchmark::State& state) {
    Frames(
        state,
        [](Full& world) {
            auto& menu = world.Find<ScreenDashboardMenu>();
            menu.node.ActiveSelf() ? menu.Hide() : menu.Show();
        },
        12);
}
void SlideSplash(benchmark::State& state) {
    Frames(
        state,
        [](Full& world) {
            if (world.Controller().IsLessonScreenReady())
                world.Controller().HideLessonSplash();
            else
                world.Card(0).StartButton().DoButtonPressed();
        },
        18);
}
BENCHMARK(OpenCard)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(600);
BENCHMARK(ScrollPage)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(600);
BENCHMARK(FlingStrip)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(600);
BENCHMARK(SlideMenu)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(600);
BENCHMARK(SlideSplash)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(600);

/// From nothing to the page with its pictures, in all threads. `main_ms` is the main thread's part, during
/// which nothing moves. Budget for that: 50 ms.
void BuildDashboard(benchmark::State& state) {
    Full world;
    auto& scenes = world.Get<Scenes>();
    Lifetime life;
    double onMain = 0;
    for (auto _ : state) {
        scenes.Unload(*scenes.Find("DashboardScene"));
        DrawFrame(world.stage);
        double start = ProcessorTime(CLOCK_PROCESS_CPUTIME_ID), startOnMain = ProcessorTime();
        scenes.Load("DashboardScene")
            .Subscribe(
                life, [](auto&) {}, nullptr);
        Watch(world, 4);
        onMain += ProcessorTime() - startOnMain;
        state.SetIterationTime(ProcessorTime(CLOCK_PROCESS_CPUTIME_ID) - start);
        if (!world.Card(7).Active()) state.SkipWithError("It isn't there yet");
        world.Advance(1);
    }
    state.counters["main_ms"] = 1000 * onMain / double(state.iterations());
}
BENCHMARK(BuildDashboard)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(40);

// ---- Large photos

/// A JPEG of 2000 × 1500 pixels and half a megabyte.
std::string PhotoFile() {
    SDL_Surface* photo = SDL_CreateRGBSurfaceWithFormat(0, 2000, 1500, 32, SDL_PIXELFORMAT_ARGB8888);
    for (int y = 0; y < photo->h; ++y) {
        auto* row = reinterpret_cast<uint32_t*>(static_cast<char*>(photo->pixels) + y * photo->pitch);
        for (int x = 0; x < photo->w; ++x) {
            uint32_t grain = uint32_t(x * 7919 + y * 104729) * 2654435761u >> 28;
            row[x] = 0xFF000000 | (uint32_t(x / 10) + grain) << 16 | (uint32_t(y / 8) + grain) << 8 |
                     (uint32_t((x ^ y) / 16) + grain);
        }
    }
    std::string bytes(8 << 20, '\0');
    SDL_RWops* stream = SDL_RWFromMem(bytes.data(), int(bytes.size()));
    IMG_SaveJPG_RW(photo, stream, 0, 85);
    bytes.resize(size_t(SDL_RWtell(stream)));
    SDL_RWclose(stream);
    SDL_FreeSurface(photo);
    return bytes;
}

/// The most memory that the process has had since it was last asked.
double PeakMegabytes() {
    std::ifstream status("/proc/self/status");
    double kilobytes = 0;
    for (std::string word; kilobytes == 0 && status >> word;)
        if (word == "VmHWM:") status >> kilobytes;
    std::ofstream("/proc/self/clear_refs") << 5;
    return kilobytes / 1024;
}

/// A goal of forty courses of 30 lessons, each with a large photo of its own.
struct Photos : DashboardWorld {
    Photos() : DashboardWorld(1, 40, 30) {
        Open(); // with small pictures: fonts and the app's own drawings are known afterwards
        Get<Scenes>().Unload(*Get<Scenes>().Find("DashboardScene"));
        for (auto& course : answer->goals[0]->courses)
            course->background->url = "https://content/photo-" + std::to_string(course->id) + ".jpg";
        device.http.otherwise = [photo = PhotoFile(), others = device.http.otherwise](auto& request) {
            return request.address.ends_with(".jpg") ? HttpResponse{.status = 200, .body = photo}
                                                     : others(request);
        };
        Get<DashboardState>().SetResponse(answer);
    }

    /// At the pace of a screen, so that the workers have their time, too; and until all photos are there.
    void Look(double seconds) {
        using Clock = std::chrono::steady_clock;
        for (int frame = 0; frame < 60 * seconds || !AllAreThere(); ++frame) {
            auto next = Clock::now() + std::chrono::microseconds(16667);
            device.clock.Advance(frameSeconds);
            double start = ProcessorTime();
            DrawFrame(stage);
            longestFrame = std::max(longestFrame, ProcessorTime() - start);
            std::this_thread::sleep_until(next);
        }
    }
    bool AllAreThere() {
        return std::ranges::all_of(stage.Root().GetInChildren<ImageContainerFetched>(),
                                   [](auto* place) { return place->IsLoaded(); });
    }

    double longestFrame = 0;
};

/// The dashboard comes, a card opens, and the learner leaves for a lesson. The first time the photos come
/// from the network, then from the disk. Budgets: 400 MB, 30 ms.
void ShowLargePhotos(benchmark::State& state) {
    Photos world;
    auto& scenes = world.Get<Scenes>();
    Lifetime life;
    PeakMegabytes();
    for (auto _ : state) {
        scenes.Load("DashboardScene")
            .Subscribe(
                life, [](auto&) {}, nullptr);
        world.Look(1);
        world.Card(20).OnClickCourse();
        world.Look(1);
        scenes.Unload(*scenes.Find("DashboardScene"));
        world.Look(0.1);
    }
    state.counters["peak_MB"] = PeakMegabytes();
    state.counters["longest_ms"] = 1000 * world.longestFrame;
}
BENCHMARK(ShowLargePhotos)->Unit(benchmark::kMillisecond)->Iterations(4);

} // namespace
} // namespace Tavro::UI

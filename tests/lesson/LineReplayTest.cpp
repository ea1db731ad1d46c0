/*
 * Plays short lists of lines and checks which are reported, and in what order. The fixture answers
 * the audio requests itself, so a line is a one-second tone, a failed load or has no audio at all.
 * Line and end callbacks write to one list, which the tests compare after moving time on by hand.
 */
#include "lesson/LineReplay.h"

#include "media/audio/SessionItemAudioController.h"
#include "media/testing/MediaStage.h"
#include "model/content/Shared.h"

#include <gmock/gmock.h>

using namespace Tavro::UI;
using testing::ElementsAre;

namespace {

/// Lines of a second each, half a second apart. "broken" can't be loaded.
struct LineReplayTest : testing::Test {
    LineReplayTest() {
        stage.device.http.otherwise = [](const HttpRequest& request) {
            bool broken = request.address.find("broken") != std::string::npos;
            return broken ? HttpResponse{.status = 404} : HttpResponse{.status = 200, .body = ToneFile(1)};
        };
    }
    LineReplay::Line Line(const std::string& name) {
        auto address = "https://content/" + name + ".mp3";
        // An empty name must pass null, since its address would load like any other. The callback
        // copies the name because the list it comes from is gone once Play returns.
        return {audio.Preload(name.empty() ? nullptr : Make(Tavro::Model::Audio{.url = address})),
                [this, name] { heard.push_back(name); }};
    }
    void Play(std::vector<std::string> names, LineReplay::Unheard unheard = LineReplay::Unheard::NextLine) {
        std::vector<LineReplay::Line> lines;
        for (auto& name : names)
            lines.push_back(Line(name));
        replay.Play(audio, std::move(lines), 0.5f, [this] { heard.push_back("end"); }, unheard);
    }

    MediaStage stage;
    SessionItemAudioController& audio = stage.Get<SessionItemAudioController>();
    LineReplay replay;
    std::vector<std::string> heard;
};

} // namespace

TEST_F(LineReplayTest, PassesOverWhatCantBeHeard) {
    Play({"one", "broken", "", "two"});
    // The first line ends at 1 s and the gap at 1.5 s, so at 1.3 s nothing after "one" may be
    // reported.
    stage.Advance(1.3f);
    EXPECT_THAT(heard, ElementsAre("one"));
    stage.Advance(5);
    EXPECT_THAT(heard, ElementsAre("one", "broken", "", "two", "end"));
}

TEST_F(LineReplayTest, MayEndAtWhatCantBeHeard) {
    Play({"one", "broken", "two"}, LineReplay::Unheard::End);
    stage.Advance(5);
    EXPECT_THAT(heard, ElementsAre("one", "broken", "end"));
}

TEST_F(LineReplayTest, NothingFollowsALineThatAnotherSoundInterrupts) {
    Play({"one", "two"});
    stage.Advance(0.5f);
    audio.HandleFromClip(DecodeClip(ToneFile(1)))->Play();
    stage.Advance(5);
    // The line counts as heard though it was cut off halfway, but neither the next line nor the
    // end is reported.
    EXPECT_THAT(heard, ElementsAre("one"));
    EXPECT_FALSE(replay.IsPlaying());
}

TEST_F(LineReplayTest, AStoppedReplaySaysNothingMore) {
    Play({"one", "two"});
    // This falls in the gap after the first line, so the stop has to cancel a line that is still
    // waiting.
    stage.Advance(1.2f);
    replay.Stop();
    Play({"three"});
    stage.Advance(5);
    EXPECT_THAT(heard, ElementsAre("one", "three", "end"));
}

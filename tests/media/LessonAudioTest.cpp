/*
 * Checks how a lesson's sounds are fetched, kept, played and ended, and what their callers are
 * told. A controller asks the shared repository for a sound and plays it on one output, so a new
 * sound ends the one before. Each caller's callback writes its states into one list, which the
 * tests read and empty step by step, so the order between callers is checked as well. Most times
 * are chosen to lie just before or after a limit.
 */
#include "engine/draw/Shape.h"
#include "media/audio/AudioRepository.h"
#include "media/audio/AudioUtility.h"
#include "media/audio/SessionItemAudioController.h"
#include "media/testing/MediaStage.h"
#include "model/content/Shared.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using State = AudioPlaybackStateChange;

class LessonAudio : public testing::Test {
protected:
    // A path with a leading slash is completed with the content server's address, a full address
    // is used as it is.
    static Model::Ref<Model::Audio> Audio(const std::string& url) { return Make(Model::Audio{.url = url}); }

    /// Notes each state as "name: state".
    AudioStateCallback Hear(const std::string& name) {
        // The first part is the callback's owner, here the controller, which lives as long as the
        // fixture. The names are picked by the state's number, so their order has to follow that
        // of the enumeration.
        return {audio, [=, this](State state) {
                    constexpr const char* names[] = {"play", "stop", "error"};
                    heard.push_back(name + ": " + names[int(state)]);
                }};
    }
    // Reading empties the list, so each check covers just what came since the last one.
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }
    /// Lets the answer of the network come, and the workers do their part.
    void Settle() { stage.Advance(0.05f); }
    AudioOutput& Output() { return audio.ActiveAudioSource(); }

    MediaStage stage;
    SessionItemAudioController& audio = stage.Get<SessionItemAudioController>();
    std::vector<std::string> heard;
};

TEST_F(LessonAudio, PlaysWhatItDownloadsAndTellsTheStory) {
    stage.Serve("https://content/a.mp3", ToneFile(1), 0.5);
    audio.PlayAudio(Audio("/a.mp3"), Hear("a"));
    // The answer is due at 0.5 seconds. Until then the caller hears nothing, not even that it
    // waits.
    stage.Advance(0.4f);
    EXPECT_THAT(Heard(), IsEmpty());
    stage.Advance(0.2f);
    EXPECT_THAT(Heard(), ElementsAre("a: play"));
    EXPECT_TRUE(audio.IsPlaying());
    stage.Advance(1.1f);
    EXPECT_THAT(Heard(), ElementsAre("a: stop"));
    EXPECT_FALSE(audio.IsPlaying());

    // No time passes before the check: a sound in memory is started within the call, and no second
    // request goes out.
    audio.PlayAudio(Audio("/a.mp3"), Hear("again"));
    EXPECT_THAT(Heard(), ElementsAre("again: play")) << "a sound in memory starts at once";
    EXPECT_EQ(stage.RequestsFor("a.mp3"), 1u);
}

TEST_F(LessonAudio, OneRequestServesAllWhoAskAndOutlivesThem) {
    stage.Serve("https://elsewhere/b.mp3", ToneFile(1), 0.5);
    // A second controller that asks first and is gone before the answer. The request mustn't
    // belong to it, or the other controller would wait in vain.
    auto early = stage.container.New<SessionItemAudioController>();
    early->PlayAudio(Audio("https://elsewhere/b.mp3"));
    audio.PlayAudio(Audio("https://elsewhere/b.mp3"));
    early = nullptr;
    stage.Advance(0.6f);
    EXPECT_TRUE(audio.IsPlaying());
    EXPECT_EQ(stage.RequestsFor("b.mp3"), 1u);
}

TEST_F(LessonAudio, AFailedAddressRestsForASecond) {
    // The network answers, but with a page in place of a sound. That has to end as an error like
    // any failed download.
    stage.Serve("c.mp3", "<html>Welcome to this hotel's network</html>");
    audio.PlayAudio(Audio("/c.mp3"), Hear("page"));
    Settle();
    EXPECT_THAT(Heard(), ElementsAre("page: error"));
    EXPECT_EQ(stage.analytics->Count("tavro_audio_loading_fail"), 1u);

    stage.Serve("c.mp3", ToneFile(1));
    // Still within the second of rest: the error comes within the call, without a request. The
    // earlier caller hears its stop first, although its sound never played.
    stage.Advance(0.5f);
    audio.PlayAudio(Audio("/c.mp3"), Hear("early"));
    EXPECT_THAT(Heard(), ElementsAre("page: stop", "early: error"));
    EXPECT_EQ(stage.RequestsFor("c.mp3"), 1u);

    // 0.05, 0.5 and 0.52 seconds make a little more than one, so the address may be asked for
    // again.
    stage.Advance(0.52f);
    audio.PlayAudio(Audio("/c.mp3"), Hear("late"));
    Settle();
    EXPECT_THAT(Heard(), ElementsAre("early: stop", "late: play"));
}

TEST_F(LessonAudio, OnlyAServerThatSendsNothingIsGivenUp) {
    // Here the bytes come slowly over 30 seconds. As long as something arrives, the download goes
    // on.
    stage.device.http.NextSlowly("long.mp3", {.status = 200, .body = ToneFile(1)}, 30);
    audio.PlayAudio(Audio("/long.mp3"), Hear("long"));
    stage.Advance(30.1f);
    EXPECT_THAT(Heard(), ElementsAre("long: play"));
    audio.StopAudio();
    // Drops the stop that StopAudio has just caused.
    Heard();

    // Here nothing comes for 60 seconds. The limit is 10: silence at 9.9, the error by 10.1.
    stage.Serve("f.mp3", ToneFile(1), 60);
    audio.PlayAudio(Audio("/f.mp3"), Hear("f"));
    stage.Advance(9.9f);
    EXPECT_THAT(Heard(), IsEmpty());
    stage.Advance(0.2f);
    EXPECT_THAT(Heard(), ElementsAre("f: error"));

    stage.Serve("f.mp3", ToneFile(1));
    // Waits out the rest that a failed address is given.
    stage.Advance(1.1f);
    audio.PlayAudio(Audio("/f.mp3"), Hear("again"));
    Settle();
    EXPECT_THAT(Heard(), ElementsAre("f: stop", "again: play"));
}

TEST_F(LessonAudio, OnASlowLineTheSoundThatIsPlayedPassesThoseForLater) {
    for (auto* name : {"1", "2", "3", "4", "5"}) {
        stage.device.http.NextSlowly(name, {.status = 200, .body = ToneFile(1)}, 4);
        audio.Preload(Audio(std::string("/") + name));
    }
    // The fifth sound was the last to be preloaded. Asking to play it moves it ahead of those that
    // are only kept for later.
    audio.PlayAudio(Audio("/5"), Hear("5"));
    stage.Advance(3.9f);
    // Two downloads run at a time, four seconds each. So 1 and 2 take the first four seconds, 5 is
    // among the next two, and 4 hasn't been asked for even after 7.9. At 8.1 the fifth is there.
    EXPECT_EQ(stage.RequestsFor(""), 2u);
    stage.Advance(4);
    EXPECT_EQ(stage.RequestsFor("/4"), 0u);
    stage.Advance(0.2f);
    EXPECT_THAT(Heard(), ElementsAre("5: play"));
}

TEST_F(LessonAudio, WhatCannotBePlayedIsAnErrorWithoutARequest) {
    // A sound without an address fails at once, before any frame.
    audio.PlayAudio(Make(Model::Audio{}), Hear("no address"));
    EXPECT_THAT(Heard(), ElementsAre("no address: error"));
    // No sound at all isn't an error. The caller is merely the current one until StopAudio, and
    // then hears its stop.
    audio.PlayAudio(nullptr, Hear("nothing"));
    audio.StopAudio();
    EXPECT_THAT(Heard(), ElementsAre("no address: stop", "nothing: stop"));
    EXPECT_THAT(stage.device.http.Requests(), IsEmpty());
}

TEST_F(LessonAudio, MissingSoundsAreReported) {
    stage.device.http.Next("d.mp3", {.status = 404, .body = "no such file"});
    audio.PlayAudio(Audio("/d.mp3"), Hear("d"));
    Settle();
    EXPECT_THAT(Heard(), ElementsAre("d: error"));
    // The event carries the full address, so it can be told which file is missing.
    EXPECT_EQ(stage.analytics->Count("tavro_missing_audio https://content/d.mp3"), 1u);
}

TEST_F(LessonAudio, ClearedSoundsAreFetchedAgain) {
    auto& repository = stage.Get<AudioRepository>();
    stage.Serve("e.mp3", ToneFile(1), 0.5);
    audio.Preload(Audio("/e.mp3"));
    stage.Advance();
    // Clearing drops what is in memory, but not the download under way. Its sound still arrives
    // and can then be played at once.
    repository.Clear(); // while it is on its way
    stage.Advance(0.6f);
    audio.PlayAudio(Audio("/e.mp3"));
    EXPECT_TRUE(audio.IsPlaying());
    // Weak, so that the test sees whether anybody else still holds the sound.
    std::weak_ptr<const Clip> clip = audio.ActiveAudioSource().GetClip();

    repository.Clear();
    stage.Serve("e.mp3", ToneFile(1));
    // The new sound has to replace the old one in the output, too, before the old one can be
    // freed.
    audio.PlayAudio(Audio("/e.mp3"));
    Settle();
    EXPECT_TRUE(audio.IsPlaying());
    stage.device.audio.played.clear(); // the recorder of the test holds them, too
    EXPECT_TRUE(clip.expired());
    EXPECT_EQ(stage.RequestsFor("e.mp3"), 2u);
}

TEST_F(LessonAudio, ANewSoundEndsTheOneBefore) {
    audio.PlayClip(DecodeClip(ToneFile(1)), Hear("a"));
    stage.Advance(0.2f);
    // The sound before ends when the new one is asked for, not when its download arrives. The
    // silence in between belongs to b, which is why b hears a stop later without ever having
    // played.
    audio.PlayAudio(Audio("/b.mp3"), Hear("b"));
    EXPECT_THAT(Heard(), ElementsAre("a: play", "a: stop"));
    audio.PlayClip(DecodeClip(ToneFile(1)), Hear("c"));
    stage.Advance(0.2f);
    EXPECT_THAT(Heard(), ElementsAre("b: stop", "c: play")) << "the answer for b comes too late";
}

TEST_F(LessonAudio, ACallbackMayStartTheNextSound) {
    auto clip = DecodeClip(ToneFile(0.5f));
    // Made beforehand, as the callback needs it when the first sound stops.
    auto next = Hear("next");
    audio.PlayClip(clip, {audio, [&](State state) {
                              // Starts a sound from within the message that the old one ended.
                              // StopAudio has to be done with its own state before it tells, or it
                              // would stop the new sound along with the old.
                              if (state == State::StopOrPause) audio.PlayClip(clip, next);
                          }});
    stage.Advance(0.1f);
    audio.StopAudio();
    EXPECT_THAT(Heard(), ElementsAre("next: play"));
    EXPECT_TRUE(audio.IsPlaying());
    stage.Advance(0.6f);
    EXPECT_THAT(Heard(), ElementsAre("next: stop"));
}

TEST_F(LessonAudio, NobodyIsToldOnceTheirScreenIsGone) {
    stage.Serve("slow.mp3", ToneFile(1), 0.5);
    auto& screen = stage.Root().AddChild("screen").Add<Shape>();
    // The screen owns this callback. Once its node is destroyed, neither the arrival of the sound
    // nor the later StopAudio may call it.
    audio.PlayAudio(Audio("/slow.mp3"), {screen, [](State) { FAIL(); }});
    screen.node.Destroy();
    stage.Advance(2);
    audio.StopAudio();
}

// A part of a three-second tone and the samples it has to cover. The numbers count the samples of
// all channels, so second 1 is 44100 in mono and 88200 in stereo.
struct Cut {
    int channels;
    SessionItemAudioController::Segment segment;
    int firstSample;
    int lastSample; ///< the part ends in the first frame beyond it
};

TEST_F(LessonAudio, PlaysParts) {
    // The tone has 3 * 44100 = 132300 samples in mono. An end beyond it is held there, a beginning
    // below 0 becomes 0, and one beyond the end becomes the last sample, 132299, so even that part
    // starts and stops properly.
    for (auto& cut : {
             Cut{1, {1, 2}, 44100, 88200},
             Cut{2, {1, 2}, 88200, 176400},
             Cut{1, {2.5f, 9}, 110250, 132300}, // beyond the end
             Cut{1, {-1, 0.5f}, 0, 22050},
             Cut{1, {7, 9}, 132299, 132300},
         }) {
        audio.PlayClip(DecodeClip(ToneFile(3, cut.channels)), cut.segment, Hear("part"));
        EXPECT_EQ(Output().Sample(), cut.firstSample);
        int last = 0, frames = 0;
        // The count of frames ends the loop should a part never stop. Stopped sounds give no
        // useful place, so it is read before each step.
        for (; audio.IsPlaying() && frames < 300; ++frames) {
            last = Output().Sample();
            stage.Advance();
        }
        // A frame is 1/60 second, 44100 / 60 = 735 samples for each channel. The last place seen
        // while playing can lie that much before the cut.
        int perFrame = 735 * cut.channels;
        EXPECT_LE(last, cut.lastSample);
        EXPECT_GE(last, cut.lastSample - perFrame);
        EXPECT_THAT(Heard(), ElementsAre("part: play", "part: stop"));
    }
}

TEST_F(LessonAudio, PauseKeepsThePlaceAndStopRewinds) {
    audio.PlayClip(DecodeClip(ToneFile(3)), Hear("a"));
    stage.Advance(1);
    audio.Pause();
    EXPECT_NEAR(Output().Seconds(), 1, 0.02);
    // Pausing already told the caller of the stop. StopAudio rewinds, but tells it no second time.
    audio.StopAudio();
    EXPECT_EQ(Output().Sample(), 0);
    EXPECT_THAT(Heard(), ElementsAre("a: play", "a: stop"));
}

TEST_F(LessonAudio, FadesOutOnce) {
    audio.PlayClip(DecodeClip(ToneFile(3)), Hear("a"));
    stage.Advance(0.1f);
    audio.FadeOutAudio();
    stage.Advance(0.2f);
    // The second call mustn't begin the fade anew. At 0.2 seconds the sound is still heard, and at
    // 0.32 it has to be over, which a restarted fade wouldn't allow.
    audio.FadeOutAudio();
    EXPECT_LT(Output().Volume(), 0.5f);
    EXPECT_TRUE(audio.IsPlaying());
    stage.Advance(0.12f);
    EXPECT_THAT(Heard(), ElementsAre("a: play", "a: stop"));
    EXPECT_EQ(Output().Sample(), 0);

    audio.PlayClip(DecodeClip(ToneFile(3)));
    audio.FadeOutAudio();
    stage.Advance(0.1f);
    // A new sound in the middle of a fade ends the fade: it starts at full volume, and the rest of
    // the fade mustn't silence it later.
    audio.PlayClip(DecodeClip(ToneFile(3)), Hear("b"));
    stage.Advance(0.5f);
    EXPECT_EQ(Output().Volume(), 1);
    EXPECT_THAT(Heard(), ElementsAre("b: play"));
}

TEST_F(LessonAudio, NothingBeginsDuringAFade) {
    stage.Serve("late.mp3", ToneFile(1), 0.1);
    audio.PlayAudio(Audio("/late.mp3"), Hear("late"));
    // The fade starts while the sound is still on its way. The answer comes at 0.1 seconds, within
    // the fade, and has to be dropped. The caller hears a stop and no play.
    audio.FadeOutAudio();
    stage.Advance(0.6f);
    EXPECT_THAT(Heard(), ElementsAre("late: stop"));
    EXPECT_FALSE(audio.IsPlaying());
}

TEST_F(LessonAudio, HandlesHaveAFlagOfTheirOwn) {
    auto handle = audio.Preload(Audio("/missing.mp3"));
    std::vector<bool> flags;
    // Hears changes only, so the value before Play isn't in the list. The flag is true while the
    // download is awaited, and falls back when it fails.
    handle->IsAudioPlaying().Changes(audio.life, [&](bool playing) { flags.push_back(playing); });
    handle->Play(Hear("missing"));
    Settle();
    EXPECT_THAT(flags, ElementsAre(true, false));
    EXPECT_THAT(Heard(), ElementsAre("missing: error"));

    // A handle on a clip has the same flag. It follows the sound to its natural end, without a
    // call to stop.
    auto clip = audio.HandleFromClip(DecodeClip(ToneFile(0.2f)));
    clip->Play();
    EXPECT_TRUE(clip->IsAudioPlaying().Get());
    stage.Advance(0.3f);
    EXPECT_FALSE(clip->IsAudioPlaying().Get());

    // Neither has anything to fetch. The one request counted is that of the missing sound above.
    audio.Preload(nullptr);
    audio.Preload(Make(Model::Audio{}));
    EXPECT_EQ(stage.device.http.Requests().size(), 1u);
}

TEST_F(LessonAudio, AQuietAppRestsWhileASoundPlays) {
    audio.PlayClip(DecodeClip(ToneFile(3)));
    stage.Advance(0.1f);
    EXPECT_FALSE(stage.stage.NeedsFrame());
    // The app may sleep until the sound ends, when the callbacks are due: 3 seconds less the 0.1
    // that have passed.
    EXPECT_NEAR(stage.stage.SecondsToSleep(), 2.9, 0.05);
}

TEST_F(LessonAudio, SoundTextsAlwaysGiveAClip) {
    auto& utility = stage.Get<AudioUtility>();
    // Notes both ways an answer can come. After an error the clip callback is called as well, with
    // a silent clip, so a caller who waits for a clip gets one in either case.
    auto ask = [&](const std::string& name, const std::string& text) {
        utility.GetAudioClipFromString(
            audio.life, text,
            [=, this](const ClipRef& clip) {
                heard.push_back(name + ": " + (clip->name == "EmptyClip" ? "silence" : "sound"));
            },
            [=, this](const std::exception_ptr&) { heard.push_back(name + ": error"); });
    };
    // Two frames of silence as a WAV file.
    ask("sound", "UklGRigAAABXQVZFZm10IBAAAAABAAEARKwAAIhYAQACABAAZGF0YQQAAAAAAAAA");
    ask("not base64", "¡Hola!");
    ask("cut off", "UklGR");
    ask("no sound", "SGVsbG8=");
    stage.Advance(0.2f);
    // The answers keep the order of the questions, and each error comes right before its silence.
    EXPECT_THAT(Heard(),
                ElementsAre("sound: sound", "not base64: error", "not base64: silence", "cut off: error",
                            "cut off: silence", "no sound: error", "no sound: silence"));
    // The text is the one that gave a sound above. With no room on the disk it ends in an error
    // and silence, so making a clip depends on writing a file.
    stage.device.files.full = true;
    ask("disk full", "UklGRigAAABXQVZFZm10IBAAAAABAAEARKwAAIhYAQACABAAZGF0YQQAAAAAAAAA");
    stage.Advance(0.1f);
    EXPECT_THAT(Heard(), ElementsAre("disk full: error", "disk full: silence"));
}

} // namespace
} // namespace Tavro::UI

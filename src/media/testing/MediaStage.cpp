/*
 * Sets up real media code over scripted devices for samples and tests. The stage binds the
 * services, then takes the analytics and the session from the container, so a test reads and
 * changes the same objects that the media code uses. The free functions make sound and picture
 * bytes that can be handed to Serve as answers.
 */
#include "media/testing/MediaStage.h"

#include "client/ProxyResolver.h"
#include "client/request/ObservableRequestFactory.h"
#include "core/analytics/AnalyticsRow.h"
#include "core/services/ServiceRecorder.h"
#include "core/services/TavroCrashlytics.h"
#include "engine/draw/Image.h"
#include "engine/testing/PngFile.h"
#include "media/BindMedia.h"
#include "media/recording/WavBytes.h"
#include "media/testing/AskForMicrophone.h"
#include "model/service/ClientConfig.h"
#include "model/service/SignIn.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Tavro::UI {

size_t HeardAnalytics::Count(std::string_view event) const {
    // Compares only the beginning, so "open" also counts a line such as "open_menu 3".
    return size_t(std::ranges::count_if(events, [&](auto& line) { return line.starts_with(event); }));
}

void HeardAnalytics::Report(const Call& call) {
    // An absent event name gives an empty start. Each value follows after a space, so an event
    // "open" with 3 and "x" becomes "open 3 x".
    std::string line = call.row.event ? call.row.event : "";
    for (auto& value : call.values)
        line += std::visit(
            []<class T>(const T& value) {
                if constexpr (std::is_same_v<T, std::string>)
                    return " " + value;
                else
                    return " " + std::to_string(value);
            },
            value);
    events.push_back(line);
}

void BindMediaForSamples(Container& container) {
    container.Bind<TavroAnalytics, HeardAnalytics>().One<HeardAnalytics>();
    // One object stands behind all of these types, so a configuration set on HeardSession is what
    // HeldConfiguration returns.
    container.Bind<HeldConfiguration, TokenRenewal, SignedInLearner, HeardSession>().One<HeardSession>();
    container.Bind<OutsideServices>().One<ServiceRecorder>();
    container.Bind<TavroCrashlytics>().One();
    container.Bind<ProxyResolver>().One();
    container.Bind<ObservableRequestFactory>().One();
    BindMedia(container);
    container.Bind<MicrophoneAccessScreen>().One<AskForMicrophone>();
}

MediaStage::MediaStage(PlatformKind platform) {
    // Set before anything is bound or made, so that objects which look at the platform when they
    // are built see the right one.
    device.platform.kind = platform;
    BindMediaForSamples(container);
    analytics = container.Get<HeardAnalytics>();
    session = container.Get<HeardSession>();
    // Gives the session a configuration from the start; its content address is the one that served
    // files should begin with.
    session->configuration = Make(Model::ConfigResponse{.cdnBaseUrl = "https://content", .country = "CO"});
}

void MediaStage::Serve(const std::string& address, std::string bytes, double delay) {
    device.http.Next(address, {.status = 200, .body = std::move(bytes)}, delay);
}

size_t MediaStage::RequestsFor(std::string_view part) const {
    // `part` may stand anywhere in the address, and a repeated request counts again.
    return size_t(std::ranges::count_if(device.http.Requests(), [&](auto& request) {
        return request.address.find(part) != request.address.npos;
    }));
}

std::string ToneFile(float seconds, int channels, float pitch) {
    constexpr int rate = 44100;
    // Counts frames first and then multiplies by the channels, so that the last frame is complete:
    // half a second in stereo is 22050 frames and 44100 samples.
    std::vector<float> samples(size_t(std::lround(seconds * rate)) * size_t(channels));
    // Dividing the index by the channels gives each channel of a frame the same value: in stereo,
    // samples 4 and 5 both belong to frame 2.
    for (size_t i = 0; i < samples.size(); ++i)
        samples[i] =
            0.5f * std::sin(2 * std::numbers::pi_v<float> * pitch * float(i / size_t(channels)) / rate);
    auto bytes = WavBytes(samples, channels, rate);
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

std::string PictureFile(int width, int height) {
    Bitmap colours(width, height, Bitmap::Colours);
    for (int y = 0; y < height; ++y)
        std::fill_n(colours.Row(y), width, 0xFF1A73E8);
    return PngFile(colours);
}

std::string PictureFile(const Assets& assets, const std::string& drawing) {
    // Shared by all calls and keyed by name alone, so a drawing made from one Assets is also
    // returned for another.
    static std::map<std::string, std::string> files; // making one takes longer than most answers
    std::string name = "art/" + drawing + ".svg";
    if (!files.contains(name) && assets.Read(name)) {
        auto image = Engine::Image::Load(assets.Path(name));
        Vec2 size = image->Size() * 3;
        files[name] = PngFile(*image->Scaled(int(size.x), int(size.y)));
    }
    // For an unknown drawing this adds an empty entry, which later calls find without looking for
    // the file again.
    return files[name];
}

} // namespace Tavro::UI

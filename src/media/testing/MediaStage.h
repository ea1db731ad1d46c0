#pragma once

#include "client/request/HeldConfiguration.h"
#include "client/request/TokenRenewal.h"
#include "core/analytics/ActiveExercise.h"
#include "core/analytics/TavroAnalytics.h"
#include "core/services/Learner.h"
#include "engine/audio/Clip.h"
#include "ui/testing/ToolkitStage.h"

namespace Tavro::UI {

/// Keeps each event as a line: its name and its values.
class HeardAnalytics : public TavroAnalytics {
public:
    std::vector<std::string> events;

    void SetUserId(const std::string&) override {}
    size_t Count(std::string_view event) const;

private:
    struct Lesson : ActiveExercise {
        ActiveExerciseIds Ids() const override { return {1, 2, 3, 4}; }
        int ItemId() const override { return 4; }
        std::string_view ModeName() const override { return "Listening"; }
    };
    void Report(const Call& call) override;
    void ReportRequestError(const Call& call, const std::exception_ptr&) override { Report(call); }
    void ReportPopup(const Call& popup, const Call&, const std::exception_ptr&) override { Report(popup); }
    const ActiveExercise& Exercise() const override { return lesson; }
    Lesson lesson;
};

/// What the session would say.
struct HeardSession : HeldConfiguration, TokenRenewal, SignedInLearner {
    Model::Ref<Model::ConfigResponse> configuration;
    Property<std::optional<Learner>> learner;

    Model::Ref<Model::ConfigResponse> Current() const override { return configuration; }
    Stream<Done> Renew() override { return Stream<Done>::Of({}); }
    const Property<std::optional<Learner>>& CurrentLearner() const override { return learner; }
};

/// Real media for samples and tests, after `BindForSamples`.
void BindMediaForSamples(Container& container);

/// The toolkit's stage with real media over a scripted network. The content lies at "https://content".
class MediaStage : public ToolkitStage {
public:
    explicit MediaStage(PlatformKind platform = PlatformKind::Desktop);

    template<class T>
    T& Get() {
        return *container.Get<T>();
    }
    // The container holds them, too: parts of the app use them until their own end.
    std::shared_ptr<HeardAnalytics> analytics;
    std::shared_ptr<HeardSession> session;

    /// Lets the network answer the next request for this address with these bytes.
    void Serve(const std::string& address, std::string bytes, double delay = 0);
    size_t RequestsFor(std::string_view part) const;
};

/// A sound file of a tone.
std::string ToneFile(float seconds, int channels = 1, float pitch = 440);
/// A PNG file of one colour.
std::string PictureFile(int width, int height);
/// A drawing of the app as the backend has it: a PNG file with three pixels to a unit. Empty for an unknown
/// name.
std::string PictureFile(const Assets& assets, const std::string& drawing);

} // namespace Tavro::UI

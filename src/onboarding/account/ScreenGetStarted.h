#pragma once

#include "core/device/ExternalUrls.h"
#include "core/log/Logger.h"
#include "ui/screens/Screen.h"

namespace Tavro::UI {

class Art;

/// The first thing a new learner sees.
class ScreenGetStarted : public Screen {
public:
    struct Data {
        std::function<void()> onClickGetStarted;
        std::function<void()> onClickLogin;
    };
    ScreenGetStarted() { screenGroup = ScreenGroup::Start; }
    void SetData(Data next) { data = std::move(next); }

    /// Draws the large picture before the page is there.
    static void PrepareHero(Engine::Stage& stage, Art& art);

private:
    static constexpr Logger log = LogFactory::Create<ScreenGetStarted>();

    void Look(Build b) override;
    void OnResized() override;
    void OnClickSignup();
    void OnClickLogin();
    void OnClickTerms();
    void OnClickPrivacyPolicy();

    Inject<ExternalUrls> externalUrls;
    Inject<LocalizationContext> localizationContext;
    Handle<Engine::Picture> hero;
    Data data;
};

} // namespace Tavro::UI

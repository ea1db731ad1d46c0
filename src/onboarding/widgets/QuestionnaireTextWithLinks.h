#pragma once

#include "core/device/ExternalUrls.h"
#include "core/log/Logger.h"
#include "engine/input/Pointer.h"
#include "ui/View.h"

#include <vector>

namespace Tavro::UI {

/// A paragraph in which some phrases can be tapped.
class QuestionnaireTextWithLinks : public View, public ClickHandler {
public:
    struct Link {
        std::string phrase;
        std::function<void()> onClicked;
    };
    struct Data {
        std::string text; ///< markup
        std::vector<Link> links;
    };
    void SetData(Data next);

private:
    static constexpr Logger log = LogFactory::Create<QuestionnaireTextWithLinks>();
    void Look(Build b) override;
    void OnPointerClick(Pointer& pointer) override;

    Handle<Label> label;
    std::vector<Link> links;
};

/// The line below a new password.
class QuestionnaireTermsAndPrivacyPolicy : public View {
private:
    void Look(Build b) override;
    Inject<ExternalUrls> externalUrls;
};

} // namespace Tavro::UI

#pragma once

#include "core/text/TagReplacer.h"
#include "model/content/Shared.h"
#include "ui/overlays/Popover.h"

namespace Tavro::UI {

/// A piece of grammar that an exercise is about.
class PopoverGrammarTip : public Popover {
public:
    struct Data {
        Model::Ref<Model::Tip> tip; ///< without one, nothing changes
        std::function<void()> onOk;
        std::function<void()> onClose;
        std::function<void()> onFadedIn;
        std::function<void()> onFadedOut;
    };
    void SetData(Data next);

    void ShowTitle(bool shown);
    void ShowContent(bool shown);
    /// Leaves to the left together with its exercise, and is gone then.
    void SlideOut();

private:
    void LookOfSheet(Build sheet) override;

    Handle<Node> topImageIllustration;
    Handle<Label> title;
    Handle<Label> description;
    Inject<TagReplacer> tagReplacer;
    TweenSlot slideOut;
};

/// Capitals, except for what the author marked as case-sensitive.
std::string TipTitleMarkup(std::string title);

} // namespace Tavro::UI

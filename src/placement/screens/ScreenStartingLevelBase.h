#pragma once

#include "core/localisation/LocalizationContext.h"
#include "core/log/Logger.h"
#include "media/pictures/ImageUrlResolver.h"
#include "placement/state/FlowItem.h"
#include "placement/state/StartingLevelTestState.h"
#include "ui/pages/PageColumn.h"
#include "ui/screens/Screen.h"
#include "ui/screens/ScreenRun.h"

namespace Tavro {
class LoginState;
}

namespace Tavro::UI {

class AudioEffectController;
class ButtonText;
class IconBadgeCompleteTick;
class ImageContainerFetched;
class SoftScroll;

/// A page of a flow: a picture perhaps, its texts, and what leads on at its foot. It never decides where: it
/// reports what the learner chose.
class ScreenStartingLevelBase : public Screen {
public:
    struct Data {
        FlowItem question;
        std::function<void(int nextId, int optionId)> nextQuestion;
        std::function<void(int answer)> handleAnswer; ///< of level questions
        std::function<std::string(const std::string&)> replaceTags;
        bool sltV4 = false;
        StartingLevelTestState* sltState = nullptr; ///< null outside of the test
    };

    ScreenStartingLevelBase();
    ~ScreenStartingLevelBase() override;

    virtual void SetData(Data next);
    /// Shows the next item on the same page. False when it needs one of its own.
    virtual bool UpdateData(const Data&) { return false; }
    const Data& GetData() const { return data; }

    void OnAnimatingIn() override;
    void OnAnimatedIn() override;
    void OnAnimatingOut() override;

protected:
    enum class Header { None, Picture, Icon };
    void Look(Build b) override;
    virtual Header HeaderKind() const { return Header::None; }
    /// What stands below the title.
    virtual void BuildDescription(const PageColumn& column);
    /// What leads on.
    virtual void BuildFoot(Build foot) = 0;
    virtual bool ShowsTick() const;

    ButtonText& AddMainButton(Build foot, const std::string& text, std::function<void()> onClick);
    /// Leads on with this option.
    void Choose(const FlowItemOption& option);
    std::string ReplaceTags(const std::string& text) const;

    Inject<LocalizationContext> localizationContext;
    Inject<ImageUrlResolver> imageUrlResolver;
    Inject<AudioEffectController> audioEffectController;
    Inject<LoginState> loginState;

    Handle<SoftScroll> scroll;
    Handle<Node> foot;
    Handle<ImageContainerFetched> imageFetched;
    Handle<IconBadgeCompleteTick> tick;
    Data data;
    ScreenRun run; ///< from `SetData` until the page leaves
};

} // namespace Tavro::UI

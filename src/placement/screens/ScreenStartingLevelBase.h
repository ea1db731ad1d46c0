#pragma once

#include "core/localisation/LocalizationContext.h"
#include "core/text/TagReplacer.h"
#include "media/pictures/ImageUrlResolver.h"
#include "placement/screens/FlowDescription.h"
#include "placement/state/FlowItem.h"
#include "placement/state/StartingLevelTestState.h"
#include "ui/controls/ButtonType.h"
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

/// A page of a flow: a picture perhaps, its texts, and what leads on at its foot. It never decides where: it
/// reports what the learner chose.
///
/// Texts scroll above the foot.
class ScreenStartingLevelBase : public Screen {
public:
    struct Data {
        FlowItem question;
        std::function<void(int nextId, int optionId)> nextQuestion;
        std::function<void(int answer)> handleAnswer; ///< of level questions
        std::function<std::string(const std::string&)> replaceTags;
        bool sltV4 = false;
        bool showsBack = false; ///< in the bar over the page's upper edge
        bool showsProgress = false;
        StartingLevelTestState* sltState = nullptr; ///< null outside of the test
    };

    virtual void SetData(Data next);
    /// Shows the next item on the same page. False when it needs one of its own.
    virtual bool UpdateData(const Data&) { return false; }
    const Data& GetData() const { return data; }

    void OnAnimatingIn() override;
    void OnAnimatedIn() override;
    void OnAnimatingOut() override;

protected:
    void Look(Build b) override;
    /// Whether the item's picture fills the upper part of the page.
    virtual bool HasPicture() const { return false; }

    // ---- What `SetData` builds anew for each item, from top to bottom
    /// The title, and below it the description.
    virtual void BuildTexts(const PageColumn& column);
    /// With lists and pictures in the places of their markers.
    virtual void BuildDescription(const PageColumn& column);
    virtual void BuildParagraph(const PageColumn& column, const std::string& text);
    virtual float AboveTexts() const;
    /// Pages leave room for it exactly when it shows.
    bool HasTopBar() const { return !data.sltState || data.sltState->progressbarShowing; }
    /// What all stands on.
    virtual BoxStyle Page() const { return Plate::page; }
    /// What leads on. Nothing is fine.
    virtual void BuildFoot(Build foot) = 0;
    /// Whether the foot follows the texts at once, rather than standing at the page's end.
    virtual bool FootFollowsTexts() const { return false; }

    ButtonText& AddButton(Build foot, const FlowItemOption& option, ButtonType type,
                          std::function<void()> onClick);
    /// Leads on with this option, once for each item. The page may show another one afterwards.
    void Choose(const FlowItemOption& option) { LeadOn(option.followUpQuestion, option.id); }
    void LeadOn(int nextId, int optionId);
    std::string ReplaceTags(const std::string& text) const;
    /// What was just finished gets a green tick.
    bool ShowsTick() const;
    void AddTick(Build place);
    std::string PictureUrl() const; ///< empty without one
    /// A small picture among the texts.
    static Build BuildDrawing(const PageColumn& column, const std::string& url);
    /// The item's above the title, if there is one.
    void BuildIcon(const PageColumn& column);
    /// For another item on the same page.
    void FadeInContent();
    bool HasStyle(StyleAttributeType type) const { return data.question.HasStyleAttributeOfType(type); }

    Inject<LocalizationContext> localizationContext;
    Inject<ImageUrlResolver> imageUrlResolver;
    Inject<AudioEffectController> audioEffectController;
    Inject<LoginState> loginState;

    Data data;
    ScreenRun run; ///< from `SetData` until the page leaves

private:
    void LookOfPicture(Build page);
    void BuildPiece(const PageColumn& column, const DescriptionPiece& piece);
    void BuildList(const PageColumn& column, const std::vector<std::string>& points);
    void BuildSounds(const PageColumn& column, const std::vector<std::string>& sounds);
    void BuildBody();
    void MakeRoom(Node& below, const Node& window, Node& column, Node& foot);

    TagReplacer tagReplacer;
    Handle<ImageContainerFetched> imageFetched;
    Handle<Node> veil;                  ///< on the picture, below the whole top bar
    Handle<Node> backPlate;             ///< or below its button alone
    Handle<IconBadgeCompleteTick> tick; ///< drawn when the page has arrived
    Handle<Engine::Group> content;
    TweenSlot fadeIn;
};

} // namespace Tavro::UI

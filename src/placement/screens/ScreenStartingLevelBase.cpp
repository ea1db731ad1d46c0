#include "placement/screens/ScreenStartingLevelBase.h"

#include "engine/draw/Shape.h"
#include "placement/flow/FlowTags.h"
#include "session/state/LoginState.h"
#include "ui/AudioEffectController.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonText.h"
#include "ui/controls/IconBadges.h"
#include "ui/widgets/ImageContainerFetched.h"
#include "ui/widgets/SoftScroll.h"

namespace Tavro::UI {
namespace {

constexpr float barHeight = 100;
constexpr float pictureHeight = 332.5f;
constexpr float iconSize = 140;
constexpr float belowTitle = 28;
constexpr float aboveFoot = 20;
constexpr float tickDelay = 0.2f;
constexpr float tickSound = 1;

} // namespace

ScreenStartingLevelBase::ScreenStartingLevelBase() = default;
ScreenStartingLevelBase::~ScreenStartingLevelBase() = default;

void ScreenStartingLevelBase::Look(Build b) {
    float top = barHeight;
    if (HeaderKind() == Header::Picture) {
        imageFetched = b.At(0, 0, 375, pictureHeight, Hold::Top).Add<ImageContainerFetched>();
        tick = b.At(32, pictureHeight - 44, 88, 88, Hold::Top).Add<IconBadgeCompleteTick>();
        top = pictureHeight;
    } else if (HeaderKind() == Header::Icon) {
        imageFetched = b.At(117.5f, barHeight, iconSize, iconSize, Hold::Top).Add<ImageContainerFetched>();
        top += iconSize;
    }
    scroll = b.At(0, top, 375, 752 - top, Hold::TopBottom)
                 .Add<SoftScroll>(SoftScroll::Style{
                     .column = {.padding = {Space::textMargin, 40, Space::textMargin, aboveFoot}}});
    foot = b.At(Space::textMargin, 300, Space::textWidth, 452, Hold::Bottom)
               .Column({.width = Space::textWidth,
                        .height = 452,
                        .gap = Space::options,
                        .align = Align::LowerCentre});
}

void ScreenStartingLevelBase::SetData(Data next) {
    data = std::move(next);
    run.Begin();
    scroll->Column().Target().DestroyChildren();
    foot->DestroyChildren();
    if (imageFetched)
        if (auto& image = data.question.image; image && image->url)
            imageFetched->LoadFromUrl(imageUrlResolver->UrlForStartingLevelTestImageId(*image->url));
    PageColumn column(scroll->Column());
    if (!data.question.title.empty()) column.Text("Title", ReplaceTags(data.question.title), Type::title);
    column.Gap(belowTitle);
    if (!data.question.description.empty()) BuildDescription(column);
    BuildFoot(Build(*foot));
    if (tick) tick->node.SetActive(ShowsTick());
    node.RebuildLayout();
}

void ScreenStartingLevelBase::BuildDescription(const PageColumn& column) {
    column.Text("Description", ReplaceTags(data.question.description), Type::body.In(Colours::slate));
}

ButtonText& ScreenStartingLevelBase::AddMainButton(Build at, const std::string& text,
                                                   std::function<void()> onClick) {
    auto& button = at.Add<ButtonText>();
    button.SetData({.text = text, .onPointerClicked = std::move(onClick)});
    return button;
}

void ScreenStartingLevelBase::Choose(const FlowItemOption& option) {
    auto lead = data.nextQuestion; // the next item may be shown here
    if (lead) lead(option.followUpQuestion, option.id);
}

std::string ScreenStartingLevelBase::ReplaceTags(const std::string& text) const {
    return data.replaceTags ? data.replaceTags(text) : text;
}

bool ScreenStartingLevelBase::ShowsTick() const {
    if (data.sltV4) return data.question.HasStyleAttributeOfType(StyleAttributeType::ShowCompletionTick);
    return data.question.type == Model::InfoFlowItemType::LevelQuestion;
}

void ScreenStartingLevelBase::OnAnimatingIn() {
    Screen::OnAnimatingIn();
    tavroAnalytics->TrackStartingLevelView(data.question.id, TestVersion(*loginState).value_or(""));
}

void ScreenStartingLevelBase::OnAnimatedIn() {
    Screen::OnAnimatedIn();
    if (!tick || !ShowsTick()) return;
    tick->DOAnimation(tickDelay);
    run.After(tickSound, [this] { audioEffectController->PlayCourseComplete(); });
}

void ScreenStartingLevelBase::OnAnimatingOut() {
    Screen::OnAnimatingOut();
    run.End();
}

} // namespace Tavro::UI

#include "onboarding/widgets/PreparingProgramGroup.h"

#include "engine/draw/Picture.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "engine/text/Markup.h"
#include "ui/widgets/AnimatedTextDots.h"

#include <algorithm>
#include <cmath>

namespace Tavro::UI {
namespace {

constexpr float afterLast = 1;
constexpr Vec2 itemSize{311, 40};

/// Such as "#007AFF".
std::optional<Colour> ParseColour(const Model::Text& text) {
    const std::string& hex = text.OrEmpty();
    bool isHex =
        hex.size() == 7 && hex[0] == '#' && hex.find_first_not_of("0123456789abcdefABCDEF", 1) == hex.npos;
    if (!isHex) return {};
    return Colour::Hex(std::stoul(hex.substr(1), nullptr, 16));
}

} // namespace

std::optional<size_t> TitleAt(float progress, size_t titles) {
    auto index = size_t(std::max(progress, 0.f) * float(titles));
    return index < titles ? std::optional(index) : std::nullopt;
}

// ---- PreparingProgramItem

void PreparingProgramItem::Look(Build b) {
    node.rect.SetSize(itemSize);
    node.Add<LayoutElement>().SetPreferred(itemSize);
    label = b.At(0, 0, 231, 24).Text(Type::bodyBold);
    percentageText = b.At(231, 0, 80, 24).Text(Type::bodyBold.In(Colours::blue).Right());
    LookOfFills(b.At(0, 32, 311, 8).Box(), Colours::track, 0);
}

void PreparingProgramItem::SetData(Data next) {
    data = std::move(next);
    currentTitle.reset();
    label->SetPlainText(data.content->label.OrEmpty());
    if (auto colour = ParseColour(data.content->barColor)) SetColor(*colour);
    SetProgress(0);
}

Tween PreparingProgramItem::AnimateToFull() {
    float seconds = animationSpeedupCheck->UseOrSpeedup(float(data.content->duration.WholePart()) / 1000);
    return To<float>(
               *this, [this] { return Progress(); }, [this](float now) { SetProgressAndUpdateTitle(now); }, 1,
               seconds)
        .Ease(Easing::Linear);
}

void PreparingProgramItem::SetProgressAndUpdateTitle(float progress) {
    auto title = TitleAt(progress, data.content->titles.size());
    if (title && title != currentTitle) {
        currentTitle = title;
        data.onTitleChanged(data.content->titles[*title].OrEmpty());
    }
    SetProgress(progress);
}

void PreparingProgramItem::SetProgress(float progress) {
    ProgressBase::SetProgress(progress);
    percentageText->SetText(std::to_string(std::lround(progress * 100)) + "%");
    // Not begun yet
    Colour quiet = Colours::slate;
    label->SetTint(progress > 0 ? Colours::ink : quiet);
    percentageText->SetTint(progress > 0 ? Colours::blue : quiet);
}

// ---- PreparingProgramGroup

void PreparingProgramGroup::Look(Build b) {
    node.Add<VerticalGroup>(); // as high as its parts
    Build column = b.Column({.width = Space::textWidth, .align = Align::UpperCentre});
    column.Sized(260, 232).Art("tiles");
    column.Sized(1, 20).Box();
    titleText = column.Text(Type::h2.Centred());
    titleText->SetText("...");
    dots = titleText->node.Add<AnimatedTextDots>();
    column.Sized(1, 32).Box();
    contentParent = column.Column({.width = Space::textWidth, .gap = 24});
}

void PreparingProgramGroup::SetData(const Data& data) {
    contentParent->DestroyChildren();
    Sequence loading;
    Handle<PreparingProgramItem> first;
    for (auto& content : data.items) {
        auto& item = Build(*contentParent).Add<PreparingProgramItem>();
        item.SetData({.content = content, .onTitleChanged = [this](const std::string& title) {
                          dots->StopAndResetAnimation();
                          titleText->SetText(EscapeMarkup(title) + "\u00A0...");
                          dots->PlayAnimation();
                      }});
        loading.Append(item.AnimateToFull());
        if (!first) first = item;
    }
    if (first) first->SetProgressAndUpdateTitle(0);
    loading.Interval(afterLast);
    loading.OnComplete(data.onFinished);
    loadingSequence = Play(loading);
}

} // namespace Tavro::UI

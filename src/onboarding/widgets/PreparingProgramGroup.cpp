/*
 * Fills progress bars one after the other under a shared title. The group's SetData makes an item
 * for each entry and appends its tween to one sequence, so a bar starts when the one before is
 * full. On the way an item works out which of its titles is due and hands it to the group through
 * onTitleChanged, and the group shows it with animated dots. After the last bar and a pause,
 * onFinished is called.
 */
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

// Goes at the end of the sequence, so the last full bar can still be seen before onFinished.
constexpr float afterLast = 1;

/// The dots don't go to a line of their own.
std::string WithDots(const std::string& title) {
    return title + "\u00A0...";
}

} // namespace

std::optional<size_t> TitleAt(float progress, size_t titles) {
    // Rounds down: with 3 titles, 0.5 gives 1.5 and so title 1, while 1 gives 3, past the end, and
    // so nothing. Progress below 0 is raised first, since casting -1 or less to size_t is
    // undefined. Without titles the answer is nothing too.
    auto index = size_t(std::max(progress, 0.f) * float(titles));
    return index < titles ? std::optional(index) : std::nullopt;
}

// ---- PreparingProgramItem

void PreparingProgramItem::Look(Build b) {
    node.Add<VerticalGroup>(); // as high as its parts
    Build column = b.Column({.width = Space::textWidth, .gap = 8});
    Build texts = column.Row({.gap = 16, .align = Align::UpperLeft});
    label = texts.Text(Type::bodyBold);
    label->node.Add<LayoutElement>().SetFlexible({1, -1});
    percentageText = texts.Sized(48, Type::bodyBold.line).Text(Type::bodyBold.Right());
    LookOfFills(column.Sized(Space::textWidth, 8).Box(), Colours::track, 0);
}

void PreparingProgramItem::SetData(Data next) {
    data = std::move(next);
    // An item that gets new data must announce title 0 again.
    currentTitle.reset();
    label->SetText(data.content->label.OrEmpty());
    if (auto colour = ParseColour(data.content->barColor.OrEmpty())) SetColor(*colour);
    textColour = ParseColour(data.content->textColor.OrEmpty());
    // Comes last because it reads textColour. It announces no title, so items further down don't
    // replace the first one's.
    SetProgress(0);
}

Tween PreparingProgramItem::AnimateToFull() {
    // The duration is in milliseconds: 2500 gives 2.5 seconds before any speedup.
    float seconds = animationSpeedupCheck->UseOrSpeedup(float(data.content->duration.WholePart()) / 1000);
    return To<float>(
               *this, [this] { return Progress(); },
               [this](float progress) { SetProgressAndUpdateTitle(progress); }, 1, seconds)
        .Ease(Easing::Linear);
}

void PreparingProgramItem::SetProgressAndUpdateTitle(float progress) {
    auto title = TitleAt(progress, data.content->titles.size());
    // Runs at each step of the tween but calls back just when the title changes. A full bar has
    // none, so its last title stays.
    if (title && title != currentTitle) {
        currentTitle = title;
        data.onTitleChanged(data.content->titles[*title].OrEmpty());
    }
    SetProgress(progress);
}

void PreparingProgramItem::SetProgress(float progress) {
    ProgressBase::SetProgress(progress);
    percentageText->SetText(std::to_string(std::lround(progress * 100)) + "%");
    bool hasBegun = progress > 0;
    label->SetTint(textColour.value_or(hasBegun ? Colours::ink : Colours::slate));
    percentageText->SetTint(textColour.value_or(hasBegun ? Colours::blue : Colours::slate));
}

// ---- PreparingProgramGroup

void PreparingProgramGroup::Look(Build b) {
    node.Add<VerticalGroup>(); // as high as its parts
    Build column = b.Column({.width = Space::textWidth, .align = Align::UpperCentre});
    column.Sized(260, 232).Art("tiles");
    column.Sized(1, 20).Box();
    titleText = column.Text(Type::h2.Centred(), "...");
    dots = titleText->node.Add<AnimatedTextDots>(AnimatedTextDots::InTurns(Type::h2));
    column.Sized(1, 32).Box();
    contentParent = column.Column({.width = Space::textWidth, .gap = 24});
    contentParent->Get<LayoutElement>()->SetFlexible({0, -1});
}

void PreparingProgramGroup::SetData(const Data& data) {
    contentParent->DestroyChildren();
    Sequence loading;
    float titleHeight = 0;
    for (auto& content : data.items) {
        auto& item = Build(*contentParent).Add<PreparingProgramItem>();
        item.SetData(
            {.content = content, .onTitleChanged = [this](const std::string& title) { ShowTitle(title); }});
        loading.Append(item.AnimateToFull());
        // Measured with the dots, as ShowTitle adds them too.
        for (auto& title : content->titles)
            titleHeight = std::max(titleHeight,
                                   titleText->PreferredSizeOf(WithDots(title.OrEmpty()), Space::textWidth).y);
    }
    // The bars stand still when a title needs a line more than another.
    titleText->node.Get<LayoutElement>()->SetMinHeight(titleHeight);
    // Shows the first title before the sequence runs. The item remembers it, so its tween won't
    // announce it twice. Without items there is no child 0 to ask.
    if (contentParent->ChildCount() > 0)
        contentParent->Child(0).Get<PreparingProgramItem>()->SetProgressAndUpdateTitle(0);
    loading.Interval(afterLast);
    loading.OnComplete(data.onFinished);
    loadingSequence = Play(loading);
}

void PreparingProgramGroup::ShowTitle(const std::string& title) {
    titleText->SetText(WithDots(title));
    dots->PlayAnimation();
}

} // namespace Tavro::UI

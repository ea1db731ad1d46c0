#include "onboarding/widgets/ProgramPromise.h"

#include "core/text/TextUtilities.h"
#include "core/util/Enumeration.h"
#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Tavro::UI {

using Model::UserLevel;

namespace {

constexpr Vec2 size{335, 250};
constexpr Vec2 start{-149, -62};
constexpr Vec2 way{289, 119.5f};
constexpr float lineWidth = 4;
constexpr float glow = 80;
constexpr float reach = 60; // the glow goes on to the panel's edges

} // namespace

std::vector<PromiseStep> StepsOfPromise(UserLevel initialLevel) {
    std::vector<PromiseStep> steps;
    for (auto& value : TableOf(UserLevel())) {
        auto level = UserLevel(value.number);
        if (level >= std::min(initialLevel, UserLevel::Upperintermediate) && level != UserLevel::Elementary)
            steps.push_back({level, {}});
    }
    for (size_t i = 0; i < steps.size(); ++i)
        steps[i].place = start + way * (float(i) / float(steps.size() - 1));
    return steps;
}

void ProgramPromise::Look(Build b) {
    node.rect.SetSize(size);
    node.Add<LayoutElement>().SetPreferred(size);
    Build panel = b.Plate(Plate::textPanel);
    panel.Target().Add<Mask>(Corners::All(Radius::largeCard));

    // Line and glow lie on their side, with the start of the line as their corner.
    float length = std::hypot(way.x, way.y);
    Build slope = panel.At(172 + start.x, 110 - start.y, length, 0).Box();
    slope.Target().rect.SetPivot({0, 0.5f});
    slope.Target().rect.SetRotation(std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
    slope.At(-reach, 0, length + 2 * reach, glow)
        .Fill({.gradient = Gradient{Colours::skyDeep, Colours::air}});
    slope.At(0, -lineWidth / 2, length, lineWidth).Disc(Colours::blue);
    lineRect = panel.At(172, 110, 0, 0).Box();

    startMonth = b.At(20, 210, 90, 20).Text(Type::small.In(Colours::slate));
    totalMonths = b.At(110, 210, 115, 20).Text(Type::smallBold.In(Colours::blue).Centred());
    endMonth = b.At(225, 210, 90, 20).Text(Type::small.In(Colours::slate).Right());
}

void ProgramPromise::SetData(const Data& data) {
    startMonth->SetText(TextUtilities::FirstThreeCharactersOf(data.startMonth));
    endMonth->SetText(TextUtilities::FirstThreeCharactersOf(data.endMonth));
    totalMonths->SetText(data.totalMonths);
    lineRect->DestroyChildren();
    for (auto& step : StepsOfPromise(data.initialLevel))
        AddStep(step, data.initialLevel);
}

void ProgramPromise::AddStep(const PromiseStep& step, UserLevel initialLevel) {
    Build place =
        Build(*lineRect).Named(std::string(Name(step.level))).Pin({0.5f, 0.5f}, {0, 0}, step.place).Box();
    auto disc = [place](float width, Colour colour) { place.Pin({0.5f, 0.5f}, {width, width}).Disc(colour); };
    bool isGoal = step.level == UserLevel::Advanced;
    bool isStart = step.level == initialLevel;
    Type lettering = isGoal || isStart ? Type::captionBold : Type::caption.In(Colours::slate);
    Vec2 textPlace;
    if (isGoal) {
        disc(32, Colours::sun);
        place.Pin({0.5f, 0.5f}, {18, 18}).Icon(Icons::goal, Colours::ink, 18);
        textPlace = {-57, 38};
    } else if (isStart) {
        disc(31, Colours::skyDeep);
        disc(20.5f, Colours::blue);
        disc(12.5f, Colours::white);
        textPlace = {57, -28};
    } else {
        disc(22, Colours::air);
        disc(16, Colours::blue);
        textPlace = {-52, 30};
    }
    if (!isStart || isGoal) lettering = lettering.Right();
    place.Pin({0.5f, 0.5f}, {120, 16}, textPlace)
        .Text(lettering, localizationContext->GetString(Name(step.level)));
}

} // namespace Tavro::UI

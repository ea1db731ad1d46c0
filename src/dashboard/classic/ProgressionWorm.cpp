/*
 * Works out which lessons a course's line shows and draws them as round marks. WormWindow makes
 * the plan from two numbers alone, without touching the view; ProgressionWorm then creates a mark
 * for each entry and places the line. A long press on a mark travels back through the worm to its
 * owner with the index of the lesson, counted from 0, while the mark's label counts from 1.
 */
#include "dashboard/classic/ProgressionWorm.h"

#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "ui/controls/EventLongPress.h"

#include <algorithm>

namespace Tavro::UI {
namespace {

constexpr float markSize = 24;
constexpr float haloSize = 32;
constexpr float firstMark = 8;
constexpr float pitch = 50;
constexpr float lineHeight = 2;
constexpr float lineStart = 5;
constexpr float lineFromBefore = -20; ///< there are lessons left of the first mark
constexpr int lessonsInView = 7;
constexpr int doneInView = 5;

} // namespace

// ---- Decision

WormPlan WormWindow(int lessons, int done) {
    using State = ProgressionWormTickmark::State;
    bool atEnd = done == lessons - 1 || done == lessons;
    // Keeps five done lessons to the left of the next one. With 20 lessons and 10 done it starts
    // at index 5, and the current mark stands sixth. With 19 done, 14 would leave just six lessons
    // in view, so the last seven are taken, from index 13.
    int start = atEnd ? lessons - lessonsInView : std::max(done - doneInView, 0);
    bool fits = lessons <= lessonsInView;

    WormPlan plan;
    for (int i = 0; i < lessons; ++i) {
        // There are as many marks as lessons even when the start is shifted. With 20 lessons and a
        // start of 5 the indices run from 5 to 24, so whoever receives one must check it.
        int lesson = i + (fits ? 0 : start);
        // The count of done lessons is also the index of the next one.
        State state = lesson < done ? State::Done : lesson == done ? State::Current : State::Undone;
        plan.marks.push_back({lesson, firstMark + pitch * float(i), state});
    }
    plan.lineX = start <= 0 ? lineStart : lineFromBefore;
    // Spans the first mark to the last: 5 lessons give 200. The lower bound keeps a course without
    // lessons at 0 instead of -50.
    plan.lineWidth = fits ? pitch * float(std::max(lessons - 1, 0)) : 330;
    return plan;
}

// ---- The mark

void ProgressionWormTickmark::Look(Build b) {
    node.rect.SetSize({markSize, markSize});
    node.rect.SetAnchors({0, 0.5f});
    node.Add<TouchArea>();
    // Is 8 wider than the mark, which leaves a ring of 4 around it.
    halo = b.Pin({0.5f, 0.5f}, {haloSize, haloSize}).Disc(Colours::sky).node;
    background = b.Inset({}).Disc(Colours::stone);
    tickmark = b.Icon(Icons::right, Colours::white, 16).node;
    text = b.Text(Type::captionBold.Centred());
    eventLongPress = node.Add<EventLongPress>();
}

void ProgressionWormTickmark::SetData(Data data) {
    bool done = data.state == State::Done;
    bool current = data.state == State::Current;
    halo->SetActive(current);
    background->SetFill(data.state == State::Undone ? Colours::stone : Colours::blue);
    tickmark->SetActive(done);
    text->node.SetActive(!done);
    text->SetPlainText(data.text);
    text->SetTint(current ? Colours::white : Colours::stoneNumber);
    eventLongPress->SetData({std::move(data.onLongPress)});
}

// ---- The worm

void ProgressionWorm::Look(Build b) {
    backlineImage = b.Fill({.fill = Colours::skyDeep}).node;
    backlineImage->rect.SetAnchors({0, 0.5f});
    // Puts the origin at the left end, so the line's position is where it begins and its width
    // grows to the right.
    backlineImage->rect.SetPivot({0, 0.5f});
    content = b.Box();
}

void ProgressionWorm::SetData(Data next) {
    content->DestroyChildren();
    data = std::move(next);

    WormPlan plan = WormWindow(data.lessonCount, data.completedLessonCount);
    for (auto& planned : plan.marks) {
        auto& mark = Build(*content).Add<ProgressionWormTickmark>();
        mark.node.rect.SetPosition({planned.x, 0});
        mark.SetData({.state = planned.state,
                      .text = std::to_string(planned.lessonIndex + 1),
                      .onLongPress = [this, lesson = planned.lessonIndex] {
                          // Reads the callback when the press comes, and copies it in case the
                          // call leads to a new SetData.
                          if (auto callback = data.onLongPress) callback(lesson);
                      }});
    }
    backlineImage->rect.SetSize({plan.lineWidth, lineHeight});
    backlineImage->rect.SetPosition({plan.lineX, 0});
}

} // namespace Tavro::UI

#pragma once

#include "engine/inject/Inject.h"
#include "engine/layout/ScrollArea.h"
#include "ui/Tint.h"
#include "ui/View.h"
#include "ui/widgets/Sparkle.h"

namespace Tavro::UI {

class AudioEffectController;
class ButtonBase;
class Invitation;
class TavroEventSystem;

/// A lesson as a row: the icon of its skill in a disc, and what it is about. The learner's current one stands
/// on a card of its own. Rows go into a column with `gap` between them.
///
/// A dashboard hands over from the lesson just done to the next one in this order: `SetStateActive` and
/// `SetStateLocked` show how things were before, then `AnimateOldActiveItem`, `AnimateClose` and
/// `AnimateNewActiveItem` bring them to where they are.
class SkillBasedLessonButton : public View {
public:
    static constexpr float gap = 8;

    struct Data {
        std::string title;
        std::string description;
        const char* icon = nullptr; ///< without one the disc is empty
        int step = 0;               ///< the lesson's place among all of its dashboard
        bool completed = false;
        bool locked = false;
        bool activeLesson = false; ///< the learner's current one
        bool lessonStarted = false;
        bool takesTime = false; ///< the description says how much, and goes once the lesson is done
        bool useSparkle = false;
        bool leadsOn = false;          ///< a line joins it to the row below
        bool cancelTooltip = false;    ///< the dashboard shows its own hint
        Handle<ScrollArea> scrollRect; ///< brings the current lesson into view; without it the dashboard does
        std::function<void()> onClick;
    };
    void SetData(Data next);

    /// As a tap on the row does it.
    void OnClickCourse();

    int Step() const { return data.step; }
    bool IsActiveItem() const { return data.activeLesson; }
    bool IsCompleted() const { return data.completed; }

    // ---- Hand-over. Only looks: what a tap does follows from the data all the while, so that nothing which
    // interrupts an animation can lock the learner out.
    void SetStateActive();
    void SetStateLocked();
    /// Ticks the lesson off. Its row stays as high as it was.
    Tween AnimateOldActiveItem();
    Tween AnimateClose();
    Tween AnimateNewActiveItem();

private:
    /// Everything in which the states differ. Shares go from 0 to 1.
    struct State {
        Colour disc;
        Colour icon;
        Colour title;
        float lock = 0;
        float tick = 0;
        float details = 1; ///< of the description
        float card = 0;    ///< of the plate
        float open = 0;    ///< between the low row and the high one
        Sparkle::State sparkle{};
    };
    State Done() const;
    State Locked() const;
    State Open() const;
    void Show(const State& state);
    Tween Turn(const State& state);

    void Look(Build b) override;
    void LookOfDisc(Build b);

    float OpenShare() const { return open; }
    void SetOpenShare(float share);
    void Arrange();

    Handle<Node> line;
    Handle<Engine::Group> card;
    Handle<Node> disc;
    Tint discColour;
    Tint iconColour;
    Handle<Icon> icon;
    Handle<Node> lessonCompletedTickmark;
    Handle<Sparkle> sparkle;
    Handle<Label> lessonTitle;
    Tint titleColour;
    Handle<Engine::Group> details;
    Handle<Node> clockImage;
    Handle<Label> lessonDescription;
    Handle<Icon> lockImage;
    Handle<ButtonBase> badge;
    Handle<Invitation> invitation;

    Inject<AudioEffectController> audioEffectController;
    Inject<TavroEventSystem> tavroEventSystem;

    Data data;
    float open = 0;
};

} // namespace Tavro::UI

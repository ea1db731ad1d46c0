#pragma once

#include "ui/widgets/LineToggle.h"

namespace Tavro::UI {

/// Two sections of which one is in view. The tabs above slide the other one in.
class HorizontalSectionSwitcher : public View {
public:
    struct Data {
        std::string leftText;
        std::string rightText;
        std::function<void(bool toLeft, float seconds)> onSectionSwitchStart;
        bool startFromLeft = true;
        bool shouldHideToggle = false; ///< the sections then take its room, too
    };
    /// Puts all in its place at once.
    void SetData(Data next);
    void SetInteractable(bool interactable) { toggle->SetInteractable(interactable); }

    // ---- What the sections show is made once, by the owner
    Build LeftSide() const { return Build(*left.side); }
    Build RightSide() const { return Build(*right.side); }
    /// Things that fade in when their section has arrived. Nothing else may move them.
    void SetHideItems(Node& leftItems, Node& rightItems);

private:
    struct Section {
        Handle<Node> side;
        Handle<Engine::Group> hideItems;
        float home = 0; ///< of these items
    };

    void Look(Build b) override;
    void OnSectionSwitch(bool toLeft);
    /// In view or beside it, with all that belongs to it.
    static void Place(const Section& section, float x);

    Handle<LineToggle> toggle;
    Handle<Node> sides;
    Section left;
    Section right;
    TweenSlot slide;
    Data data;
};

} // namespace Tavro::UI

#pragma once

#include "core/localisation/LocalizationContext.h"
#include "ui/View.h"
#include "ui/controls/IconBadges.h"
#include "ui/theme/AnimationParams.h"

#include <array>
#include <optional>

namespace Tavro::UI {

/// Seven badges for the days on which the learner practises, and a title that says when they are enough.
class DayPicker : public View {
public:
    /// Elsewhere it is a part of a card.
    explicit DayPicker(bool isQuestionnaireDayPicker = true)
        : isQuestionnaireDayPicker(isQuestionnaireDayPicker) {}

    struct Data {
        std::optional<std::string> title; ///< while fewer days than the target are chosen
        std::vector<int> days;            ///< 0 is Monday
        int targetDayCount = 0;           ///< 0 or less: any number
        std::function<void()> targetDayCountSelectedCallback;
        std::string doneText; ///< once the target is reached
        std::function<std::string(std::string)> replaceTagsCallback;
    };
    static constexpr int dayCount = 7;
    void SetData(Data next);

    /// Hears whether enough days are chosen.
    std::function<void(bool)> dayValid;
    /// Hears of each change.
    std::function<void()> onChanged;

    /// The chosen ones, from Monday on.
    std::vector<int> Days() const;
    /// Every day by its key.
    std::vector<std::pair<std::string, bool>> GetSchedule() const;
    /// The text to translate; "Unknown day" for other numbers than 0 to 6.
    static std::string DayToString(int day);

private:
    void Look(Build b) override;
    void OnEnabled() override;
    int Selected() const { return int(Days().size()); }
    void OnToggle(int day, bool chosen);
    void UpdateTitle();
    void Wiggle();
    Routine ValidateLater();

    bool isQuestionnaireDayPicker;
    Inject<LocalizationContext> localizationContext;
    Inject<AnimationParams> animationParams;

    Handle<Label> title;
    Handle<Node> doneRect;
    std::vector<Handle<IconBadgeToggle>> buttons;
    std::array<bool, dayCount> days{};
    Data data;
    TweenSlot wiggle;
    float titleDefaultX = 0;
    bool validateInOnEnable = false;
};

} // namespace Tavro::UI

#pragma once

#include "ui/View.h"

#include <string>

namespace Tavro::UI {

class Celebration;

/// What a lesson ends with: a garland, what was completed, and all it was about, ticked off. Covers its
/// screen. On low screens the garland gives way to the lists.
class LessonSummary : public View {
public:
    /// As they are, without markup.
    struct Texts {
        std::string name; ///< of what the lesson belongs to, or its own
        std::string title;
        std::string detail;
    };
    void SetTexts(const Texts& texts);
    /// What the lesson was about goes here.
    Node& Lists() const { return *lists; }
    /// The tick is drawn on the garland.
    void Celebrate(float delay);

protected:
    void Look(Build b) override;

    Handle<Celebration> celebration;
    Handle<Label> name;
    Handle<Label> detail;

private:
    void FitGarland();

    Handle<Label> title;
    Handle<Node> lists;
};

} // namespace Tavro::UI

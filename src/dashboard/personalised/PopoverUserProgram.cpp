/*
 * Builds an empty sheet with a title, a column for rows and a button, and fills it later from the
 * programme's detail. SetData writes through the handles that LookOfSheet sets, so the look has to
 * be built first.
 */
#include "dashboard/personalised/PopoverUserProgram.h"

#include "dashboard/personalised/ExpandableRow.h"
#include "engine/scene/Stage.h"
#include "engine/text/Label.h"
#include "ui/widgets/Divider.h"

namespace Tavro::UI {
namespace {

constexpr float titleToRows = 12;
constexpr float rowsToButton = 30;
// A divider has this gap on both sides, so the two together take back 1 unit of height.
constexpr float lineTakesNoRoom = -0.5f; // neither above nor below it

} // namespace

void PopoverUserProgram::LookOfSheet(Build sheet) {
    sheet.Sized(Stage::canvasWidth, Radius::sheet).Box(); // what scrolls stays clear of the round corners
    Build texts = Texts(sheet, {.padding = Edges::Sides(Space::textMargin, 0), .gap = titleToRows});
    title = texts.Text(Type::h1);
    rows = texts.Column({.gap = lineTakesNoRoom});
    continueButton = sheet.Column({.padding = {Space::textMargin, rowsToButton, Space::textMargin, 0}})
                         .Add<ButtonText>(ButtonType::Primary);
}

void PopoverUserProgram::SetData(const Model::Ref<Model::UserProgramV3Detail>& userProgramDetail) {
    auto hide = [this] { Hide(); };
    Popover::SetData({.onOk = hide, .onClose = hide, .showDimmer = true});
    continueButton->SetText(localizationContext->GetString("Got it"));
    title->SetText(localizationContext->GetString(userProgramDetail->title.OrEmpty()));
    for (auto& item : userProgramDetail->userProgramV3DetailItem) {
        // Asks the column itself: the first item gets no divider above it, and Describe is told
        // that it is the first. As rows are only appended, this holds for one filling.
        bool first = rows->ChildCount() == 0;
        if (!first) Build(*rows).Add<Divider>();
        Build(*rows).Add<ExpandableRow>().SetData(Describe(*item, first, *localizationContext));
    }
}

} // namespace Tavro::UI

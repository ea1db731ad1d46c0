#include "onboarding/widgets/QuestionnaireTable.h"

#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"

#include <stdexcept>

namespace Tavro::UI {

using Cell = Model::QuestionnaireTableContentCellType;
using Head = Model::QuestionnaireTableContentHeaderType;

namespace {

constexpr float rowHeight = 52;
constexpr float sides = 20;
constexpr float aboveText = 14;

} // namespace

void QuestionnaireTable::Look(Build b) {
    node.Add<VerticalGroup>(); // as high as its parts
    Build card = b.Column({.width = Space::cardWidth, .plate = Plate::card});
    Build table = card.Column({.width = Space::cardWidth});
    table.Target().Add<Mask>(Corners::All(Radius::card));
    rows = table;
}

void QuestionnaireTable::SetData(Data next) {
    data = std::move(next);
    auto& columns = data.tableOptions->columns;
    if (columns.size() != 2 && columns.size() != 4)
        throw std::out_of_range("A table of this width isn't known");
    rows->DestroyChildren();
    Build head = AddRow(Colours::white);
    for (size_t i = 0; i < columns.size(); ++i)
        FillHead(AddCell(head, i), *columns[i]);

    bool isTinted = true;
    for (auto& told : data.tableOptions->rows) {
        Build row = AddRow(isTinted ? Colours::air : Colours::white);
        isTinted = !isTinted;
        for (size_t i = 0; i < told->cells.size(); ++i) {
            if (i < columns.size())
                Fill(AddCell(row, i), *told->cells[i], i == 0);
            else
                log.Warning("A row has more cells than the table has columns");
        }
    }
}

Build QuestionnaireTable::AddRow(Colour ground) const {
    Build row = Build(*rows).Row(
        {.width = Space::cardWidth, .plate = BoxStyle{.fill = ground}, .padding = {sides, 0, sides, 0}});
    row.Target().GetOrAdd<LayoutElement>().SetMinHeight(rowHeight);
    return row;
}

/// The first of four columns is half as wide as the table.
Build QuestionnaireTable::AddCell(Build row, size_t column) const {
    float share = 0.5f;
    if (HasTicks())
        share = column == 0 ? 0.5f : 0.5f / 3;
    else if (auto& width = data.tableOptions->columns[column]->width; !width.IsZero())
        share = width.ToFloat() / 100;
    return row.Column({.width = (Space::cardWidth - 2 * sides) * share,
                       .padding = {0, aboveText, 8, aboveText},
                       .align = HasTicks() && column > 0 ? Align::MiddleCentre : Align::MiddleLeft});
}

void QuestionnaireTable::FillHead(Build cell, const Model::QuestionnaireTableContentHeader& header) const {
    if (!header.type) return;
    if (*header.type == Head::Logo) {
        cell.Sized(24, 24).Art("logo");
        return;
    }
    if (HasTicks()) {
        cell.Text(Type::smallBold.Centred(), data.replaceTags(header.content));
        return;
    }
    Build row = cell.Row({.gap = 10});
    bool isExam = header.icon == "ExamIcon", isTrophy = header.icon == "TrophyIcon";
    if (isExam || isTrophy) {
        Build disc = row.Sized(32, 32).Plate(Plate::Round(isExam ? Colours::sky : Colours::cream));
        disc.Icon(isExam ? Icons::writing : Icons::goalReached, isExam ? Colours::blue : Colours::honey, 20);
    }
    row.Text(Type::bodyBold, data.replaceTags(header.content));
}

void QuestionnaireTable::Fill(Build cell, const Model::QuestionnaireTableContentCell& content,
                              bool isFirst) const {
    if (!content.type) return;
    switch (*content.type) {
    case Cell::PositiveIcon: cell.Icon(Icons::right, Colours::green, 24); return;
    case Cell::NegativeIcon: cell.Icon(Icons::wrong, Colours::rest, 24); return;
    default:
        cell.Text(isFirst ? Type::small.In(Colours::slate) : Type::smallBold,
                  data.replaceTags(content.content));
    }
}

} // namespace Tavro::UI

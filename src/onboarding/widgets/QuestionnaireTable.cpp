/*
 * Builds a comparison table row by row. SetData works out the columns' shares of the width, clears
 * the old rows, then adds a head row and the body rows. A header or cell first gets a place as
 * wide as its column, then its text or picture inside. Four columns mean a table with ticks, two a
 * table of texts; hasTicks keeps that choice, which decides on centring, the look of the head and
 * whether logos and icons are let in.
 */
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
constexpr float aroundText = 10;
constexpr float besideText = 8;

} // namespace

std::vector<float> SharesOf(const Model::QuestionnaireTableContentOptions& table) {
    auto& columns = table.columns;
    // Half for the first column and a sixth for each of the others, which makes 1; the given
    // widths aren't read here.
    if (columns.size() == 4) return {1 / 2.f, 1 / 6.f, 1 / 6.f, 1 / 6.f};
    if (columns.size() != 2)
        throw std::out_of_range("No table has " + std::to_string(columns.size()) + " columns");
    float first = columns[0]->width.ToFloat(), second = columns[1]->width.ToFloat();
    // Widths count in proportion: 3 and 1 give 0.75 and 0.25. If either is 0 or less, both columns
    // get half, so the sum below can't be 0.
    if (first <= 0 || second <= 0) return {0.5f, 0.5f};
    return {first / (first + second), second / (first + second)};
}

void QuestionnaireTable::Look(Build b) {
    node.Add<VerticalGroup>(); // as high as its parts
    Build card = b.Column({.width = Space::cardWidth, .plate = Plate::card});
    Build table = card.Column({.width = Space::cardWidth});
    table.Target().Add<Mask>(Corners::All(Radius::card));
    // SetData clears this inner column, so the card and its rounded mask stay.
    rows = table;
}

void QuestionnaireTable::SetData(Data next) {
    data = std::move(next);
    // Throws for a wrong number of columns while the old rows still stand. shares and hasTicks
    // must be set before a row is made, since AddPlace reads both.
    shares = SharesOf(*data.tableOptions);
    hasTicks = shares.size() == 4;
    rows->DestroyChildren();

    Build head = AddRow(Colours::white);
    for (size_t column = 0; auto& header : data.tableOptions->columns)
        AddHead(head, column++, *header);
    for (bool isTinted = true; auto& told : data.tableOptions->rows) {
        Build row = AddRow(isTinted ? Colours::air : Colours::white);
        isTinted = !isTinted;
        for (size_t column = 0; auto& cell : told->cells) {
            // Further cells have no share to look up and are skipped; a row with too few just
            // leaves its end empty.
            if (column < shares.size())
                AddCell(row, column++, *cell);
            else
                log.Warning("A row has more cells than its table has columns");
        }
    }
}

Build QuestionnaireTable::AddRow(Colour ground) const {
    Build row = Build(*rows).Row(
        {.width = Space::cardWidth, .plate = BoxStyle{.fill = ground}, .padding = {sides, 0, sides, 0}});
    row.Target().GetOrAdd<LayoutElement>().SetMinHeight(rowHeight);
    return row;
}

Build QuestionnaireTable::AddPlace(Build row, size_t column) const {
    bool isCentred = IsCentred(column);
    // Takes off the same sides as AddRow's padding, so the shares fill the row and the columns
    // line up from row to row. With 300 between the sides, four columns get 150, 50, 50 and 50.
    return row.Column({.width = (Space::cardWidth - 2 * sides) * shares[column],
                       .padding = {0, aroundText, isCentred ? 0 : besideText, aroundText},
                       .align = isCentred ? Align::MiddleCentre : Align::MiddleLeft});
}

void QuestionnaireTable::AddHead(Build row, size_t column,
                                 const Model::QuestionnaireTableContentHeader& header) const {
    Build place = AddPlace(row, column);
    // The place has been added by now, so a header without a type keeps its column's width and the
    // next ones don't move.
    if (!header.type) return;
    bool isLogo = header.type == Head::Logo;
    if (isLogo && !hasTicks) throw std::out_of_range("Type: " + Name(*header.type));
    if (isLogo) {
        place.Sized(24, 24).Art("logo");
    } else if (hasTicks) {
        AddText(place, column, Type::smallBold, header.content);
    } else {
        Build parts = place.Row({.gap = 10});
        auto disc = [parts](Colour ground, const char* icon, Colour colour) {
            parts.Sized(32, 32).Plate(Plate::Round(ground)).Icon(icon, colour, 20);
        };
        // With another icon name the text stands alone.
        if (header.icon == "ExamIcon") disc(Colours::sky, Icons::writing, Colours::blue);
        if (header.icon == "TrophyIcon") disc(Colours::cream, Icons::goalReached, Colours::honey);
        AddText(parts, column, Type::bodyBold, header.content);
    }
}

void QuestionnaireTable::AddCell(Build row, size_t column,
                                 const Model::QuestionnaireTableContentCell& cell) const {
    Build place = AddPlace(row, column);
    if (!cell.type) return;
    bool isIcon = cell.type == Cell::PositiveIcon || cell.type == Cell::NegativeIcon;
    // The head and earlier rows are already there, so this throw leaves the table partly built.
    if (isIcon && !hasTicks) throw std::out_of_range("Type: " + Name(*cell.type));
    switch (*cell.type) {
    case Cell::Title: AddText(place, column, Type::smallBold, cell.content); break;
    case Cell::Text: AddText(place, column, Type::small.In(Colours::slate), cell.content); break;
    case Cell::PositiveIcon: place.Icon(Icons::right, Colours::green, 24); break;
    case Cell::NegativeIcon: place.Icon(Icons::wrong, Colours::rest, 24); break;
    }
}

void QuestionnaireTable::AddText(Build place, size_t column, const Type& lettering,
                                 const Model::Text& text) const {
    place.Text(IsCentred(column) ? lettering.Centred() : lettering, data.replaceTags(text));
}

} // namespace Tavro::UI

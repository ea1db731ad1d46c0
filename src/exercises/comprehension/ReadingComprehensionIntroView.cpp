/*
 * Extends the introduction with a row of two facts, reading time and word count, and a button that
 * leads to the text. Look builds the row inside the texts of the base view, and SetData fills it
 * from the item. A fact without text disappears together with its icon.
 */
#include "exercises/comprehension/ReadingComprehensionIntroView.h"

#include "engine/draw/Picture.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"

namespace Tavro::UI {
namespace {

Label& Fact(Build row, const char* icon) {
    Build fact = row.Row({.gap = 6});
    fact.Target().Get<LayoutElement>()->SetFlexible({0, -1}); // as wide as its text
    fact.Icon(icon, Colours::steel, 20);
    return fact.Text(Type::small.In(Colours::slate));
}

// The label's parent is the row that Fact made for it, so switching that off hides the icon, too.
// A later text that isn't empty brings both back.
void Fill(Label& fact, const Model::Text& text) {
    fact.SetPlainText(text.OrEmpty());
    fact.node.Parent()->SetActive(!text.OrEmpty().empty());
}

} // namespace

void ReadingComprehensionIntroView::Look(Build b) {
    ComprehensionIntroView::Look(b);
    Build facts = Build(*texts).Row({.padding = {0, 8, 0, 0}, .gap = 20, .align = Align::MiddleCentre});
    timeEstimate = Fact(facts, Icons::takesTime);
    wordCount = Fact(facts, Icons::reading);
    introReadTextButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
}

void ReadingComprehensionIntroView::SetData(Data next) {
    SetIntroduction(next.item->image, next.item->title, next.item->description);
    Fill(*timeEstimate, next.item->readingTime);
    Fill(*wordCount, next.item->wordCount);
    introReadTextButton->SetData({.text = localizationContext->GetString("Read the text"),
                                  .onPointerClicked = std::move(next.onContinueFromIntroScreen)});
}

} // namespace Tavro::UI

/*
 * Turns a reading text into a scrolling column of labels, lists and pictures. SetText clears the
 * old content and goes through the blocks in order; a script block is split at its layout tags,
 * and each piece goes to the label or method that suits its tag. Text that is shown passes through
 * Markup once, just before it reaches its label.
 */
#include "exercises/comprehension/ReadingText.h"

#include "core/text/StructureTags.h"
#include "core/text/TextUtilities.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "engine/text/Markup.h"
#include "engine/text/Unicode.h"
#include "ui/widgets/ImageContainerFetched.h"
#include "ui/widgets/ListLabels.h"

#include <algorithm>

namespace Tavro::UI {
namespace {

constexpr float headingToText = 12;
constexpr float blockGap = 20;
constexpr float captionGap = 8;
constexpr float itemGap = 8;
constexpr float passageMargin = 12; // its plate is wider than the text around it
constexpr Vec2 usualPicture{Space::textWidth, 163};

/// Never wider than the text, and in its own proportions.
Vec2 FitToText(Vec2 picture) {
    // Scales down but not up. A picture twice as wide as the text and 400 high gets the factor 0.5
    // and becomes as wide as the text and 200 high; a narrower one keeps its size.
    return picture * std::min(1.f, Space::textWidth / picture.x);
}

class PictureInText : public ImageContainerFetchedWithPlaceholder {
public:
    explicit PictureInText(Vec2 size)
        : ImageContainerFetchedWithPlaceholder(Fit::Cover, Corners::All(Radius::card)) {
        // Without a known width and height the usual size holds the place until the picture has
        // come.
        resizeOnLoad = size.x <= 0 || size.y <= 0;
        node.Add<LayoutElement>().SetPreferred(resizeOnLoad ? usualPicture : FitToText(size));
    }

private:
    Vec2 SizeFor(Vec2 picture) const override { return FitToText(picture); }
};

} // namespace

ReadingText::ReadingText()
    : SoftScroll(
          {.column = {.padding = {Space::textMargin, 16, Space::textMargin, 44}, .gap = headingToText}}) {}

void ReadingText::Look(Build b) {
    SoftScroll::Look(b);
    heading = Column().Text(Type::h1);
    // The blocks have a column of their own, so SetText can destroy them without losing the
    // heading, and their gap can differ from the one below the heading.
    blocks = Column().Column({.gap = blockGap});
}

void ReadingText::SetText(const Model::Ref<Model::SessionItemReadingComprehensionText>& text) {
    using enum Model::SessionItemReadingComprehensionTextBlockType;
    blocks->DestroyChildren();
    heading->SetText(text ? Markup(text->heading.OrEmpty()) : "");
    // Comes after the clearing, so a null text leaves an empty view and not the text before.
    if (!text) return;
    for (auto& block : text->blocks) {
        if (block && block->type == Script) AddScript(block->script.OrEmpty());
        if (block && block->type == Image && block->image) AddPicture(block->image);
    }
}

/// Other outside texts may hold markup; here a "<" is what the author wrote.
std::string ReadingText::Markup(std::string text) const {
    // Must come before the tag replacement: afterwards it would also escape any "<" that the
    // replacer puts in.
    TextUtilities::ReplaceAll(text, "<", EscapeMarkup("<"));
    return tagReplacer->Replace(text);
}

void ReadingText::AddScript(const std::string& script) {
    using enum TextTags::Types;
    for (auto& [tag, text] :
         StructureTagOperations::SplitTextWithTagsIgnoreNested(script, TextTags::LayoutTags)) {
        if (tag == SubHeading) Build(*blocks).Text(Type::h2, Markup(text));
        if (tag == Paragraph) Build(*blocks).Text(Type::lead, Markup(text));
        // Passages and lists get the raw text and call Markup themselves. A list must first be
        // split at its item tags, and escaping twice would spoil the text.
        if (tag == Background) AddPassage(text);
        if (tag == BulletList || tag == NumberedList) AddList(text, tag == NumberedList);
    }
}

void ReadingText::AddPassage(const std::string& text) {
    Build passage = Build(*blocks).Column({.padding = Edges::Sides(0, 16)});
    // The negative inset makes the plate reach 12 beyond the text on both sides. The layout
    // ignores it, so it takes no room in the column and the text alone gives the passage its
    // height.
    passage.Inset(Edges::Sides(-passageMargin, 0))
        .Fill({.fill = Colours::air, .corners = Corners::All(Radius::card)})
        .node.Add<LayoutElement>()
        .SetIgnored(true);
    passage.Text(Type::lead, Markup(text));
}

void ReadingText::AddList(const std::string& text, bool numbered) {
    Build list = Build(*blocks).Column({.gap = itemGap});
    // Starts again with every list, and the increment comes first, so three items get 1, 2 and 3.
    int number = 0;
    for (auto& item :
         StructureTagOperations::SplitTextWithTagsIgnoreNested(text, TextTags::ListContentTags)) {
        if (numbered)
            list.Add<LabelNumberedPoint>(Type::lead).SetData({.text = Markup(item.text), .number = ++number});
        else
            list.Add<LabelBulletpoint>(Type::lead).SetData({.text = Markup(item.text)});
    }
}

void ReadingText::AddPicture(const Model::Ref<Model::Image>& picture) {
    Build place = Build(*blocks).Column({.gap = captionGap});
    place.Add<PictureInText>(Vec2{float(picture->width), float(picture->height)})
        .LoadFromUrl(imageUrlResolver->UrlForImage(picture));
    const std::string& caption = picture->caption.OrEmpty();
    // A blank caption gets no label, as an empty one would still add the gap below the picture.
    if (!Unicode::IsBlank(caption)) place.Text(Type::small.In(Colours::slate), Markup(caption));
}

} // namespace Tavro::UI

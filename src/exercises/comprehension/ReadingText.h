#pragma once

#include "core/text/TagReplacer.h"
#include "media/pictures/ImageUrlResolver.h"
#include "model/content/ComprehensionItems.h"
#include "ui/widgets/SoftScroll.h"

namespace Tavro::UI {

/// A text to read, built from its blocks: sub-headings, paragraphs, boxed passages, lists and pictures.
class ReadingText : public SoftScroll {
public:
    ReadingText();

    void SetText(const Model::Ref<Model::SessionItemReadingComprehensionText>& text);

private:
    void Look(Build b) override;
    void AddScript(const std::string& script);
    void AddPassage(const std::string& text);
    void AddList(const std::string& text, bool numbered);
    void AddPicture(const Model::Ref<Model::Image>& picture);
    std::string Markup(std::string text) const;

    Inject<TagReplacer, "readingComprehension"> tagReplacer;
    Inject<ImageUrlResolver> imageUrlResolver;

    Handle<Label> heading;
    Handle<Node> blocks;
};

} // namespace Tavro::UI

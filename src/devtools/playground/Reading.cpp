/*
 * Fills a reading text with a sample that uses much of the script's markup: paragraphs, bold and
 * italic, backgrounds, a sub-heading and both kinds of list, with a picture between two script
 * blocks. The sample's image has a size and a caption but no address, so a drawing from Art is put
 * into its container once the text is built.
 */
#include "devtools/playground/Pages.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Stage.h"
#include "exercises/comprehension/ReadingText.h"
#include "ui/theme/Art.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI::Playground {

void TextToRead(Build page) {
    using Block = Model::SessionItemReadingComprehensionTextBlock;
    using enum Model::SessionItemReadingComprehensionTextBlockType;
    auto& text = page.At(0, 96, 375, 576, Hold::TopBottom).Add<ReadingText>();
    text.SetText(Make(Model::SessionItemReadingComprehensionText{
        .heading = "Saturday at the market",
        .blocks = {
            Make(Block{.type = Script,
                       .script = "[p]Every Saturday, Grace goes to the market at eight in the morning. It is "
                                 "[b]quiet[/b], and the fruit is fresh.[/p]"}),
            Make(Block{.type = Image,
                       .image = Make(Model::Image{
                           .width = 400, .height = 210, .caption = "The market on Bridge Street"})}),
            Make(Block{
                .type = Script,
                .script =
                    "[background]Bridge Street is [i]two hundred[/i] years old.[/background]"
                    "[background]You can taste everything before you buy it.[/background]"
                    "[sub-heading]What she buys[/sub-heading]"
                    "[bullet-list][item]a few apples[/item][item]a little cheese[/item][/bullet-list]"
                    "[p]She always takes the same way home:[/p]"
                    "[num-list][item]over the bridge[/item][item]past the school[/item][/num-list]"})}}));

    // Looked up after SetText, which is what brings in the image block. front() needs at least one
    // container, so the sample must keep its image.
    Engine::Picture& picture = text.node.GetInChildren<ImageContainerFetched>().front()->GetImageRef();
    picture.Show(page.Target().stage.container.Get<Art>()->Get("course-market"));
    // The drawing is set on the picture directly, without the container fetching anything, so the
    // opacity is set here too.
    picture.SetAlpha(1);
}

} // namespace Tavro::UI::Playground

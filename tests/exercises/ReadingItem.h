/*
 * Builds the reading item that the reading tests share, from single text blocks up to the complete
 * exercise. ReadingItem puts a text, by default the long one, together with three fixed questions.
 * Its content is built anew on each call, so a test may change the result freely. The tests find
 * buttons and sentences by their exact wording, so a changed text here has to be changed there
 * too.
 */
#pragma once

#include "Items.h"
#include "model/content/ComprehensionItems.h"

namespace Tavro::UI {

using Model::SessionItemReadingComprehensionTextBlock;

// One script may hold several blocks in a row, each in its own tag pair such as [p] or
// [background]. Words between the pairs are not shown.
inline Model::Ref<SessionItemReadingComprehensionTextBlock> Script(std::string script) {
    return Make(SessionItemReadingComprehensionTextBlock{
        .type = Model::SessionItemReadingComprehensionTextBlockType::Script, .script = std::move(script)});
}

// The display size follows from width and height as given here, not from the picture behind the
// address: 622 by 326 is shown as 311 by 163 where the text is 311 wide. A caption of a single
// space adds no line.
inline Model::Ref<SessionItemReadingComprehensionTextBlock> PictureBlock(int width, int height,
                                                                         const char* caption) {
    return Make(SessionItemReadingComprehensionTextBlock{
        .type = Model::SessionItemReadingComprehensionTextBlockType::Image,
        .image = Make(Model::Image{.width = width,
                                   .height = height,
                                   .url = "https://content/course-market.png",
                                   .caption = caption})});
}

/// Longer than any screen, with every kind of block.
inline Model::Ref<Model::SessionItemReadingComprehensionText> SaturdayAtTheMarket() {
    // The sentence about the forgotten cheese has to stay at the end, since a test looks for it
    // once it has scrolled all the way down. The text must also stay too long to fit, or
    // "Continuar" would work too early.
    return Make(Model::SessionItemReadingComprehensionText{
        .heading = "Saturday at the market",
        .blocks = {
            Script("[p]Every Saturday, Grace goes to the market at eight in the morning. It is [b]quiet[/b], "
                   "and the fruit is fresh.[/p]"),
            PictureBlock(622, 326, "The market on Bridge Street"),
            Script("[background]Bridge Street is two hundred years old. Farmers still bring their fruit here "
                   "by boat, and you can taste everything before you buy it.[/background]"
                   "[background]Opening hours: 7 to 11.[/background]"
                   "[p]Last week she met an old friend there. They drank coffee and talked for two hours.[/p]"
                   "[sub-heading]What she buys[/sub-heading]"
                   "[bullet-list][item]a few apples[/item][item]a little cheese, if Marcus has some of the "
                   "old one[/item][item][b]flowers[/b] for her kitchen[/item][/bullet-list]"
                   "[p]Then she goes home by the same way:[/p]"
                   "[num-list][item]over the bridge[/item][item]past the school[/item][item]up the "
                   "hill[/item][/num-list]"
                   "[p]Grace forgot the cheese, but she didn't mind.[/p]")}});
}

// A null text is allowed and stands for an item that has nothing to read.
inline Model::SessionItemAlternatives
ReadingItem(Model::Ref<Model::SessionItemReadingComprehensionText> text = SaturdayAtTheMarket()) {
    using Step = Model::SessionItemReadingComprehensionStep;
    // A leading "+" marks the right option and isn't part of the shown text. Only the second
    // question has a tip, so "The flowers" followed by "The cheese" opens the tip sheet, while a
    // mistake in the first question doesn't.
    return {
        .readingComprehension = Make(Model::SessionItemReadingComprehension{
            .id = "a",
            .exerciseItemId = 7,
            .image = Drawing("lesson-market"),
            .title = "Saturday at the market",
            .description = "Lee cómo pasa Grace sus sábados.",
            .wordCount = "110 palabras",
            .readingTime = "1 minuto",
            .text = std::move(text),
            .steps = {
                Make(Step{.question = "Why does Grace go early?",
                          .options =
                              Options({"The market closes at nine.", "+It's quiet.", "She works there."})}),
                Make(Step{.question = "What did she forget last week?",
                          .options = Options({"+The cheese", "The flowers", "Her friend"}),
                          .tip = Make(Model::Tip{
                              .example = "Grace forgot the cheese.",
                              .description = "[b]Forgot[/b] es el pasado de [b]forget[/b], «olvidar»."})}),
                Make(Step{.question = "How does she go home?",
                          .options = Options({"By boat", "+Over the bridge"})})}})};
}

} // namespace Tavro::UI

/*
 * Shows a grammar tip under a drawn band, with texts that can scroll and a button at the foot.
 * LookOfSheet builds the parts once, and SetData then turns the tip's title, example and
 * explanation into marked-up text for two labels. The tags of the content go through the tag
 * replacer, while those in the title are handled by TipTitleMarkup. SlideOut ends the sheet's life
 * instead of hiding it.
 */
#include "ui/overlays/PopoverGrammarTip.h"

#include "core/text/TextUtilities.h"
#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/scene/Stage.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float leastHeight = 480;
constexpr float bandHeight = 130;

// The example stands out as a heading, and the blank line after it is half as high as others.
constexpr auto exampleBegin = "<size=20><line-height=26><font-weight=600>";
constexpr auto exampleEnd = "</font-weight></line-height></size>";
constexpr auto afterExample = "<line-height=14>\n</line-height>\n";

/// Grace in her arch, and what she says.
void Illustration(Build band) {
    band.Fill({.fill = Colours::air, .corners = Corners::Top(Radius::sheet)});
    // The arch ends at 30 + 100 = 130, on the band's lower edge. Its two corners of 50 take up the
    // full width of 100, which makes the top a half circle.
    Build arch = band.At(36, 30, 100, 100).Box();
    arch.Target().Add<Mask>(Corners::Top(50));
    arch.Art("person-grace", Fit::Cover);

    Build speech = band.At(152, 32, 120, 64).Plate(Plate::Speech(Colours::white, false, Radius::card));
    speech.At(18, 17, 30, 30).Icon(Icons::tip, Colours::sun, 30);
    speech.At(58, 22, 44, 6).Disc(Colours::skyDeep);
    speech.At(58, 35, 30, 6).Disc(Colours::skyDeep);
}

} // namespace

std::string TipTitleMarkup(std::string title) {
    // The whole title stands in capitals, so an opening mark ends them and a closing one starts
    // them again: "Use [casesensitive]der[/casesensitive]" becomes "<uppercase>Use
    // </uppercase>der<uppercase></uppercase>". Marks in mixed case are left as they are.
    for (auto tag : {"[casesensitive]", "[CASESENSITIVE]"})
        TextUtilities::ReplaceAll(title, tag, "</uppercase>");
    for (auto tag : {"[/casesensitive]", "[/CASESENSITIVE]"})
        TextUtilities::ReplaceAll(title, tag, "<uppercase>");
    return "<uppercase>" + title + "</uppercase>";
}

void PopoverGrammarTip::LookOfSheet(Build sheet) {
    sheet.Target().GetOrAdd<LayoutElement>().SetMinHeight(leastHeight);
    Build band = sheet.Sized(Stage::canvasWidth, bandHeight).Box();
    topImageIllustration = band;
    Illustration(band);

    Build texts = Texts(sheet, {.padding = {Space::textMargin, 24, Space::textMargin, 0}, .gap = 12});
    title = texts.Text(Type{13, 16, 600}.In(Colours::blue));
    description = texts.Text(Type::body.In(Colours::slate));
    // Takes up what is left of the least height, so that the button stays at the foot under a
    // short tip.
    sheet.Spring();
    continueButton = sheet.Column({.padding = {Space::textMargin, 28, Space::textMargin, 0}})
                         .Add<ButtonText>(ButtonType::Primary);
    continueButton->SetText(localizationContext->GetString("Got it"));
}

void PopoverGrammarTip::SetData(Data next) {
    // Returns before the callbacks are replaced, so the earlier tip and its callbacks stay
    // together.
    if (!next.tip) return;
    Popover::SetData({std::move(next.onOk), std::move(next.onClose), std::move(next.onFadedIn),
                      std::move(next.onFadedOut), true});

    const Model::Tip& tip = *next.tip;
    const std::string& heading = tip.title.OrEmpty();
    title->SetText(TipTitleMarkup(heading.empty() ? localizationContext->GetString("Grammar tip") : heading));

    std::string body;
    // The strong tags are put on before the replacer runs, so that it translates them together
    // with those inside the example.
    if (!tip.example.OrEmpty().empty())
        body = exampleBegin + tagReplacer->Replace("[strong]" + *tip.example + "[/strong]") + exampleEnd;
    std::string explanation = tagReplacer->Replace(tip.description.OrEmpty());
    // The blank line only separates; with just one of the two parts there is none.
    if (!body.empty() && !explanation.empty()) body += afterExample;
    description->SetText(body + explanation);
    topImageIllustration->SetActive(true);
}

void PopoverGrammarTip::ShowTitle(bool shown) {
    title->node.SetActive(shown);
}

void PopoverGrammarTip::ShowContent(bool shown) {
    description->node.SetActive(shown);
}

void PopoverGrammarTip::SlideOut() {
    slideOut =
        Play(DOMoveX(node, -Stage::canvasWidth, animationParams->slidingScreenDuration).OnComplete([this] {
            // The node goes with all that is on it, so nobody may show this sheet again after the
            // slide.
            node.Destroy();
        }));
}

} // namespace Tavro::UI

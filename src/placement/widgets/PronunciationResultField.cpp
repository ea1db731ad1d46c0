#include "placement/widgets/PronunciationResultField.h"

#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"

#include <algorithm>
#include <array>

namespace Tavro::UI {

static std::string SymbolOf(const std::string& phoneme) {
    static constexpr std::array<std::pair<std::string_view, const char*>, 6> symbols{
        {{"sh", "∫"}, {"p_asp", "p"}, {"t_asp", "t"}, {"k_asp", "k"}, {"th", "θ"}, {"dh", "ð"}}};
    auto found = std::ranges::find(symbols, phoneme, [](auto& entry) { return entry.first; });
    return found == symbols.end() ? phoneme : found->second;
}

void PronunciationResultField::Look(Build b) {
    node.Add<HorizontalGroup>(LinearStyle{.spacing = 10});
    symbol = b.Sized(16, Type::body.line).Text(Type::body.Centred());
    b.Sized(20, Type::body.line).Icon(Icons::result, Colours::ink, 18);
    text = b.Text(Type::body);
    text->node.Add<LayoutElement>().SetFlexible({1, -1});
}

void PronunciationResultField::SetData(const Data& data) {
    symbol->SetText(tagReplacer.Replace("[blue][semi]" + SymbolOf(data.symbol) + "[/blue][/semi]"));
    text->SetText(tagReplacer.Replace("[semi-strong]" + data.text + "[/semi-strong]"));
}

} // namespace Tavro::UI

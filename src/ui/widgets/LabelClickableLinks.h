#pragma once

#include "core/localisation/LocalizeBehaviour.h"
#include "core/log/Logger.h"
#include "engine/input/Pointer.h"
#include "ui/Engine.h"

#include <string>
#include <vector>

namespace Engine {
class Browser;
}

namespace Tavro::UI {

/// A translated label in which some words can be tapped. Without a key its English text is the label's own;
/// an empty label waits for `UseKey`.
class LabelClickableLinks : public LocalizeBehaviour, public ClickHandler {
public:
    struct LinkInfo {
        std::string word;                   ///< English, marked with `Tr`
        std::string wordStyle = "{0}";      ///< markup around the word
        std::function<void()> linkedAction; ///< without it, the address is opened
        std::string linkUrl;
    };
    explicit LabelClickableLinks(std::vector<LinkInfo> actionLinks, std::optional<std::string> key = {})
        : LocalizeBehaviour(std::move(key)), actionLinks(std::move(actionLinks)) {}

    void OnPointerClick(Pointer& pointer) override;

private:
    void OnCreated() override;
    std::string Translated() const override;

    static constexpr Logger log = LogFactory::Create<LabelClickableLinks>();
    Inject<Browser> browser;
    std::vector<LinkInfo> actionLinks;
};

/// A word to be found in a text.
struct LinkWord {
    std::string word;
    std::string source; ///< looked for when neither `word` nor the link's hole, such as "{0}", is in the text
    std::string style = "{0}"; ///< markup around the word
};
/// Every occurrence becomes a link whose id is the word's index. Letter case doesn't count, and the text
/// keeps its own; tags and links that are there already stay as they are.
std::string LinkWords(std::string text, const std::vector<LinkWord>& words);
/// The index of the word that was touched. A finger may miss its line a little.
std::optional<size_t> TouchedWord(const Label& label, const Pointer& pointer);

} // namespace Tavro::UI

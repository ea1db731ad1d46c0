/*
 * Shows sentences as one text that holds only line breaks and zero-length holes, with the
 * sentences themselves handed to the base class as places. SetData builds both from one filtered
 * list, and a click returns as a place number that indexes this list to find the sound.
 */
#include "exercises/roleplay/HighlightedClickablePhrases.h"

#include "exercises/clickable/NlpWritingCorrectionTooltip.h"
#include "exercises/roleplay/RoleplayConversation.h"
#include "media/audio/SessionItemAudioController.h"

#include <algorithm>

namespace Tavro::UI {

static constexpr float halfOfTouch = Space::touch / 2; // the empty line between two sentences is the rest

HighlightedClickablePhrases::HighlightedClickablePhrases()
    : HighlightedClickableText({.text = Type::bodyBold.At(Type::bodyBold.size, halfOfTouch),
                                .link = Colours::ink,
                                .selected = Colours::skyDeep,
                                .underline = Colours::blue,
                                .underlineWidth = 1.5f,
                                .platePadding = {6, 5, 6, 5},
                                .plateRadius = 8,
                                .isRunningText = false}) {}

void HighlightedClickablePhrases::SetData(Data next) {
    phrases.clear();
    // Phrases without text are dropped before the places are numbered, because OnWordClicked uses
    // a place directly as an index into phrases.
    std::ranges::copy_if(next.phrases, std::back_inserter(phrases), HasText);
    HighlightedClickableText::SetData(
        {.tooltip = next.tooltip, .onHighlightedWordPressed = std::move(next.onHighlightedWordPressed)});

    std::string emptyLines;
    std::vector<Engine::TextRange> holes;
    std::vector<Place> places;
    for (const Phrase& phrase : phrases) {
        if (!places.empty()) emptyLines += "\n\n";
        // Each hole is empty and sits at the current end of the breaks: three phrases give holes
        // at 0, 2 and 4 in a text of four line breaks.
        holes.push_back({int(emptyLines.size()), 0});
        places.push_back({phrase->text.OrEmpty(), phrase->translation.OrEmpty()});
    }
    Show(HoleText::FromRanges(emptyLines, holes), std::move(places));
}

void HighlightedClickablePhrases::OnWordClicked(size_t place) {
    HighlightedClickableText::OnWordClicked(place);
    const Model::Ref<Model::Audio>& sound = phrases[place]->audio;
    // A sentence without a sound still gets selected by the base call above.
    if (sound && sound->url) sessionItemAudioController->PlayAudio(sound);
}

} // namespace Tavro::UI

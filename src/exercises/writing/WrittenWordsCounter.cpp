/*
 * Shows the number of written words beside a ring and tells the owner when the text becomes long
 * enough or too short again. SetData starts from zero, and each UpdateWordCount redraws everything
 * but reports only a change.
 */
#include "exercises/writing/WrittenWordsCounter.h"

#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {

// With a minimum of 50 and a maximum of 100, 49 is blue, 50 to 89 green, 90 to 100 sun and 101
// red. Whole numbers avoid rounding at the nine tenths: 89 * 10 is below 900, 90 * 10 isn't.
Colour ColourOfWordCount(int count, int minimum, int maximum) {
    if (count < minimum) return Colours::blue;
    if (maximum <= 0 || count * 10 < maximum * 9) return Colours::green;
    return count <= maximum ? Colours::sun : Colour::Hex(0xF74F41);
}

static constexpr float besideRing = 42;

void WrittenWordsCounter::Look(Build b) {
    progressRing = b.Pin({0, 0.5f}, {32, 32}).Ring(Colours::blue, Colours::track, 5);
    countText = b.Pin({0, 0.5f}, {}, {besideRing, 0}).Text(Type::smallBold.In(Colours::slate));
}

void WrittenWordsCounter::SetData(Data next) {
    data = std::move(next);
    // Counts as not reached without a call, so the owner should begin with that too. A threshold
    // of 0 is reported as reached straight away.
    hasReachedThreshold = false;
    UpdateWordCount(0);
}

void WrittenWordsCounter::UpdateWordCount(int count) {
    Colour colour = ColourOfWordCount(count, data.minimumWords, data.maximumWords);
    std::string number = Coloured(std::to_string(count), colour);
    bool english = data.shouldUseEnglish;
    countText->SetText(data.minimumWords > 0 ? localizationContext->GetString("Words {0}/{1}", english,
                                                                              number, data.minimumWords)
                                             : localizationContext->GetString("Words {0}", english, number));
    float room = node.rect.Width() - besideRing;
    Vec2 size = countText->PreferredSize();
    countText->node.rect.SetSize(size);
    // Shrinks a text that is too wide but never enlarges one: 104 wide in a room of 78 gives 0.75.
    countText->node.rect.SetScale(std::min(1.f, room / size.x));
    progressRing->SetFill(colour);
    // 20 of 50 words fill 0.4 of the ring. Without a minimum it is full, which also avoids
    // dividing by zero.
    progressRing->SetAmount(data.minimumWords > 0 ? std::min(1.f, float(count) / float(data.minimumWords))
                                                  : 1);

    bool reached = count >= data.requiredMinimumWordsThreshold;
    if (reached == std::exchange(hasReachedThreshold, reached)) return;
    // Calls a copy, which stays intact even if the callback sets new data. The flag is already up
    // to date by then.
    if (auto callback = data.onReachedThresholdChanged) callback(reached);
}

} // namespace Tavro::UI

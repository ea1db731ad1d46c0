#pragma once

#include "core/localisation/LocalizationContext.h"
#include "ui/View.h"

namespace Tavro::UI {

/// How many words are written, and a ring that fills up to the least there should be.
class WrittenWordsCounter : public View {
public:
    struct Data {
        int requiredMinimumWordsThreshold = 0; ///< from here on a text is accepted
        int minimumWords = 0;                  ///< that it should have; 0 is no limit
        int maximumWords = 0;                  ///< the same
        std::function<void(bool)> onReachedThresholdChanged;
        bool shouldUseEnglish = false;
    };
    /// Begins with no words.
    void SetData(Data next);
    void UpdateWordCount(int count);
    bool HasReachedThreshold() const { return hasReachedThreshold; }

private:
    void Look(Build b) override;

    Inject<LocalizationContext> localizationContext;
    Handle<Meter> progressRing;
    Handle<Label> countText;
    Data data;
    bool hasReachedThreshold = false;
};

/// Too few, enough, nearly too many, too many.
Colour ColourOfWordCount(int count, int minimum, int maximum);

} // namespace Tavro::UI

#pragma once

#include "exercises/speaking/AnswerRevealerSpeaking.h"
#include "model/content/Shared.h"

namespace Tavro::UI {

/// A sentence in which braces mark the letters of the sounds to practise: "I'm {v}ery happy". It tells how
/// each of them was said, and makes room for a tip below it. It is as high as its texts.
class AnswerRevealerPronunciation : public AnswerRevealerSpeaking {
public:
    std::function<void()> onUnderlineClick;

    /// Before a try. The first sound may stand alone until `ShowSentence`.
    void SetAnswerPronunciation(const Model::TranslatedString& answer, bool onlyFirstSound = false);
    Tween ShowSentence();
    /// Right as a whole, or with nothing marked any more.
    void SetAnswerPronunciation(Model::SessionItemResultCode code, const Model::TranslatedString& answer);
    /// By what was heard for each sound: "Correct", "Unclear" or a kind of mistake. Unclear ones get a line
    /// that can be touched. Sounds about which nothing is known stay neutral.
    void SetAnswerPronunciation(const Model::List<Model::Text>& predictions,
                                const Model::TranslatedString& answer);

    /// The translation gives way.
    void Shrink(float seconds);
    void Expand();

    /// To listen to the model.
    Node& Discs() const { return *discs; }
    Handle<ListenButton> slowAudioButton;

private:
    void Look(Build b) override;

    using MarkupOfSound = std::function<std::string(size_t sound, const std::string& letters)>;
    void Show(const Model::TranslatedString& answer, const MarkupOfSound& markupOf);
    void FitLetters();
    void UnderlineUnclear();
    void ShowContent(bool shown);
    float TranslationShown() const { return translationShown; }
    void SetTranslationShown(float share);

    Handle<Label> firstSound;
    TweenSlot entrance;
    Handle<Node> underlines;
    float translationShown = 1;
    TweenSlot translationChange;
};

} // namespace Tavro::UI

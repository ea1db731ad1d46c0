/*
 * Shows a sentence whose marked letters are coloured by how each sound was said, with its
 * translation below. The SetAnswerPronunciation overloads all go through Show, which asks a
 * function for the markup of each sound; they differ in that function and in the colours around
 * it. The one for before a try also fits the letter size, which the others keep, and may leave the
 * first sound alone until ShowSentence. Unclear sounds are written as links, whose places
 * UnderlineUnclear then uses for its lines. The share of the translation on show outlasts a change
 * of text.
 */
#include "exercises/speaking/AnswerRevealerPronunciation.h"

#include "core/text/HoleText.h"
#include "engine/draw/Group.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "engine/text/Markup.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonNoLinkedGraphic.h"

#include <algorithm>

namespace Tavro::UI {

using Model::SessionItemResultCode;

static constexpr Type sentenceType = Type::h2.At(21, 30);
static constexpr float sentenceToTranslation = 6;
static constexpr float textWidth = 271;
static constexpr float mostHeight = 168; // of both texts
static constexpr Vec2 shortestLine{14, 3};

void AnswerRevealerPronunciation::Look(Build b) {
    node.Add<LayoutElement>().SetFlexible({1, -1});
    node.Add<VerticalGroup>();
    AddPanel(b);
    slowAudioButton = AddDisc("ListenSlowly", Icons::slowDown);
    fullAnswerText->node.Parent()->Get<VerticalGroup>()->SetSpacing(0);
    answerText->SetMargins({.top = sentenceToTranslation});
    answerText->node.Add<Engine::Group>();

    firstSound =
        Build(*panel).Inset({}).Named("FirstSound").Text(Type::h2.At(72, 90).In(Colours::blue).Centred());
    firstSound->SetPlace(TextPlace::Middle);
    // The layout passes over the big letters, so they lie on the panel without making it higher.
    firstSound->node.GetOrAdd<LayoutElement>().SetIgnored(true);
}

// ---- The entrance

Tween AnswerRevealerPronunciation::ShowSentence() {
    constexpr float step = 0.1f;
    Node& sound = firstSound->node;
    Sequence change;
    // The sound shrinks to 0.75, then grows to 1.25 while it fades, and after 0.2 s in all gives
    // way to the sentence.
    change.Append(DOScale(sound, 0.75f, step));
    change.Append(DOScale(sound, 1.25f, step)).Join(DOFade(*firstSound, 0.1f, step));
    change.Call([this] { ShowContent(true); });
    entrance = Play(change);
    return change;
}

void AnswerRevealerPronunciation::ShowContent(bool shown) {
    firstSound->node.SetActive(!shown);
    // The parts turn transparent but stay active, so they keep their room and the panel doesn't
    // jump when the sentence appears.
    for (Node* part : {&*discs, fullAnswerText->node.Parent()})
        part->GetOrAdd<Engine::Group>().SetAlpha(shown);
}

// ---- The sentence

void AnswerRevealerPronunciation::Show(const Model::TranslatedString& answer, const MarkupOfSound& markupOf) {
    auto sentence = HoleText::FromBraces(EscapeMarkup(*answer.target));
    SetTexts(sentence.Fill([&](size_t sound) { return markupOf(sound, sentence.Inner(sound)); }),
             EscapeMarkup(answer.translation.OrEmpty()));
    // The height set for a part of the translation depends on its text, so it has to be worked out
    // again for the new one.
    SetTranslationShown(translationShown);
    // The old lines were placed by the old letters.
    if (underlines) underlines->Destroy();
}

void AnswerRevealerPronunciation::SetAnswerPronunciation(const Model::TranslatedString& answer,
                                                         bool onlyFirstSound) {
    Show(answer, [](size_t, auto& letters) { return Coloured(letters, Colours::blue); });
    // Measures the texts, so it has to come after Show has set them.
    FitLetters();
    Turn(background, Colours::sky);
    Turn(translationColour, Colours::slate);

    // An entrance still running would go on changing the scale and alpha set below.
    entrance = Tween();
    // Taken from the unescaped sentence, since plain text needs no escaping.
    firstSound->SetPlainText(HoleText::FromBraces(*answer.target).Inner(0));
    firstSound->SetAlpha(1);
    firstSound->node.rect.SetScale(1);
    ShowContent(!onlyFirstSound);
}

void AnswerRevealerPronunciation::SetAnswerPronunciation(SessionItemResultCode code,
                                                         const Model::TranslatedString& answer) {
    bool correct = code == SessionItemResultCode::Correct;
    // Any code but Correct leaves the letters in ink, like the rest of the sentence.
    Show(answer,
         [&](size_t, auto& letters) { return Coloured(letters, correct ? Colours::green : Colours::ink); });
    Turn(background, correct ? Colours::mint : Colours::sky);
    Turn(translationColour, correct ? Colours::leaf : Colours::slate);
}

void AnswerRevealerPronunciation::SetAnswerPronunciation(const Model::List<Model::Text>& predictions,
                                                         const Model::TranslatedString& answer) {
    Show(answer, [&](size_t sound, auto& letters) -> std::string {
        // With two predictions for three sounds, the third keeps its letters without a colour.
        if (sound >= predictions.size()) return letters;
        // The link isn't there to lead anywhere; it lets UnderlineUnclear find where the letters
        // ended up.
        if (predictions[sound] == "Unclear") return "<link=unclear>" + letters + "</link>";
        return Coloured(letters, predictions[sound] == "Correct" ? Colours::green : Colours::red);
    });
    UnderlineUnclear();
}

void AnswerRevealerPronunciation::FitLetters() {
    constexpr float smallest = 0.6f;
    float scale = 1;
    // Each round starts from the unscaled sizes, so the steps don't build on each other and a
    // short sentence gets its full size back. The sentence is tried at 21, 19.95, 18.9 and so on,
    // the translation by the same factor, until both fit or the scale nears the smallest. A very
    // long text may then still be too high.
    do {
        fullAnswerText->SetStyle(Resized(sentenceType, sentenceType.size * scale));
        answerText->SetStyle(Resized(answerText->Style(), Type::body.size * scale));
        scale -= 0.05f;
    } while (scale > smallest &&
             fullAnswerText->PreferredSize(textWidth).y + answerText->PreferredSize(textWidth).y >
                 mostHeight);
}

void AnswerRevealerPronunciation::UnderlineUnclear() {
    Build lines = Build(fullAnswerText->node).Box();
    underlines = lines;
    // Character boxes and the pins below are measured from different origins; taking off the
    // text's top left corner leads from one to the other.
    Vec2 corner{fullAnswerText->node.rect.Box().x, fullAnswerText->node.rect.Box().Top()};
    for (auto& sound : fullAnswerText->Layout().Links()) {
        Engine::Rect first = fullAnswerText->CharacterBox(sound.characters.first);
        // End() lies one past the last character.
        Engine::Rect last = fullAnswerText->CharacterBox(sound.characters.End() - 1);
        float width = std::max(last.Right() - first.x, shortestLine.x);
        float touchWidth = std::max(width, Space::touch);
        // The area to touch may be wider than the line, and half of the surplus goes to the left.
        // A line of 14 in an area of 44 would move it 15 to the left, which keeps the line in its
        // middle.
        Build touch = lines.Named("UnclearSound")
                          .Pin({0, 1}, {touchWidth, Space::touch},
                               {first.x - corner.x - (touchWidth - width) / 2, first.Top() - corner.y});
        auto& button = touch.Add<ButtonNoLinkedGraphic>();
        button.SetData({.onPointerClicked = onUnderlineClick});
        // The button starts at the top of the letters, so going down by their height puts the line
        // at their foot.
        Build(button.node).Pin({0.5f, 1}, {width, shortestLine.y}, {0, -first.height}).Disc(Colours::steel);
    }
}

// ---- Room for a tip

void AnswerRevealerPronunciation::Shrink(float seconds) {
    Change(translationChange, To(*this, &AnswerRevealerPronunciation::TranslationShown,
                                 &AnswerRevealerPronunciation::SetTranslationShown, 0, seconds));
}

void AnswerRevealerPronunciation::Expand() {
    // A Shrink still under way would otherwise take the translation away again.
    translationChange = Tween();
    SetTranslationShown(1);
}

void AnswerRevealerPronunciation::SetTranslationShown(float share) {
    translationShown = share;
    answerText->node.SetActive(share > 0 && !answerText->Text().empty());
    answerText->node.Get<Engine::Group>()->SetAlpha(share);
    // A share of 0.5 of a text 40 high gives 20, so the room for a tip grows evenly as the
    // translation fades.
    float height = share < 1 ? share * answerText->PreferredHeight() : -1; // -1 is its own
    answerText->node.Get<LayoutElement>()->SetPreferredHeight(height);
}

} // namespace Tavro::UI

/*
 * Shows a sentence with gaps above its translation on a speech plate, and tells the verdict by a
 * disc and the plate's colour. SetData starts each item without a verdict; ShowVerdict may then be
 * called as often as the exercise needs. The check at the end is shared by the exercises that use
 * the panel.
 */
#include "exercises/sentence/SentencePanel.h"

#include "core/log/Logger.h"
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "lesson/CentredTexts.h"

namespace Tavro::UI {

void SentencePanel::Look(Build b) {
    Build panel = CentredTexts(b, {.plate = Plate::Speech(Colours::sky, false, Radius::sheet),
                                   .padding = Edges::Sides(24, 32),
                                   .gap = 12});
    plate = *panel.Target().Get<Shape>();
    sentence = panel.Add<AnswerRevealerSentence>();
    translation = panel.Text(Type::body.In(Colours::slate));
    disc = VerdictDisc::Over(panel);
}

void SentencePanel::SetData(std::string_view placeholder, const std::string& text) {
    sentence->SetInitial(placeholder);
    translation->SetPlainText(text);
    translation->node.SetActive(!text.empty());
    ShowVerdict(VerdictDisc::None);
}

void SentencePanel::ShowVerdict(int verdict) {
    disc->Show(verdict);
    // Incorrect and None both give the sky plate; only the disc tells them apart.
    Change(plate.change, plate.To(verdict == VerdictDisc::Correct ? Colours::mint : Colours::sky, 0.1f));
}

const char* FaultInSentence(const Model::Text& placeholder,
                            const Model::Ref<Model::TranslatedString>& answer) {
    if (HoleText::FromBraces(placeholder.OrEmpty()).Count() == 0) return "no gaps";
    static constexpr Logger log("FaultInSentence");
    // A missing translation is worth a warning but doesn't keep the item from being shown.
    if (!answer || answer->translation.OrEmpty().empty()) log.Warning("A sentence without translation");
    return nullptr;
}

} // namespace Tavro::UI

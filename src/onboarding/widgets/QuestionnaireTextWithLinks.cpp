#include "onboarding/widgets/QuestionnaireTextWithLinks.h"

#include "engine/text/Label.h"
#include "ui/UIExtensions.h"
#include "ui/pages/PageColumn.h"
#include "ui/widgets/LabelClickableLinks.h"

namespace Tavro::UI {

// ---- QuestionnaireTextWithLinks

void QuestionnaireTextWithLinks::Look(Build b) {
    label = TextColumn(b).Text(Type::body.In(Colours::slate));
    node.Add<TouchArea>();
}

void QuestionnaireTextWithLinks::SetData(Data next) {
    links = std::move(next.links);
    std::vector<LinkWord> words;
    for (auto& link : links)
        words.push_back({link.phrase, {}, "<u>" + Coloured("{0}", Colours::blue) + "</u>"});
    label->SetText(LinkWords(next.text, words));
}

void QuestionnaireTextWithLinks::OnPointerClick(Pointer& pointer) {
    auto index = TouchedWord(*label, pointer);
    if (!index) return;
    log.Verbose("Link id: {id}", *index);
    // The text comes from a server and may have links of its own.
    if (*index >= links.size()) return log.Error("Link id out of handler array bounds");
    if (auto callback = links[*index].onClicked) callback();
}

// ---- QuestionnaireTermsAndPrivacyPolicy

void QuestionnaireTermsAndPrivacyPolicy::Look(Build b) {
    Node& line = TextColumn(b).Text(Type::small.In(Colours::slate)).node;
    line.Add<TouchArea>();
    line.Add<LabelClickableLinks>(
        std::vector<LabelClickableLinks::LinkInfo>{
            {.word = Tr("Terms of use"),
             .wordStyle = "<u>{0}</u>",
             .linkedAction = [this] { externalUrls->OpenTermsOfUse(); }},
            {.word = Tr("Privacy policy"),
             .wordStyle = "<u>{0}</u>",
             .linkedAction = [this] { externalUrls->OpenPrivacyPolicy(); }}},
        Tr("By continuing you accept the {0} and the {1}."));
}

} // namespace Tavro::UI

#include "onboarding/widgets/QuestionnaireTextWithLinks.h"

#include "core/device/ExternalUrls.h"
#include "engine/scene/Stage.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"
#include "ui/widgets/LabelClickableLinks.h"

#include <charconv>

namespace Tavro::UI {

void QuestionnaireTextWithLinks::Look(Build b) {
    label = b.Column({.width = Space::textWidth}).Text(Type::body.In(Colours::slate));
}

void QuestionnaireTextWithLinks::SetData(Data next) {
    data = std::move(next);
    std::vector<LinkWord> words;
    for (auto& link : data.links)
        words.push_back({link.phrase, link.phrase, "<u>" + Coloured(link.phrase, Colours::blue) + "</u>"});
    label->SetText(LinkWords(data.text, words));
}

void QuestionnaireTextWithLinks::OnPointerClick(Pointer& pointer) {
    const TextLink* link = label->LinkAt(pointer.position);
    if (!link) return;
    log.Verbose("Link id: {id}", link->id);
    size_t index = data.links.size();
    std::from_chars(link->id.data(), link->id.data() + link->id.size(), index);
    if (index >= data.links.size()) {
        log.Error("Link id out of handler array bounds");
        return;
    }
    if (auto callback = data.links[index].onClicked) callback();
}

void QuestionnaireTermsAndPrivacyPolicy::Look(Build b) {
    auto urls = node.stage.container.Get<ExternalUrls>();
    Label& line = b.Column({.width = Space::textWidth}).Text(Type::small.In(Colours::slate));
    line.node.Add<LabelClickableLinks>(
        std::vector<LabelClickableLinks::LinkInfo>{{.word = Tr("Terms of use"),
                                                    .wordStyle = "<u>{0}</u>",
                                                    .linkedAction = [urls] { urls->OpenTermsOfUse(); }},
                                                   {.word = Tr("Privacy policy"),
                                                    .wordStyle = "<u>{0}</u>",
                                                    .linkedAction = [urls] { urls->OpenPrivacyPolicy(); }}},
        Tr("By continuing you accept the {0} and the {1}."));
}

} // namespace Tavro::UI

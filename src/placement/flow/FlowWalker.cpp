#include "placement/flow/FlowWalker.h"

#include "placement/screens/MakePage.h"
#include "ui/pages/FollowPages.h"

#include <algorithm>

namespace Tavro::UI {

static constexpr float firstPageSettles = 0.3f;

FlowWalker::FlowWalker(int firstPageId) : firstPageId(firstPageId) {
    layer = Build(scenes->Persistent()).Add<FlowLayer>();
    layer->node.SetSiblingIndex(popupCanvas->Parent().SiblingIndex());
}

FlowWalker::~FlowWalker() {
    if (layer) layer->node.Destroy();
}

// ---- The first page

bool FlowWalker::Begin(int itemId, bool canLeave) {
    auto item = Find(itemId);
    if (!item || !IsShown(*item)) {
        log.Error("A flow begins at {item}, which has no page", itemId);
        return false;
    }
    questionPages = FollowPages(firstPageId, [this](int page) {
        auto found = Find(page);
        return found && !found->options.empty() ? found->options.front().followUpQuestion : 0;
    });
    while (!questionPages.empty()) {
        auto last = Find(questionPages.back());
        if (last && !last->options.empty()) break;
        questionPages.pop_back();
    }
    layer->Open();
    layer->topBar->SetData({.onBack = [this] { OnBack(); }});
    layer->topBar->HideInstantly();
    if (canLeave && itemId != IntroFlowId()) {
        layer->topBar->SlideInPrimaryButtons(false, true);
        layer->topBar->ShowBackButton(true);
    }
    Show(*item, [this](Screen& page) {
        layer->pages->SetInitialScreen(page);
        TellArrived(page);
    });
    return true;
}

Routine FlowWalker::TellArrived(Handle<Screen> page) {
    co_await Seconds(firstPageSettles);
    if (page) page->OnAnimatedIn();
}

void FlowWalker::ShowLogoAnimation() {
    layer->animatedLogo->Inverse([] { log.Verbose("Logo animation done"); });
}

// ---- From page to page

bool FlowWalker::IsShown(const FlowItem& item) const {
    return item.type && CanShow(*item.type);
}

static std::string ImageOf(const FlowItem& item) {
    return item.image ? item.image->url.OrEmpty() : std::string();
}

void FlowWalker::MoveToNext(int nextId, int optionId) {
    log.Information("Moving to question: {next}", nextId);
    auto current = Find(currentQuestionId);
    if (Ends(current, optionId)) return;
    nextId = Redirect(nextId);
    auto next = Find(nextId);
    if (!next || !IsShown(*next)) return Leave(current, nextId, optionId);

    bool samePicture = next->image && current && ImageOf(*current) == ImageOf(*next);
    Show(*next, [this, samePicture](Screen& page) {
        if (samePicture)
            layer->pages->FadeToScreen(page);
        else
            layer->pages->MoveToScreen(page);
    });
}

/// A page that can show the next item itself stays.
void FlowWalker::Show(const FlowItem& item, const std::function<void(Screen&)>& moveTo) {
    currentQuestionId = item.id;
    UpdateFlowId(item.id);
    UpdateProgress(item.id);
    auto data = DataFor(item);
    auto* present = dynamic_cast<ScreenStartingLevelBase*>(currentScreen.Get());
    if (present && present->UpdateData(data)) return;
    Screen& page = MakePage(layer->pages->node, std::move(data));
    currentScreen = page;
    moveTo(page);
}

void FlowWalker::UpdateProgress(int itemId) {
    TopBarProgress& bar = *layer->topBar;
    auto found = std::ranges::find(questionPages, itemId);
    if (found == questionPages.end()) return bar.ShowProgress(false);
    if (!bar.IsBackButtonVisible()) bar.ShowBackButton(true);
    bar.ShowProgress(itemId != firstPageId);
    bar.SetProgress(float(found - questionPages.begin()) / float(questionPages.size()));
}

} // namespace Tavro::UI

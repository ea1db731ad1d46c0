/*
 * Walks a learner through numbered pages. Start shows the first one, and each answer then comes
 * back through the guarded callback that DataFor puts into the page's data, so that MoveToNext can
 * look up the next item and either show it or call Leave. Show is the one place where the current
 * number, the top bar and the page change, and it does so in that order. The derived class
 * supplies the items and decides where an answer leads.
 */
#include "placement/flow/FlowWalker.h"

#include "placement/screens/MakePage.h"
#include "session/AuthenticateUser.h"
#include "ui/pages/FollowPages.h"

#include <algorithm>

namespace Tavro::UI {

static constexpr int firstFlow = 11;
static constexpr float firstPageSettles = 0.3f;

FlowWalker::FlowWalker(int firstPageId) : firstPageId(firstPageId) {
    layer = Build(layers->Get(UI::Layer::Flows)).Add<FlowLayer>();
    // However the learner's session has ended.
    activeScene->scene.Subscribe(life, [this](Scene scene) {
        if ((scene == Scene::SignupScene || scene == Scene::SceneChanger) && layer) layer->Clear();
    });
}

FlowWalker::~FlowWalker() {
    // The handle may be empty by now, as the node can go before its owner does.
    if (layer) layer->node.Destroy();
}

// ---- The first page

bool FlowWalker::Start(int itemId) {
    if (itemId == 0) itemId = firstFlow;
    layer->Open();
    // With no present page, Show has nothing to update and has to build a new one.
    currentScreen = nullptr;
    auto item = Find(itemId);
    if (!IsShown(item)) {
        log.Error("A flow begins at {item}, which has no page", itemId);
        onMoveBackToDashboard();
        return false;
    }
    FindQuestionPages();
    // This isn't final: when the intro page hides the button, UpdateTopBar brings it back on the
    // first questionnaire page.
    showsBack = onBackButton && itemId != IntroFlowId();
    layer->topBar->SetData({.onBack = [this] { OnBack(); }, .backIcon = Icons::back});
    layer->topBar->SlideInPrimaryButtons(false, true);
    if (!showsBack) layer->topBar->HideInstantly();

    Show(*item);
    layer->pages->SetInitialScreen(*currentScreen);
    // No move between pages announces the first one, so it is told here that it has arrived, 0.3
    // seconds later.
    layer->answering.After(firstPageSettles, [page = currentScreen] { page->OnAnimatedIn(); });
    return true;
}

void FlowWalker::ShowLogoAnimation() {
    layer->animatedLogo->Inverse([] { log.Verbose("Logo animation done"); });
}

// ---- From page to page

static std::string ImageOf(const FlowItem& item) {
    return item.image ? item.image->url.OrEmpty() : std::string();
}

void FlowWalker::MoveToNext(int nextId, int optionId) {
    if (!layer->answering.Finish()) return; // a second tap
    log.Information("Moving to question: {next}", nextId);
    // Looked up before Show overwrites currentQuestionId; Redirect, Leave and the picture
    // comparison all need the page that was answered.
    auto current = Find(currentQuestionId);
    nextId = Redirect(current, nextId, optionId);
    auto next = Find(nextId);
    // Leave gets the number after Redirect, not the one that the page passed in.
    if (!IsShown(next)) return Leave(current, nextId, optionId);

    // Two pages without a picture don't count as having the same one, so they slide instead of
    // fading.
    bool samePicture = current && !ImageOf(*next).empty() && ImageOf(*current) == ImageOf(*next);
    if (!Show(*next))
        tavroEventSystem->IgnoreDoubleTap();
    else if (samePicture)
        layer->pages->FadeToScreen(*currentScreen);
    else
        layer->pages->MoveToScreen(currentScreen);
}

bool FlowWalker::Show(const FlowItem& item) {
    currentQuestionId = item.id;
    UpdateFlowId(item.id);
    // Comes before DataFor, which copies showsBack and showsProgress into the page's data.
    UpdateTopBar(item.id);
    layer->answering.Begin();
    auto data = DataFor(item);
    auto* present = dynamic_cast<ScreenStartingLevelBase*>(currentScreen.Get());
    // The data is passed on intact here and moved only below, once the present page has declined
    // it.
    if (present && present->UpdateData(data)) return false;
    currentScreen = MakePage(layer->pages->node, std::move(data));
    return true;
}

ScreenStartingLevelBase::Data FlowWalker::DataFor(const FlowItem& item) {
    ScreenStartingLevelBase::Data data{
        .question = item,
        .nextQuestion = layer->answering.Guard([this](int next, int option) { MoveToNext(next, option); }),
        .replaceTags = [this](const std::string& text) { return ReplaceTags(text); },
        .sltV4 = authenticateUser->IsSLTv4Plus(),
        .showsBack = showsBack,
        .showsProgress = showsProgress};
    Complete(data);
    return data;
}

void FlowWalker::OnBack() {
    if (!layer->answering.Finish()) return;
    onBackButton();
    layer->topBar->ShowBackButton(false);
}

// ---- The top bar

static bool Asks(const std::optional<FlowItem>& item) {
    return item && !item->options.empty();
}

/// As those see them who always choose the first option.
void FlowWalker::FindQuestionPages() {
    questionPages = FollowPages(Asks(Find(firstPageId)) ? firstPageId : 0, [this](int page) {
        // Relies on Asks having accepted the page before it is followed: only then are there an
        // item and a first option to read.
        int next = Find(page)->options.front().followUpQuestion;
        return Asks(Find(next)) ? next : 0;
    });
}

void FlowWalker::UpdateTopBar(int itemId) {
    TopBarProgress& bar = *layer->topBar;
    // A range, not a search: with pages 61, 62 and 64, item 63 counts as a question too, though
    // the first options never lead there.
    bool isQuestion = !questionPages.empty() && itemId >= firstPageId && itemId <= questionPages.back();
    showsProgress = isQuestion && itemId != firstPageId;
    bar.ShowProgress(showsProgress);
    if (!isQuestion) return;
    if (!showsBack && onBackButton) {
        showsBack = true;
        bar.ShowBackButton(true);
    }
    // Counts the pages before this one. With pages 61, 62 and 64, item 64 has two behind it and
    // the bar stands at 2/3; it doesn't reach 1 on the last question.
    auto done = std::ranges::count_if(questionPages, [=](int page) { return page < itemId; });
    bar.SetProgress(float(done) / float(questionPages.size()));
}

} // namespace Tavro::UI

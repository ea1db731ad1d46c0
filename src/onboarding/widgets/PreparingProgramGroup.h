#pragma once

#include "model/service/QuestionnaireLeaves.h"
#include "ui/widgets/Progress.h"

namespace Tavro::UI {

class AnimatedTextDots;

/// Which of so many titles belongs to this share of a bar; nothing for a full one.
std::optional<size_t> TitleAt(float progress, size_t titles);

/// One thing that is being prepared.
class PreparingProgramItem : public ProgressBase {
public:
    struct Data {
        Model::Ref<Model::QuestionnairePreparingProgramItem> content;
        std::function<void(const std::string&)> onTitleChanged;
    };
    void SetData(Data next);
    Tween AnimateToFull();
    void SetProgressAndUpdateTitle(float progress);
    void SetProgress(float progress) override;

private:
    void Look(Build b) override;

    Inject<AnimationSpeedupCheck> animationSpeedupCheck;
    Handle<Label> label;
    Handle<Label> percentageText;
    std::optional<size_t> currentTitle;
    std::optional<Colour> textColour; ///< if the server has an own one
    Data data;
};

/// Bars that fill one after the other, and a title that tells what happens.
class PreparingProgramGroup : public View {
public:
    struct Data {
        Model::List<Model::Ref<Model::QuestionnairePreparingProgramItem>> items;
        std::function<void()> onFinished;
    };
    void SetData(const Data& data);

private:
    void Look(Build b) override;
    void ShowTitle(const std::string& title);

    Handle<Label> titleText;
    Handle<AnimatedTextDots> dots;
    Handle<Node> contentParent;
    TweenSlot loadingSequence;
};

} // namespace Tavro::UI

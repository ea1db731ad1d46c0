#pragma once

#include "lesson/screens/ScreenLessonStartBase.h"
#include "model/content/Envelope.h"
#include "session/state/PersonalizedDashboardState.h"
#include "ui/AudioEffectController.h"
#include "ui/theme/Art.h"

namespace Tavro::UI {

class SkillBasedCompleted;
class SkillBasedLessonIcon;

/// The splash of a lesson that trains one skill area. The same page says in the end that it is completed.
class ScreenLessonSkillBased : public ScreenLessonStartBase {
public:
    struct Data {
        std::string title; ///< the completed page takes the one from the start
        Model::SkillArea skillArea = Model::SkillArea::Vocabulary;
        std::function<void()> onClickedNext;
        std::function<void()> onClickedBack;
        std::function<void()> onCantListenOrSpeakNow;
        Model::Ref<Model::SessionSplash> sessionSplash;
        bool isCompleted = false;
    };
    void SetData(Data next);

    void HideSkeleton() override;
    void OnClickedGetStarted() override;
    void OnAnimatingIn() override { Appear(); }

private:
    void LookOfContent(Build b) override;
    void ShowStart();
    void ShowEnd();
    std::string Title() const;
    void SetPoints();
    void AddList(std::string heading, const Model::List<Model::Text>& points);
    std::string WithAreaName(std::string point) const;
    void AddParagraph(const std::string& text);
    void SetCantButton();
    std::string ViewName() const;
    void Appear();
    Routine PlayLessonComplete();

    Inject<PersonalizedDashboardState> personalizedDashboardState;
    Inject<AudioEffectController> audioEffectController;
    Inject<Art> art;

    Handle<Node> content;
    Handle<Picture> headerImage; ///< in the moon's place
    Handle<SkillBasedLessonIcon> skillBasedLessonIcon;
    Handle<Label> title;
    Handle<ButtonText> cantListenOrSpeak;
    Handle<SkillBasedCompleted> skillBasedCompleted; ///< takes the place of all that in the end
    Handle<Node> bulletPoints;                       ///< of either

    TweenSlot pictureFade;
    RoutineSlot delayedLessonCompleteSound;
    TweenSlot buttonRise;
    Data data;
};

} // namespace Tavro::UI

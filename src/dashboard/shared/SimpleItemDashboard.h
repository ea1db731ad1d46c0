#pragma once

#include "engine/inject/Inject.h"
#include "model/content/Shared.h"
#include "ui/View.h"

namespace Tavro::UI {

class AudioEffectController;
class ButtonBase;
class ImageContainerFetched;
class ImageUrlResolver;
class Invitation;
class TavroEventSystem;

/// The card of something that a tap starts: its name beside its picture, a check once it is done, a lock
/// until its time has come.
class SimpleItemDashboard : public View {
public:
    void UpdateState(bool completed, bool locked, const Model::Ref<Model::Image>& itemImage,
                     const std::string& name);
    /// Overrides call this one, too.
    virtual void OnClickCourse();

protected:
    void Look(Build b) override;
    /// Where the invitation points.
    Node& CourseMainInfoRect() const { return *mainInfoRect; }

    Handle<Label> courseName; ///< what stands below it in its column is centred with it
    Handle<Node> courseCompletedTickmark;
    Handle<Shape> plate;
    Handle<ImageContainerFetched> imageContainerFetched;
    Handle<ButtonBase> badgeGroup;
    Handle<Invitation> invitation;

private:
    Handle<Node> mainInfoRect;
    Handle<Node> lockImage;

    Inject<TavroEventSystem> tavroEventSystem;
    Inject<AudioEffectController> audioEffectController;
    Inject<ImageUrlResolver> imageUrlResolver;
};

} // namespace Tavro::UI

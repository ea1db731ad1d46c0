#include "dashboard/shared/SimpleItemDashboard.h"

#include "dashboard/shared/CardLook.h"
#include "dashboard/shared/Invitation.h"
#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "media/pictures/ImageUrlResolver.h"
#include "ui/controls/ButtonNoLinkedGraphic.h"
#include "ui/screens/TavroEventSystem.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI {

void SimpleItemDashboard::Look(Build b) {
    node.rect.SetSize(CardLook::size);
    node.Add<LayoutElement>().SetPreferred(CardLook::size);
    plate = b.Fill(Plate::card);
    Build window = b.Named("Picture").Box();
    window.Target().Add<Mask>(Corners::All(Radius::card));
    imageContainerFetched =
        window.Pin({0.5f, 1}, {CardLook::size.x, CardLook::pictureHeight}, {0, CardLook::pictureUp})
            .Add<ImageContainerFetched>();
    window.Fill({.gradient = CardLook::fade});

    courseName = CardLook::Texts(b).Text(CardLook::name);
    courseCompletedTickmark = CardLook::Tick(b);
    lockImage = b.At(293, 18, 24, 24).Named("Locked").Icon(Icons::locked, Colours::rest, 18).node;
    mainInfoRect = b.Box();
    badgeGroup = node.Add<ButtonNoLinkedGraphic>(false);
    badgeGroup->SetData({.onPointerClicked = [this] { OnClickCourse(); }});
    invitation = node.Add<Invitation>(*mainInfoRect);
}

void SimpleItemDashboard::UpdateState(bool completed, bool locked, const Model::Ref<Model::Image>& itemImage,
                                      const std::string& name) {
    lockImage->SetActive(locked);
    courseCompletedTickmark->SetActive(completed);
    badgeGroup->SetInteractable(!completed && !locked);
    courseName->SetPlainText(name);
    if (!itemImage) return;
    if (auto url = imageUrlResolver->UrlForImage(itemImage); !url.empty())
        imageContainerFetched->LoadFromUrl(url);
}

void SimpleItemDashboard::OnClickCourse() {
    tavroEventSystem->BlockWhileLeaving();
    audioEffectController->PlayClick(true);
}

} // namespace Tavro::UI

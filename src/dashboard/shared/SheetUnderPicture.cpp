#include "dashboard/shared/SheetUnderPicture.h"

#include "engine/draw/Picture.h"
#include "engine/scene/Stage.h"
#include "ui/widgets/ImageContainerFetched.h"
#include "ui/widgets/KeepsToTop.h"

namespace Tavro::UI {

static constexpr float pictureHeight = 262;
static constexpr float sheetTop = 228;

SheetUnderPicture::SheetUnderPicture(Build page)
    : picture(page.Sized(Stage::canvasWidth, sheetTop)
                  .Box()
                  .Pin({0.5f, 1}, {Stage::canvasWidth, pictureHeight})
                  .Add<ImageContainerFetched>()),
      sheet(page.Column({.plate = BoxStyle{.fill = Colours::air, .corners = Corners::Top(Radius::sheet)},
                         .padding = {Space::cardMargin, 20, Space::cardMargin, 0}})) {
    picture.GetImageRef().node.Add<KeepsToTop>(); // what else stands on the picture keeps its size
}

} // namespace Tavro::UI

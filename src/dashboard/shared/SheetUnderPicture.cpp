#include "dashboard/shared/SheetUnderPicture.h"

#include "engine/scene/Stage.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI {

static constexpr float pictureHeight = 262;
static constexpr float sheetTop = 228;

SheetUnderPicture::SheetUnderPicture(Build page)
    : picture(page.Sized(Stage::canvasWidth, sheetTop)
                  .Box()
                  .Pin({0.5f, 1}, {Stage::canvasWidth, pictureHeight})
                  .Add<ImageContainerFetched>()),
      sheet(page.Column({.plate = BoxStyle{.fill = Colours::air, .corners = Corners::Top(Radius::sheet)},
                         .padding = {Space::cardMargin, 20, Space::cardMargin, 0}})) {}

} // namespace Tavro::UI

#include "ui/screens/Screen.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/scene/Stage.h"

#include <cstdlib>
#include <cxxabi.h>
#include <map>
#include <typeindex>

namespace Tavro::UI {
namespace {

constexpr float longScreen = 2;
constexpr float backgroundShift = 23;

std::string PlainClassName(const std::type_info& type) {
    char* text = abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr);
    std::string name = text ? text : type.name();
    std::free(text);
    return name.substr(name.rfind(':') + 1);
}

} // namespace

std::string_view Screen::ClassName() const {
    static std::map<std::type_index, std::string> names;
    std::string& name = names[typeid(*this)];
    if (name.empty()) name = PlainClassName(typeid(*this));
    return name;
}

void Screen::OnCreated() {
    node.rect.Fill();
    page = node.Add<Shape>(Plate::page);
    Build holder = Build(node).Named("SafeAreaHolder").Box();
    safeArea = holder.Target().Add<Engine::Group>();
    Look(holder);
}

void Screen::SetPage(const BoxStyle& style) {
    page->SetStyle(style);
}

void Screen::TrackScreenView(const std::string& nameOverride) {
    tavroAnalytics->ShowScreen(*this, 0, nameOverride);
    uiState->activeScreenView = ClassName();
}

void Screen::AdjustBackgroundPosition(Handle<Node> image) {
    if (!image) return;
    Vec2 screen = image->stage.CanvasSize();
    if (screen.y / screen.x > longScreen) image->rect.SetY(image->rect.Position().y - backgroundShift);
}

} // namespace Tavro::UI

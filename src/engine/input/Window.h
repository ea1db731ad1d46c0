#pragma once

#include "engine/layout/Geometry.h"
#include "engine/reactive/ErrorHearer.h"
#include "engine/reactive/Lifetime.h"

#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

struct SDL_Renderer;
struct SDL_Texture;
struct SDL_Window;
union SDL_Event;

namespace Engine {

class Stage;

struct NoDisplay : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Shows a stage on the screen and brings it touches, keys and time. On a desktop the picture keeps a phone's
/// proportions, however the window is sized.
class Window {
public:
    /// Throws `NoDisplay` with the system's reason where no window can be opened.
    Window(Stage& stage, const std::string& title);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    /// Returns when the learner closes the window.
    void Run();

private:
    /// Called while the event is being told, since a phone may stop the app right after it.
    static int HearPhone(void* window, SDL_Event* event);
    void Hear(const SDL_Event& event);
    void SetFocus(bool focused);
    void HearKey(const SDL_Event& event);
    void HearFinger(const SDL_Event& event);
    void FitPicture();
    void Upload();
    void Present();
    void ShowKeyboard();
    /// Input methods show there what is composed and what they suggest.
    void TellCaret();
    /// From the window's own units, y down.
    Transform ToCanvas() const;

    Stage& stage;
    ErrorHearer errors; ///< writes them to the console; the learner goes on with all the rest
    Lifetime life;
    SDL_Window* window = nullptr;
    SDL_Renderer* renderer = nullptr;
    SDL_Texture* texture = nullptr;
    Rect picture;                                ///< in pixels of the window, y down
    Rect caret;                                  ///< as the system was told
    std::vector<std::optional<int64_t>> fingers; ///< the system's ids, by the numbers of the pointers
    bool closed = false;
    bool focused = false;
    bool exposed = true;
};

} // namespace Engine

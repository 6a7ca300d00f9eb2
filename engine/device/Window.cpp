#include "engine/device/Window.h"

#include "engine/device/SdlInput.h"
#include "engine/text/Utf8.h"

#include <SDL2/SDL.h>
#include <epoxy/gl.h>
#include <pthread.h>
#include <sys/prctl.h>

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <stdexcept>

namespace Engine {
namespace {

/// Initializes a subsystem of SDL, and shuts it down in the destructor. A window only requires the video subsystem.
class SdlSubsystem {
public:
  explicit SdlSubsystem(uint32_t flag) : m_flag(SDL_InitSubSystem(flag) == 0 ? flag : 0) {}
  SdlSubsystem(const SdlSubsystem&) = delete;
  SdlSubsystem& operator=(const SdlSubsystem&) = delete;
  ~SdlSubsystem() {
    if (m_flag) SDL_QuitSubSystem(m_flag);
  }

private:
  uint32_t m_flag;
};

template <class T> T* Check(T* created) {
  if (!created) {
    throw std::runtime_error(
        "it needs a graphics driver with OpenGL 4.5, in Debian from the packages libgl1, libegl1 and "
        "libgl1-mesa-dri: " +
        std::string(SDL_GetError()));
  }
  return created;
}

/// Returns the part of a display that the desktop's panels leave free. Returns the whole desktop if it doesn't report
/// such a part, or if the display is in a full-screen mode of another size.
SDL_Rect UsableArea(int display) {
  SDL_Rect area{}, shown{};
  SDL_DisplayMode desktop{};
  SDL_GetDisplayUsableBounds(display, &area);
  SDL_GetDisplayBounds(display, &shown);
  SDL_GetDesktopDisplayMode(display, &desktop);
  const bool isKnown = !SDL_RectEmpty(&area) && shown.w == desktop.w && shown.h == desktop.h;
  return isKnown ? area : SDL_Rect{shown.x, shown.y, desktop.w, desktop.h};
}

/// Returns how much room a window leaves for its title bar, without which the player couldn't move it. The real height
/// is only known some time after a window has appeared.
int TitleBarHeight(const SDL_Rect& area) { return area.h / 16; }

ScreenSize FitInto(const SDL_Rect& area, ScreenSize size) {
  return {std::min(size.m_width, area.w), std::min(size.m_height, area.h - TitleBarHeight(area))};
}

struct SdlDeleter {
  void operator()(SDL_Window* window) const { SDL_DestroyWindow(window); }
  void operator()(void* context) const { SDL_GL_DeleteContext(context); }
  void operator()(char* text) const { SDL_free(text); }
};

class Window : public Device {
public:
  explicit Window(const DeviceOptions&);

  bool HasWindow() const override { return true; }
  void SetScreen(ScreenSize size, bool fullScreen) override;
  void SetVerticalSync(int refreshes) override;
  void Present() override { SDL_GL_SwapWindow(m_window.get()); }
  void SetCursor(Cursor cursor) override;
  void SetMouseEndless(bool endless) override;
  std::string Clipboard() const override { return std::unique_ptr<char, SdlDeleter>(SDL_GetClipboardText()).get(); }
  void SetClipboard(const std::string& text) override { SDL_SetClipboardText(text.c_str()); }
  std::string LabelOf(Element element) const override;
  void Poll(double now, std::vector<InputEvent>& to) override;

protected:
  bool Browse(const std::string& address) override { return SDL_OpenURL(address.c_str()) == 0; }

private:
  void ShowInWindow(ScreenSize size, const SDL_Rect& area);
  void EnterFullScreen(ScreenSize size, int display, bool keepsMode);
  void ReadScreen();
  void ReadLanguage();
  void ApplyCursor();
  void HandleWindowEvent(const SDL_WindowEvent&, double time, std::vector<InputEvent>& to);

  SdlSubsystem m_video{SDL_INIT_VIDEO}, m_gamepads{SDL_INIT_GAMECONTROLLER};
  std::unique_ptr<SDL_Window, SdlDeleter> m_window;
  std::unique_ptr<void, SdlDeleter> m_context;
  SdlInput m_input;
};

Window::Window(const DeviceOptions& options) : Device(options) {
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 4);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 5);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // the window only shows the finished picture, so it needs no depth buffer
  const SDL_Rect area = UsableArea(0);
  const ScreenSize size = FitInto(area, options.m_size);
  const int x = area.x + (area.w - size.m_width) / 2;
  const int top = area.y + (area.h - TitleBarHeight(area) - size.m_height) / 2;  // of the title bar
  m_window.reset(Check(SDL_CreateWindow(options.m_title.c_str(), x, top, size.m_width, size.m_height,
                                        SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI)));
  m_context.reset(Check(SDL_GL_CreateContext(m_window.get())));

  const auto text = [](GLenum name) { return reinterpret_cast<const char*>(glGetString(name)); };
  m_info = ReadDeviceInfo();
  m_info.m_graphicsType = "OpenGL";
  m_info.m_graphicsName = text(GL_RENDERER);
  m_info.m_graphicsVendor = text(GL_VENDOR);
  m_info.m_graphicsVersion = text(GL_VERSION);
  glGetIntegerv(GL_MAX_TEXTURE_SIZE, &m_info.m_maxTextureSize);
  int major = 0, minor = 0;
  glGetIntegerv(GL_MAJOR_VERSION, &major);
  glGetIntegerv(GL_MINOR_VERSION, &minor);
  m_info.m_shaderLevel = major * 100 + minor * 10;
  ReadLanguage();
  ReadScreen();
  if (options.m_fullScreen) Window::SetScreen(options.m_size, true);
  Window::SetVerticalSync(1);
}

void Window::ReadLanguage() {
  SDL_Locale* wanted = SDL_GetPreferredLocales();
  if (wanted && wanted->language) {
    m_language = wanted->language;
    if (wanted->country) m_language += std::string("-") + wanted->country;
  }
  SDL_free(wanted);
}

void Window::ReadScreen() {
  ScreenSize size;
  SDL_GL_GetDrawableSize(m_window.get(), &size.m_width, &size.m_height);
  Device::SetScreen(size, SDL_GetWindowFlags(m_window.get()) & SDL_WINDOW_FULLSCREEN);

  const int display = std::max(SDL_GetWindowDisplayIndex(m_window.get()), 0);
  SDL_DisplayMode mode{};
  SDL_GetCurrentDisplayMode(display, &mode);
  m_screen.m_refreshRate = mode.refresh_rate > 0 ? mode.refresh_rate : 60;
  if (SDL_GetDisplayDPI(display, &m_screen.m_dotsPerInch, nullptr, nullptr) != 0) m_screen.m_dotsPerInch = 96;

  // SDL lists the largest size first, and repeats a size for each refresh rate.
  m_screen.m_sizes.clear();
  for (int i = SDL_GetNumDisplayModes(display) - 1; i >= 0; --i) {
    SDL_GetDisplayMode(display, i, &mode);
    const ScreenSize found{mode.w, mode.h};
    if (m_screen.m_sizes.empty() || m_screen.m_sizes.back() != found) m_screen.m_sizes.push_back(found);
  }
}

void Window::SetScreen(ScreenSize size, bool fullScreen) {
  if (size.m_width <= 0 || size.m_height <= 0) size = m_screen.m_size;
  if (size == m_screen.m_size && fullScreen == m_screen.m_fullScreen) return;
  const int display = std::max(SDL_GetWindowDisplayIndex(m_window.get()), 0);
  SDL_DisplayMode desktop{};
  SDL_GetDesktopDisplayMode(display, &desktop);
  const ScreenSize largest{desktop.w, desktop.h};
  // The options may have been saved on a larger screen.
  if (size.m_width > largest.m_width || size.m_height > largest.m_height) size = largest;
  if (fullScreen) {
    EnterFullScreen(size, display, size == largest);
  } else {
    // Smaller than the screen, so that the player can move the window and see others.
    if (size == largest) size = {largest.m_width * 2 / 3, largest.m_height * 2 / 3};
    const SDL_Rect area = UsableArea(display);
    ShowInWindow(FitInto(area, size), area);
  }
  ReadScreen();
}

/// Leaves the full-screen mode and centres the window, or resizes it around its centre and keeps it inside the area.
void Window::ShowInWindow(ScreenSize size, const SDL_Rect& area) {
  if (size == m_screen.m_size && !m_screen.m_fullScreen) return;
  SDL_Window* window = m_window.get();
  SDL_Rect before{0, 0, m_screen.m_size.m_width, m_screen.m_size.m_height};
  SDL_GetWindowPosition(window, &before.x, &before.y);
  if (m_screen.m_fullScreen) before = area;
  const int x = before.x + (before.w - size.m_width) / 2, y = before.y + (before.h - size.m_height) / 2;
  SDL_SetWindowFullscreen(window, 0);
  SDL_RestoreWindow(window);  // a maximized window would keep its size
  SDL_SetWindowSize(window, size.m_width, size.m_height);
  SDL_SetWindowPosition(window, std::clamp(x, area.x, area.x + area.w - size.m_width),
                        std::clamp(y, area.y + TitleBarHeight(area), area.y + area.h - size.m_height));
}

void Window::EnterFullScreen(ScreenSize size, int display, bool keepsMode) {
  SDL_Window* window = m_window.get();
  // Without a window manager, a request for full screen has no effect. So the window itself must cover the screen.
  SDL_SetWindowSize(window, size.m_width, size.m_height);
  SDL_SetWindowPosition(window, SDL_WINDOWPOS_CENTERED_DISPLAY(display), SDL_WINDOWPOS_CENTERED_DISPLAY(display));
  if (keepsMode) {
    SDL_SetWindowFullscreen(window, SDL_WINDOW_FULLSCREEN_DESKTOP);
    return;
  }
  const SDL_DisplayMode wanted{0, size.m_width, size.m_height, 0, nullptr};
  SDL_DisplayMode best{};
  if (SDL_GetClosestDisplayMode(display, &wanted, &best)) SDL_SetWindowDisplayMode(window, &best);
  SDL_SetWindowFullscreen(window, SDL_WINDOW_FULLSCREEN);
}

void Window::SetVerticalSync(int refreshes) {
  if (SDL_GL_SetSwapInterval(refreshes) != 0) SDL_GL_SetSwapInterval(refreshes > 0 ? 1 : 0);
  m_screen.m_verticalSync = SDL_GL_GetSwapInterval();
}

void Window::SetCursor(Cursor cursor) {
  Device::SetCursor(cursor);
  ApplyCursor();
}

void Window::SetMouseEndless(bool endless) {
  if (endless == IsMouseEndless()) return;
  Device::SetMouseEndless(endless);
  ApplyCursor();
  if (!endless) SDL_WarpMouseInWindow(m_window.get(), m_input.m_pressedAtX, m_input.m_pressedAtY);
}

void Window::ApplyCursor() {
  SDL_ShowCursor(GetCursor() == Cursor::Free && !IsMouseEndless());
  SDL_SetRelativeMouseMode(SDL_bool(GetCursor() == Cursor::Locked || IsMouseEndless()));
}

std::string Window::LabelOf(Element element) const {
  std::string_view name;
  if (KindOf(element) == ControllerKind::Keyboard) name = SDL_GetKeyName(SDL_GetKeyFromScancode(SDL_Scancode(element)));
  if (name.empty()) return Device::LabelOf(element);
  if (CountCharacters(name) > 1) return std::string(name);
  std::string capital;  // keys have capital letters, but SDL returns these for English only
  AppendCharacter(capital, ToUpper(TakeCharacter(name)));
  return capital;
}

void Window::Poll(double now, std::vector<InputEvent>& to) {
  const bool expectsText = std::exchange(m_expectsText, false);
  if (expectsText != bool(SDL_IsTextInputActive())) {
    expectsText ? SDL_StartTextInput() : SDL_StopTextInput();
    // An interrupted input method finishes its text only now, but the text field has already taken it.
    SDL_PumpEvents();
    SDL_FlushEvents(SDL_TEXTEDITING, SDL_TEXTINPUT);
  }
  for (SDL_Event event; SDL_PollEvent(&event);) {
    const int age = std::max(int(SDL_GetTicks() - event.common.timestamp), 0);
    const double time = now - age / 1000.0;
    if (event.type == SDL_QUIT) m_isClosing = true;
    if (event.type == SDL_WINDOWEVENT) HandleWindowEvent(event.window, time, to);
    m_input.Translate(event, time, to);
  }
}

void Window::HandleWindowEvent(const SDL_WindowEvent& event, double time, std::vector<InputEvent>& to) {
  InputEvent out;
  out.m_time = time;
  switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
    case SDL_WINDOWEVENT_DISPLAY_CHANGED: return ReadScreen();
    case SDL_WINDOWEVENT_FOCUS_GAINED: out.m_kind = InputKind::FocusGained; break;
    case SDL_WINDOWEVENT_FOCUS_LOST: out.m_kind = InputKind::FocusLost; break;
    default: return;
  }
  m_hasFocus = out.m_kind == InputKind::FocusGained;
  to.push_back(std::move(out));
}

}  // namespace

void ShowErrorBox(const std::string& title, std::string text) {
  constexpr size_t Width = 80;  // in characters; the dialog is as wide as its longest line
  for (size_t begin = 0; text.size() - begin > Width;) {
    const size_t space = text.rfind(' ', begin + Width);
    if (space == text.npos || space <= begin) break;
    text[space] = '\n';
    begin = space + 1;
  }
  // SDL shows the dialog in a child process, and this one can only wait for it. So signals must end both: otherwise the
  // dialog would stay open, and keep the data folder locked.
  for (const int signal : {SIGINT, SIGTERM, SIGHUP}) std::signal(signal, SIG_DFL);
  pthread_atfork(nullptr, nullptr, [] { prctl(PR_SET_PDEATHSIG, SIGTERM); });
  SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), text.c_str(), nullptr);
}

std::unique_ptr<Device> OpenWindow(const DeviceOptions& options) {
  // Pointers distinguishes mouse and fingers itself, and Input decides whether gamepads work while another window has
  // the focus. So turn off SDL's own handling.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1");

  const SdlSubsystem video(SDL_INIT_VIDEO);
  const char* driver = SDL_GetCurrentVideoDriver();
  // Without a display, SDL selects a driver that shows nothing. Tests select such a driver explicitly.
  const bool shows = driver && (std::getenv("SDL_VIDEODRIVER") ||
                                (std::string_view(driver) != "offscreen" && std::string_view(driver) != "dummy"));
  if (!shows) return nullptr;
  try {
    return std::make_unique<Window>(options);
  } catch (const std::exception& error) {
    ShowErrorBox(options.m_title, "The game can't start: " + std::string(error.what()));
    throw;
  }
}

}  // namespace Engine

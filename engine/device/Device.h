#pragma once
#include "engine/device/DeviceInfo.h"
#include "engine/device/InputEvent.h"
#include "engine/device/PhoneServices.h"

#include <memory>

namespace Engine {

/// A size in pixels.
struct ScreenSize {
  int m_width = 0, m_height = 0;
  friend bool operator==(const ScreenSize&, const ScreenSize&) = default;
};

struct Screen {
  ScreenSize m_size;
  bool m_fullScreen = false;
  std::vector<ScreenSize> m_sizes;  // possible sizes in full-screen mode, smallest first
  int m_refreshRate = 60;
  int m_verticalSync = 1;  // number of screen refreshes for each frame; 0: vertical sync is off
  float m_dotsPerInch = 96;
  /// Lower left and upper right corner of the area that no notch or rounded corner covers, in pixels from the lower
  /// left.
  Vec2 m_safeMin, m_safeMax;
};

enum class Cursor : uint8_t {
  Free,
  Hidden,  // invisible, but can be moved
  Locked,  // invisible and fixed; the mouse only reports its movement
};

struct DeviceOptions {
  std::vector<std::string> m_arguments;  // command line arguments of the program
  std::string m_title;
  ScreenSize m_size{1280, 720};
  bool m_fullScreen = false;
  bool m_headless = false;
  int m_notch = 0;  // pixels at the left of the screen that are to count as covered
};

/// Access to the computer, apart from graphics and sound: screen, cursor, clipboard, input devices. This base class has
/// no window. It only remembers what is set, so that headless programs and tests can read it back. OpenWindow returns
/// the real one. Use it on the main thread only.
class Device : public IInputSource {
public:
  /// Opens a window. Without a display, or if `m_headless` is set, returns a device without a window.
  static std::unique_ptr<Device> Open(const DeviceOptions&);

  explicit Device(const DeviceOptions& = {});

  /// Returns the command line arguments, unparsed. They can contain secrets, so don't log them.
  const std::vector<std::string>& Arguments() const { return m_arguments; }
  const DeviceInfo& Info() const { return m_info; }
  const PhoneServices& Phone() const { return m_phone; }
  /// Returns the language of the player's system, such as "pt-BR".
  const std::string& Language() const { return m_language; }

  virtual bool HasWindow() const { return false; }
  bool HasFocus() const { return m_hasFocus; }
  /// Returns whether the player closed the window, or the system asked the program to end.
  bool IsClosing() const { return m_isClosing; }

  const Screen& GetScreen() const { return m_screen; }
  /// Changes the screen mode. A size of 0 × 0 keeps the current size. If the size isn't available, the screen uses a
  /// similar one, which GetScreen returns.
  virtual void SetScreen(ScreenSize size, bool fullScreen);
  /// Sets how many pixels notches and rounded corners cover at the left and bottom, and at the right and top.
  void SetSafeAreaInsets(Vec2 lowerLeft, Vec2 upperRight);
  virtual void SetVerticalSync(int refreshes) { m_screen.m_verticalSync = refreshes; }
  /// Shows what was drawn since the last call.
  virtual void Present() {}

  Cursor GetCursor() const { return m_cursor; }
  virtual void SetCursor(Cursor cursor) { m_cursor = cursor; }

  bool IsMouseEndless() const { return m_isMouseEndless; }
  /// While `endless` is true, Pointers follows only the movements of the mouse (InputEvent::m_movement). So the edges
  /// of the screen don't stop it, and it moves equally far in a window of any size. The cursor is hidden, and reappears
  /// where the left mouse button was pressed.
  virtual void SetMouseEndless(bool endless) { m_isMouseEndless = endless; }

  virtual std::string Clipboard() const { return m_clipboard; }
  virtual void SetClipboard(const std::string& text) { m_clipboard = text; }

  /// Lets the player type text with an input method, such as one for Vietnamese or Chinese, until the next Poll. At all
  /// other times, input methods get no keys, as they keep letters such as W, A, S and D to themselves.
  void ExpectText() { m_expectsText = true; }

  /// Opens a web page in the player's browser. Returns false if the address isn't a valid web address, or if no browser
  /// could be opened.
  bool OpenAddress(const std::string& address);
  static bool IsWebAddress(std::string_view address);
  /// Opens a folder in the desktop's file manager.
  bool ShowFolder(const std::string& folder);
  /// Returns the address that was opened last, for tests.
  const std::string& OpenedAddress() const { return m_openedAddress; }

  /// Returns the label printed on a key or button.
  virtual std::string LabelOf(Element element) const;

  void Poll(double, std::vector<InputEvent>&) override {}

protected:
  virtual bool Browse(const std::string&) { return true; }

  DeviceInfo m_info;
  PhoneServices m_phone;
  Screen m_screen;
  std::string m_language = "en-US";
  bool m_hasFocus = true, m_isClosing = false, m_expectsText = false;

private:
  std::vector<std::string> m_arguments;
  Vec2 m_lowerLeftInset, m_upperRightInset;
  Cursor m_cursor = Cursor::Free;
  bool m_isMouseEndless = false;
  std::string m_clipboard, m_openedAddress;
};

}  // namespace Engine

#pragma once
#include "engine/device/DeviceInfo.h"
#include "engine/device/InputEvent.h"
#include "engine/device/PhoneServices.h"

#include <memory>

namespace Engine {

/// In pixels.
struct ScreenSize {
  int m_width = 0, m_height = 0;
  friend bool operator==(const ScreenSize&, const ScreenSize&) = default;
};

struct Screen {
  ScreenSize m_size;
  bool m_fullScreen = false;
  std::vector<ScreenSize> m_sizes;  // what a full screen can have, smallest first
  int m_refreshRate = 60;
  int m_verticalSync = 1;  // a picture lasts so many refreshes; 0: pictures don't wait for the screen
  float m_dotsPerInch = 96;
  Vec2 m_safeMin, m_safeMax;  // corners of the part that nothing covers, in pixels from the lower left
};

enum class Cursor : uint8_t {
  Free,
  Hidden,  // but moving
  Locked,  // hidden and held in place: the mouse only tells its movement
};

struct DeviceOptions {
  std::vector<std::string> m_arguments;  // the program's own
  std::string m_title;
  ScreenSize m_size{1280, 720};
  bool m_fullScreen = false;
  bool m_headless = false;
};

/// The computer around the program, apart from drawing and sound. This one has no window and only remembers what it is
/// told, so that headless runs and tests can read it back; a Window does it on a real screen. Main thread.
class Device : public IInputSource {
public:
  /// Has a window, unless none is wanted or there is no display.
  static std::unique_ptr<Device> Open(const DeviceOptions&);

  explicit Device(const DeviceOptions& = {});

  /// What the program was started with, unread: it may hold secrets, so nobody logs it as it is.
  const std::vector<std::string>& Arguments() const { return m_arguments; }
  const DeviceInfo& Info() const { return m_info; }
  const PhoneServices& Phone() const { return m_phone; }
  /// The player's own, as in "pt-BR".
  const std::string& Language() const { return m_language; }

  virtual bool HasWindow() const { return false; }
  bool HasFocus() const { return m_hasFocus; }
  /// The player has closed the window, or the system wants the program to end.
  bool IsClosing() const { return m_isClosing; }

  const Screen& GetScreen() const { return m_screen; }
  /// A size of 0 × 0 keeps the present one. The screen may take the next best; GetScreen tells.
  virtual void SetScreen(ScreenSize size, bool fullScreen);
  virtual void SetVerticalSync(int refreshes) { m_screen.m_verticalSync = refreshes; }
  /// Shows what was drawn since the last time.
  virtual void Present() {}

  Cursor GetCursor() const { return m_cursor; }
  virtual void SetCursor(Cursor cursor) { m_cursor = cursor; }

  virtual std::string Clipboard() const { return m_clipboard; }
  virtual void SetClipboard(const std::string& text) { m_clipboard = text; }

  /// Hands a web page to the player's browser. Refuses whatever isn't plainly one.
  bool OpenAddress(const std::string& address);
  static bool IsWebAddress(std::string_view address);
  /// Hands a folder to the desktop's file manager, as a "file:" address.
  bool ShowFolder(const std::string& folder);
  /// The last address that was handed on.
  const std::string& OpenedAddress() const { return m_openedAddress; }

  /// What is written on a key or button.
  virtual std::string LabelOf(Element element) const;

  void Poll(double, std::vector<InputEvent>&) override {}

protected:
  virtual bool Browse(const std::string&) { return true; }

  DeviceInfo m_info;
  PhoneServices m_phone;
  Screen m_screen;
  std::string m_language = "en-US";
  bool m_hasFocus = true, m_isClosing = false;

private:
  std::vector<std::string> m_arguments;
  Cursor m_cursor = Cursor::Free;
  std::string m_clipboard, m_openedAddress;
};

}  // namespace Engine

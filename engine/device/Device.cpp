#include "engine/device/Device.h"

#include "engine/device/Window.h"
#include "engine/log/Log.h"
#include "engine/text/Format.h"

#include <algorithm>
#include <cctype>
#include <filesystem>

namespace Engine {

std::unique_ptr<Device> Device::Open(const DeviceOptions& options) {
  if (!options.m_headless) {
    if (auto window = OpenWindow(options)) return window;
    Log(LogKind::Warning, "There is no display: going on without a window.");
  }
  return std::make_unique<Device>(options);
}

Device::Device(const DeviceOptions& options) : m_arguments(options.m_arguments) {
  m_screen.m_sizes = {{1280, 720}, {1920, 1080}};
  m_lowerLeftInset.x = float(options.m_notch);
  Device::SetScreen(options.m_size, options.m_fullScreen);
}

void Device::SetScreen(ScreenSize size, bool fullScreen) {
  if (size.m_width > 0 && size.m_height > 0) m_screen.m_size = size;
  m_screen.m_fullScreen = fullScreen;
  SetSafeAreaInsets(m_lowerLeftInset, m_upperRightInset);
}

void Device::SetSafeAreaInsets(Vec2 lowerLeft, Vec2 upperRight) {
  m_lowerLeftInset = lowerLeft;
  m_upperRightInset = upperRight;
  m_screen.m_safeMin = lowerLeft;
  m_screen.m_safeMax = Vec2{float(m_screen.m_size.m_width), float(m_screen.m_size.m_height)} - upperRight;
}

bool Device::IsWebAddress(std::string_view address) {
  const size_t scheme = address.find("://");
  if (scheme == address.npos) return false;
  std::string name(address.substr(0, scheme));
  std::transform(name.begin(), name.end(), name.begin(), [](unsigned char c) { return std::tolower(c); });
  if (name != "http" && name != "https") return false;

  // Only characters that are valid in an address are allowed. All others must be percent-encoded.
  const std::string_view rest = address.substr(scheme + 3);
  const auto allowed = [](unsigned char c) {
    return c < 128 &&
           (std::isalnum(c) || std::string_view("-._~:/?#[]@!$&'()*+,;=%").find(char(c)) != std::string_view::npos);
  };
  return !rest.empty() && std::all_of(rest.begin(), rest.end(), allowed);
}

bool Device::ShowFolder(const std::string& folder) {
  m_openedAddress = "file://";
  for (const unsigned char c : std::filesystem::absolute(folder).string()) {
    const bool isPlain = c < 128 && (std::isalnum(c) || c == '/' || c == '-' || c == '.' || c == '_');
    m_openedAddress += isPlain ? std::string(1, char(c)) : Format("%{0:X2}", c);
  }
  return Browse(m_openedAddress);
}

bool Device::OpenAddress(const std::string& address) {
  if (!IsWebAddress(address)) {
    Log(LogKind::Warning, "An address was not opened, as it is no web page.");
    return false;
  }
  m_openedAddress = address;
  return Browse(address);
}

std::string Device::LabelOf(Element element) const {
  std::string label;
  for (const char c : NameOf(element)) {
    const bool beginsWord = !label.empty() && std::islower(label.back()) && !std::islower(c);
    if (beginsWord) label += ' ';
    label += c;
  }
  return label;
}

}  // namespace Engine

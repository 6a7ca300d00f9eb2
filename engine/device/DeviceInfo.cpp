#include "engine/device/DeviceInfo.h"

#include <openssl/hmac.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <string_view>

namespace Engine {
namespace {

std::string FirstLine(const char* file) {
  std::string line;
  std::getline(std::ifstream(file), line);
  return line;
}

/// Returns the value after `key` in the first line that begins with it, without quotation marks. Empty if not found.
std::string FindValue(const char* file, std::string_view key) {
  std::ifstream in(file);
  for (std::string line; std::getline(in, line);) {
    if (!line.starts_with(key)) continue;
    const size_t from = line.find_first_not_of("\t :=\"", key.size());
    return from == line.npos ? "" : line.substr(from, line.find_last_not_of("\" ") + 1 - from);
  }
  return "";
}

long long NumberIn(const char* file) { return std::strtoll(FirstLine(file).c_str(), nullptr, 0); }

/// Returns an id derived from the system's own machine id, which must not leave the machine.
std::string MachineId() {
  static constexpr std::string_view purpose = "skaters";
  const std::string secret = FirstLine("/etc/machine-id");
  if (secret.empty()) return "";
  unsigned char hash[32];
  HMAC(EVP_sha256(), secret.data(), int(secret.size()), reinterpret_cast<const unsigned char*>(purpose.data()),
       purpose.size(), hash, nullptr);
  std::string text;
  for (int i = 0; i < 16; ++i) {
    text += "0123456789abcdef"[hash[i] >> 4];
    text += "0123456789abcdef"[hash[i] & 15];
  }
  return text;
}

}  // namespace

bool DeviceInfo::DrawsInSoftware() const {
  static constexpr std::string_view drivers[] = {"llvmpipe", "softpipe", "SwiftShader"};
  return std::ranges::any_of(drivers, [this](std::string_view name) { return m_graphicsName.find(name) != name.npos; });
}

DeviceInfo ReadDeviceInfo() {
  utsname kernel{};
  uname(&kernel);
  constexpr long long megabyte = 1 << 20;

  DeviceInfo info;
  info.m_model = FirstLine("/sys/class/dmi/id/product_name");
  info.m_name = kernel.nodename;
  info.m_id = MachineId();
  info.m_system = FindValue("/etc/os-release", "PRETTY_NAME") + " (" + kernel.sysname + " " + kernel.release + ")";
  info.m_processor = FindValue("/proc/cpuinfo", "model name");
  info.m_processorCount = int(sysconf(_SC_NPROCESSORS_ONLN));
  info.m_processorMegahertz = std::atoi(FindValue("/proc/cpuinfo", "cpu MHz").c_str());
  info.m_memoryMegabytes = int(sysconf(_SC_PHYS_PAGES) * sysconf(_SC_PAGESIZE) / megabyte);
  info.m_graphicsId = int(NumberIn("/sys/class/drm/card0/device/device"));
  info.m_graphicsVendorId = int(NumberIn("/sys/class/drm/card0/device/vendor"));
  info.m_graphicsMegabytes = int(NumberIn("/sys/class/drm/card0/device/mem_info_vram_total") / megabyte);
  return info;
}

}  // namespace Engine

#pragma once
#include <string>

namespace Engine {

/// Describes the machine, for reports and statistics. Unknown texts are empty, and unknown numbers are 0. The default
/// values are those of headless runs and tests, which are the same on every machine.
struct DeviceInfo {
  std::string m_model = "Model";
  std::string m_name = "Device";
  std::string m_type = "Desktop";
  std::string m_id = "00000000000000000000000000000000";  // identifies the machine without revealing anything about it

  std::string m_system = "Linux";
  std::string m_systemFamily = "Linux";
  std::string m_processor = "Processor";
  int m_processorCount = 4;
  int m_processorMegahertz = 2000;
  int m_memoryMegabytes = 4096;

  std::string m_graphicsName = "None";
  std::string m_graphicsType = "Null";
  std::string m_graphicsVendor, m_graphicsVersion;
  int m_graphicsId = 0, m_graphicsVendorId = 0;
  int m_graphicsMegabytes = 0;
  int m_maxTextureSize = 0;  // width and height in pixels
  int m_shaderLevel = 0;     // version of the shading language, such as 450

  /// Returns whether a software driver draws, because there is no graphics card or no driver for it.
  bool DrawsInSoftware() const;
};

/// Reads the properties of this machine. Those that the graphics driver reports, such as its name and version, keep
/// their defaults, as only a window can read them.
DeviceInfo ReadDeviceInfo();

}  // namespace Engine

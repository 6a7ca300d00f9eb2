#pragma once
#include <string>

namespace Engine {

/// What is known about the machine, for reports and statistics. Unknown texts are empty, unknown numbers 0. The values
/// here are those of headless runs and tests, the same everywhere.
struct DeviceInfo {
  std::string m_model = "Model";
  std::string m_name = "Device";
  std::string m_type = "Desktop";
  std::string m_id = "00000000000000000000000000000000";  // tells machines apart, and nothing about them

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
  int m_largestTexture = 0;  // pixels along a side
  int m_shaderLevel = 0;     // the version of the shading language, as in 450

  /// The processor draws, as there is no graphics card or no driver for it.
  bool DrawsInSoftware() const;
};

/// The machine as it is. Fills all but the graphics' name, type, vendor and version, which only a window knows.
DeviceInfo ReadDeviceInfo();

}  // namespace Engine

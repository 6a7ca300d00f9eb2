#pragma once
#include "base/settings/ConfigINI.h"
#include "engine/event/Event.h"

#include <filesystem>
#include <span>

namespace Zanter {

/// Settings for logging and virtual reality.
class BaseConfig : public Tessaryn::Utilities::ConfigINI {
public:
  static constexpr int DEFAULT_WIDTH = 0, DEFAULT_HEIGHT = 0, DEFAULT_GRAPHICS_QUALITY_LEVEL = -1;
  static constexpr int DEFAULT_POS_X = -1, DEFAULT_POS_Y = -1, DEFAULT_MONITOR = -1;

  BaseConfig() { InitPropertyMapping(*this); }

  std::string m_LogConfig, m_LogFolder;
  bool m_TunnelEffectEnabled = false, m_VREnabled = false;

  static void Describe(Engine::Schema<BaseConfig>& schema);
};

/// Loads and saves one BaseConfig. Failures are logged, not thrown.
class ConfigFileHelper {
public:
  static constexpr std::string_view CONFIG_FILE_NAME = "config.ini";
  static inline Engine::Event<> OnConfigFileReloaded;

  /// The configuration that is loaded and saved. Null until SetBaseConfig is called.
  static Zanter::BaseConfig* BaseConfig() { return s_baseConfig.get(); }
  static void SetBaseConfig(std::unique_ptr<Zanter::BaseConfig> config) { s_baseConfig = std::move(config); }

  /// Loads the configuration. Does nothing if the file doesn't exist.
  static void LoadConfigFile(const std::filesystem::path& fileName, bool sendEvent);
  static bool Load(const std::filesystem::path& fileName);
  /// Reads pairs of `-key value` from the program's arguments.
  static void LoadCommandLineArguments(std::span<const std::string> arguments);
  /// Saves the configuration. Also replaces a read-only file.
  static bool Save(const std::filesystem::path& fileName);

private:
  static inline std::unique_ptr<Zanter::BaseConfig> s_baseConfig;
};

}  // namespace Zanter

#include "base/settings/ConfigFileHelper.h"

#include "base/settings/ParseValue.h"
#include "engine/content/Files.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"

#include <sstream>

namespace Zanter {
using namespace Engine;

namespace {

Files FolderOf(const std::filesystem::path& file) {
  return Files(file.has_parent_path() ? file.parent_path().string() : ".");
}

bool FailConfig(const std::filesystem::path& file, std::string_view why) {
  Log(LogKind::Exception, Format("{0}: {1}", file.string(), why));
  return false;
}

constexpr std::string_view NoConfig = "there is no configuration object";

}  // namespace

void BaseConfig::Describe(Schema<BaseConfig>& schema) {
  using Tessaryn::Utilities::ConfigAttribute;
  using T = BaseConfig;
  schema.Fields<&T::m_LogConfig, &T::m_LogFolder, &T::m_TunnelEffectEnabled, &T::m_VREnabled>();
  schema.Annotate<&T::m_LogConfig>(
      ConfigAttribute{"logConfig", "", "Log", "Set the XML file used to configure logging"});
  schema.Annotate<&T::m_LogFolder>(ConfigAttribute{"logFolder", "", "Log"});
  schema.Annotate<&T::m_TunnelEffectEnabled>(
      ConfigAttribute{"tunnelEffectEnabled", "True", "VR", "whether tunnel vision is enabled or not"});
  schema.Annotate<&T::m_VREnabled>(ConfigAttribute{
      "vrEnabled", "True", "VR",
      "If true, the VR will try to initilize normally, otherwise the controller controls will be used"});
}

void ConfigFileHelper::LoadConfigFile(const std::filesystem::path& fileName, bool sendEvent) {
  if (!FolderOf(fileName).Has(fileName.filename().string())) return;
  Load(fileName);
  Log(LogKind::Message, Format("Config file loaded from {0}", fileName.string()));
  if (sendEvent) OnConfigFileReloaded.Raise();
}

bool ConfigFileHelper::Load(const std::filesystem::path& fileName) {
  if (!s_baseConfig) return FailConfig(fileName, NoConfig);
  const Files::Contents file = FolderOf(fileName).Read(fileName.filename().string());
  if (!file) return FailConfig(fileName, file.m_error);
  std::istringstream text(file.m_bytes);
  return s_baseConfig->LoadFromIni(text);
}

void ConfigFileHelper::LoadCommandLineArguments(std::span<const std::string> arguments) {
  for (size_t i = 0; s_baseConfig && i + 1 < arguments.size(); ++i) {
    const size_t name = arguments[i].find_first_not_of('-');
    if (name != 0 && name != std::string::npos)
      s_baseConfig->SetPropertyValue(ToLowerCase(arguments[i].substr(name)), arguments[i + 1]);
  }
}

bool ConfigFileHelper::Save(const std::filesystem::path& fileName) {
  if (!s_baseConfig) return FailConfig(fileName, NoConfig);
  std::ostringstream text;
  s_baseConfig->SaveToIni(text);
  const Files::Result written = FolderOf(fileName).WriteAtomically(fileName.filename().string(), text.str());
  return written ? true : FailConfig(fileName, written.m_error);
}

}  // namespace Zanter

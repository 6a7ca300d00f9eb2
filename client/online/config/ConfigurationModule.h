#pragma once
#include "client/online/core/OnlineModule.h"
#include "client/startup/settings/ConfigurationSource.h"

namespace Zanter {

/// Lets the settings (client/startup/settings/Settings.h) have values other than their defaults while it runs, which is
/// almost as long as the program does.
class ConfigurationModule : public OnlineModule {
public:
  explicit ConfigurationModule(OnlineManager& manager) : OnlineModule(manager, Code::Module_Configuration_Disabled) {}

private:
  void EnterInit() override;
  Transition UpdateInit(float deltaTime) override;
  void EnterRunning() override { m_values->SetRunning(true); }
  void ExitRunning() override { m_values->SetRunning(false); }
  void Cleanup() override;

  void OnParametersChanged(OnlineModule& parameters, bool running);

  std::optional<ConfigurationSource> m_values;
  bool m_isValid = false;
};

}  // namespace Zanter

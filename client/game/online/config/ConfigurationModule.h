#pragma once
#include "base/settings/ConfigurationSource.h"
#include "client/game/online/core/OnlineModule.h"

namespace Engine {
struct CertificateChain;
}

namespace Zanter {

/// Makes the values that the services set override the defaults of the settings (base/settings/Settings.h). It runs
/// for almost the whole life of the program.
class ConfigurationModule : public OnlineModule {
public:
  explicit ConfigurationModule(OnlineManager& manager) : OnlineModule(manager, Code::Module_Configuration_Disabled) {}

  /// Returns null if no value has exactly that name.
  const Quillon::JsonValue* GetValue(std::string_view name) const {
    return m_values ? m_values->GetValue(name) : nullptr;
  }
  /// Rejects a server's certificate chain if anything is wrong with it, and logs the reason. Can be called from any
  /// thread.
  static bool OnCertificateValidation(const CertificateChain& chain);

private:
  void EnterInit() override;
  Transition UpdateInit(float deltaTime) override;
  void EnterRunning() override { OnRequestChanged(); }
  void ExitRunning() override { m_values->SetRunning(false); }
  void Cleanup() override;
  void OnRequestChanged() override;

  void OnModuleChanged(OnlineModule& parameters, bool running);
  void OnParameterGroupUpdated(std::string_view groupName, const Quillon::JsonValue& values);

  std::optional<ConfigurationSource> m_values;
  bool m_isValid = false;
};

}  // namespace Zanter

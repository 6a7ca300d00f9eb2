#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/world/Routine.h"

namespace Zanter {

/// Makes the button on the same node open a web page. The address is a localized text.
class OpenHyperlink : public UIBehaviour {
public:
  void OpenLink();
  /// Returns the address with "UID=" and the percent-encoded id appended as its last parameter.
  static std::string WithUid(std::string address, std::string_view profileId);
  static void Describe(Schema<OpenHyperlink>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, 1000); }
  void OnStart() override;

  int32_t m_TevraId = -1;
  bool m_AppendUid = false;  // has no effect while the player isn't signed in
};

}  // namespace Zanter

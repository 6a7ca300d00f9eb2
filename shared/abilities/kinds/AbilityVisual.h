#pragma once
#include "shared/abilities/system/IAbilityVisuals.h"

namespace Zanter {

/// The object that an ability has borrowed to show in the arena. Without one, as on a server, it does nothing.
class AbilityVisual {
public:
  /// False when a client has none to lend.
  bool Request(PawnProto& owner, NetworkedTemplatePoolID pool);
  void Return();

  void Show(ProjectileEventType event) const;
  void Hide() const;
  bool IsShown() const { return m_Node && m_Node->IsSwitchedOn(); }
  void Place(Engine::Vec3 position, Engine::Vec3 forward) const;
  void MoveForward(float distance) const;

private:
  PawnProto* m_Owner = nullptr;
  IAbilityVisuals* m_Lender = nullptr;
  IAbilityVisuals::Handle m_TemplateHandle;
  Engine::Ref<Engine::Node> m_Node;
};

}  // namespace Zanter

#pragma once
#include "shared/abilities/system/IAbilityVisuals.h"

namespace Zanter {

class BaseAbility;

/// The object that an ability has borrowed to show in the arena. Without one, as on a server, it does nothing. Nor does
/// it while ticks are replayed, as it was already shown then.
class AbilityVisual {
public:
  /// False when a client has none to lend.
  bool Request(const BaseAbility& ability, NetworkedTemplatePoolID pool);
  void Return();

  void Show(ProjectileEventType event) const;
  void Hide() const;
  bool IsShown() const { return m_Node && m_Node->IsSwitchedOn(); }
  void Place(Engine::Vec3 position, Engine::Vec3 forward) const;
  void MoveForward(float distance) const;

private:
  bool CanChange() const;

  const BaseAbility* m_Ability = nullptr;
  IAbilityVisuals* m_Lender = nullptr;
  IAbilityVisuals::Handle m_TemplateHandle;
  Engine::Ref<Engine::Node> m_Node;
};

}  // namespace Zanter

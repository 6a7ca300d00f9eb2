#pragma once
#include "shared/abilities/system/IAbilityVisuals.h"

namespace Zanter {

class BaseAbility;

/// The object that an ability borrows from a pool to show something in the arena, such as an aim marker. All calls do
/// nothing if there is no such object, as on a server, and while ticks are resimulated after a rollback, because the
/// visual was already shown then.
class AbilityVisual {
public:
  /// Borrows an object. Returns false if the client's pool has none left or the pool's id is invalid. Always true on a
  /// server.
  bool Request(const BaseAbility& ability, NetworkedTemplatePoolID pool);
  void Return();

  void Show(ProjectileEventType event) const;
  void Hide() const;
  /// Shows an aim marker at this place on the ground, or hides it if there is none.
  void Aim(std::optional<Engine::Vec3> ground, Engine::Vec3 forward) const;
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

#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/event/Event.h"
#include "shared/match/data/GameModeItemType.h"

#include <string>

namespace Zanter {

/// An entry of the GameModeItemManager.
class IGameModeItem {
public:
  virtual ~IGameModeItem() = default;
  virtual GameModeItemType TargetType() const = 0;
  /// Empty or blank for an item that is never looked up by its identifier.
  virtual const std::string& Identifier() const = 0;
  /// Whether the item takes part in the game. Independent of IsActive of the component.
  virtual bool IsActivated() const = 0;
};

/// A part of an arena that game modes and scripts can use, such as a zone or a spawn point. They look it up by its
/// type, or by type and identifier, in the GameModeItemManager of its world.
///
/// Client and server load the same ingredients. A client component on the same node, such as ControlZoneView, adds
/// looks and sounds. It comes before the ingredient in the scene file, so that it receives m_switched from the
/// beginning.
class BaseMapIngredient : public ZanterBehaviour, public IGameModeItem {
public:
  const std::string& Identifier() const final { return m_Identifier; }
  bool IsActivated() const final { return m_IsActivated; }
  void Activate() { Switch(true); }
  void Deactivate() { Switch(false); }
  /// Stores the flag only, without calling OnSwitched or m_switched. Used by the game server, whose scene isn't awake.
  void SetActivated(bool isActivated) { m_IsActivated = isActivated; }

  Event<bool> m_switched;  // raised after Activate (true) and Deactivate (false)

  static void Describe(Schema<BaseMapIngredient>& schema);

protected:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  /// Called on each activation and deactivation. Override it to add further effects.
  virtual void OnSwitched(bool /*isActivated*/) {}

private:
  void Switch(bool isActivated);

  std::string m_Identifier;
  bool m_IsActivated = true;
};

}  // namespace Zanter

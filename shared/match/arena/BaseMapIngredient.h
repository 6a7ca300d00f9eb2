#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/event/Event.h"
#include "shared/match/data/GameModeItemType.h"

#include <string>

namespace Zanter {

/// What the GameModeItemManager keeps.
class IGameModeItem {
public:
  virtual ~IGameModeItem() = default;
  virtual GameModeItemType TargetType() const = 0;
  /// Empty or blank for an item that is never looked up by name.
  virtual const std::string& Identifier() const = 0;
  /// Whether it takes part in the game. Not the same as a component's IsActive.
  virtual bool IsActivated() const = 0;
};

/// A part of an arena that game modes and scripts can use, such as a zone or a spawn point. They find it by its kind,
/// or by its kind and identifier, at the GameModeItemManager of its world.
///
/// Client and server read the same ingredients. How one looks and sounds is a client component beside it, such as
/// ControlZoneView, which stands before it in the file and so hears m_switched from the beginning.
class BaseMapIngredient : public ZanterBehaviour, public IGameModeItem {
public:
  const std::string& Identifier() const final { return m_Identifier; }
  bool IsActivated() const final { return m_IsActivated; }
  void Activate() { Switch(true); }
  void Deactivate() { Switch(false); }
  /// Only notes it. The game server does so, as its scene sleeps.
  void SetActivated(bool isActivated) { m_IsActivated = isActivated; }

  Event<bool> m_switched;  // after Activate (true) and Deactivate (false)

  static void Describe(Schema<BaseMapIngredient>& schema);

protected:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  /// What else the ingredient does when it is activated or deactivated.
  virtual void OnSwitched(bool /*isActivated*/) {}

private:
  void Switch(bool isActivated);

  std::string m_Identifier;
  bool m_IsActivated = true;
};

}  // namespace Zanter

#pragma once
#include "base/core/ZanterBehaviour.h"
#include "shared/match/data/GameModeItemType.h"

#include <string>

namespace Zanter {

/// What the GameModeItemManager keeps.
class IGameModeItem {
public:
  virtual ~IGameModeItem() = default;
  virtual GameModeItemType TargetType() const = 0;
  /// Empty or blank when nobody looks for it by name.
  virtual const std::string& Identifier() const = 0;
  /// Whether it takes part in the game. Not the same as a component's IsActive.
  virtual bool IsActivated() const = 0;
};

/// A part of an arena that game modes and scripts can use, such as a zone or a spawn point. They find it by its kind,
/// or by its kind and identifier, at the GameModeItemManager.
class BaseMapIngredient : public ZanterBehaviour, public IGameModeItem {
public:
  const std::string& Identifier() const final { return m_Identifier; }
  bool IsActivated() const final { return m_IsActivated; }
  virtual void Activate() { m_IsActivated = true; }
  virtual void Deactivate() { m_IsActivated = false; }

  static void Describe(Schema<BaseMapIngredient>& schema);

protected:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;

private:
  std::string m_Identifier;
  bool m_IsActivated = true;
};

}  // namespace Zanter

#pragma once
#include "client/game/input/brain/BrainServiceBase.h"
#include "engine/behaviour/Shared.h"
#include "shared/abilities/system/AbilityLaunchTable.h"
#include "shared/bots/data/AITarget.h"
#include "shared/bots/patrol/AIPatrolMapData.h"

#include <array>
#include <tuple>

namespace Zanter {

class ProtoNetworkComponent;

using SharedAIMetaAbilityType = Shared<AbilityAIMetadata::AbilityType>;
using SharedAIPatrolIndex = Shared<AIPatrolIndex>;
using SharedAITarget = Shared<const IAITarget*>;
using SharedAbilityLaunchEntryRequest = Shared<AbilityLaunchEntryRequest>;

class AIAction : public ActionTask {};
class AIConditional : public ConditionalTask {};
class AIDecorator : public DecoratorTask {};

/// Resets a task to its defaults, except for its position in the tree and the fields in `kept`.
template <class T, class... Kept> void RestoreDefaults(T& task, Kept&... kept) {
  using Base = std::conditional_t<std::derived_from<T, ParentTask>, ParentTask, Task>;
  const std::tuple values{kept...};
  T fresh;
  static_cast<Base&>(fresh) = std::move(static_cast<Base&>(task));
  task = std::move(fresh);
  std::tie(kept...) = values;
}

/// The behaviour tree of a bot. It is on the same node as the pawn's network component.
class AIBehaviorTree : public BehaviorTree {
public:
  static constexpr std::array m_RequiredServices{BrainServiceID::AIAbility, BrainServiceID::AIAwareness,
                                                 BrainServiceID::AIBehavior, BrainServiceID::AINavigation,
                                                 BrainServiceID::AILookAt};

  bool IsValid() const { return m_IsValid; }
  /// The bot that the tree controls. Null before Initialize.
  PawnProto* Pawn() const;
  std::string DebugInfo() const;

  /// Finds the pawn on the tree's node. Returns false while there is none.
  bool Initialize();
  /// Initializes the tree if necessary, and enables it.
  bool CheckInitialization();

  template <class T> T* GetBrainService(BrainServiceID id) const { return dynamic_cast<T*>(GetService(id)); }

  static void Describe(Schema<AIBehaviorTree>& schema);

private:
  BrainServiceBase* GetService(BrainServiceID id) const;

  bool m_IsValid = true;
  Ref<ProtoNetworkComponent> m_ProtoNetworkComponent;
  bool m_IsInit = false;
};

}  // namespace Zanter

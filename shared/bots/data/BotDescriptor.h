#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/content/Asset.h"
#include "engine/type/Schema.h"

namespace Zanter {

class BehaviorData;
class NameGenerator;
class PawnDescriptor;

/// A bot or non-player character to be spawned.
class BotDescriptor : public Asset {
public:
  bool m_GenerateName = false;  // use m_Generator instead of m_BotName
  std::string m_BotName = "Unset";
  Ref<NameGenerator> m_Generator;
  Ref<PawnDescriptor> m_PawnDescriptor;
  Ref<BehaviorData> m_BehaviorData;

  static void Describe(Schema<BotDescriptor>& schema) {
    using T = BotDescriptor;
    schema.Fields<&T::m_GenerateName, &T::m_BotName, &T::m_PawnDescriptor, &T::m_BehaviorData>();
    schema.Optional<&T::m_Generator>();
  }
};

/// Marker component of a curve that bots can follow.
class BotCurvePath : public ZanterBehaviour {
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}
};

}  // namespace Zanter

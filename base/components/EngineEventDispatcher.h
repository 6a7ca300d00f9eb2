#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/event/Event.h"

#include <memory>
#include <vector>

namespace Zanter {

/// Lets an animation or a button set off several calls by one number. The scene lists the calls of each.
class EngineEventDispatcher : public ZanterBehaviour {
public:
  /// Nothing happens for an index behind the last list. Throws std::out_of_range for a negative one.
  void Dispatch(int32_t index) const;

  static void Describe(Schema<EngineEventDispatcher>& schema);

private:
  void OnAwake(ZanterBehaviourRegister&) override {}
  void OnDestroying() override {}

  std::vector<Event<>> m_Callbacks;
};

}  // namespace Zanter

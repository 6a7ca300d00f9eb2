#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/event/Event.h"

#include <memory>
#include <vector>

namespace Zanter {

/// Lets an animation or a button trigger several calls by a number. The scene lists the calls for each number.
class EngineEventDispatcher : public ZanterBehaviour {
public:
  /// Does nothing if the index is past the last list. Throws std::out_of_range if it is negative.
  void Dispatch(int32_t index) const;

  static void Describe(Schema<EngineEventDispatcher>& schema);

private:
  void OnAwake(ZanterBehaviourRegister&) override {}
  void OnDestroying() override {}

  std::vector<Event<>> m_Callbacks;
};

}  // namespace Zanter

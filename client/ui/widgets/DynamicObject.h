#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/world/Routine.h"

namespace Zanter {

/// Shows one of several nodes. Initially the first.
class DynamicObject : public UIBehaviour {
public:
  /// Hides all nodes if the index is out of range.
  void SetOption(int index);
  static void Describe(Schema<DynamicObject>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;

  std::vector<Ref<Node>> Options;
};

}  // namespace Zanter

#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/world/Routine.h"

namespace Engine {
class Label;
}

namespace Zanter {

class CopyToClipboard : public UIBehaviour {
public:
  void OnClick();
  static void Describe(Schema<CopyToClipboard>& schema);

private:
  void WhenEnabled() override;

  Ref<Label> m_Text;  // if null, the label on the same node is used
};

}  // namespace Zanter

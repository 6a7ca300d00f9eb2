#pragma once
#include "client/ui/widgets/UIBehaviour.h"

namespace Engine {
class Label;
}

namespace Zanter {

class UiHudPlayerTime : public UIBehaviour {
public:
  void Initialize(std::string_view playerName, std::string_view time);
  static void Describe(Schema<UiHudPlayerTime>& schema);

private:
  Ref<Label> m_txtPlayerName, m_txtPlayerTime;
};

}  // namespace Zanter

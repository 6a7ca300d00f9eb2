#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/world/Routine.h"

namespace Engine {
class Image;
class Sprite;
}  // namespace Engine

namespace Zanter {

/// Shows one of two sprites on the image on the same node. Initially off.
class UIToggleableButtonIcon : public UIBehaviour {
public:
  bool IsToggled() const { return m_IsToggled; }
  void SwitchImageToState(bool on);
  static void Describe(Schema<UIToggleableButtonIcon>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnStart() override;

  bool m_IsToggled = false;
  Ref<Image> m_ImageToToggle;
  Ref<Sprite> m_ToggledOnSprite, m_ToggledOffSprite;
};

}  // namespace Zanter

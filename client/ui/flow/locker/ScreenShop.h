#pragma once
#include "client/ui/flow/screens/BaseScreen.h"

namespace Engine {
class Animator;
class Image;
class Label;
class Sprite;
}  // namespace Engine

namespace Zanter {

class UiShopOffer;

/// Shows the selected offer of its list of cards. Accepting an offer only marks its card.
class ScreenShop : public BaseScreen {
public:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1); }
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  static void Describe(Schema<ScreenShop>& schema);

private:
  bool BackInternal() override;
  void RegisterEvents() override;
  void UnregisterEvents() override;
  void OnUpdate(float deltatime) override;
  void CreateDisplay();
  void UpdateCurrentShopItemDisplay();
  void OnInputUISubmit(int action);

  Ref<Animator> m_animator;
  Ref<Node> m_shopItemsContainer;
  Ref<Image> m_currentItemPreviewImg;
  Ref<Sprite> m_defaultItemPreviewImg;
  Ref<Label> m_currentItemNameTxt;
  Ref<Node> m_lastShopItemSelected;
  Ref<UiShopOffer> m_currentShopOffer;
};

}  // namespace Zanter

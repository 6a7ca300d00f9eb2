#pragma once
#include "client/ui/widgets/ItemLists.h"
#include "shared/online/Shop.h"
#include "shared/ui_toolkit/localization/LocalizedText.h"

namespace Zanter {

class CharacterPreview;
class CharacterPreviewFocusCamera;

/// Shows the name of the selected item. Hidden if nothing is selected.
class UiPanelCharacterCustomizationCurrentItem : public UIBehaviour, public ILayerSelectionListener<const ShopItem*> {
public:
  void OnSelected(const ShopItem* item) override { UpdateCurrentItemDisplayed(item); }
  void UpdateCurrentItemDisplayed(const ShopItem* item);
  void UpdateCurrentItem();
  static void Describe(Schema<UiPanelCharacterCustomizationCurrentItem>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;

  Ref<LocalizedUIText> m_txtCurrentItemDisplayed;
  Ref<Node> m_content;
  std::optional<ShopItem> m_shopItem;
};

/// Base class of the wardrobe and the shop. Dresses the skater with the selected item, points the camera at it, and
/// shows its name.
class UiPanelItemPreview : public UIBehaviour, public ILayerSelectionListener<Ref<Node>> {
public:
  /// The argument is null if the selected node isn't an item.
  Event<const ShopItem*> OnSelectedShopItem;
  static void Describe(Schema<UiPanelItemPreview>& schema);

protected:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void WhenEnabled() override;

  Ref<BaseScreen> m_screen;
  Ref<LayerSelectionManager> m_LayerSelectionManager;

private:
  Ref<CharacterPreview> m_characterPreview;
  Ref<CharacterPreviewFocusCamera> m_characterPreviewFocusCamera;
  Ref<UiPanelCharacterCustomizationCurrentItem> m_characterCustomizationCurrentItem;
};

}  // namespace Zanter

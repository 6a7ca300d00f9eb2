#pragma once
#include "client/ui/customization/UiCharacterInputControl.h"
#include "client/ui/customization/UiMenuSetupPlayerPreview.h"
#include "client/ui/widgets/ItemLists.h"
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/world/Routine.h"
#include "shared/customization/PlayerCustom.h"

namespace Zanter {

struct ShopItem;

/// Dresses the skater in the menus with the selected item. A null item means that nothing is selected.
class CharacterPreview : public UIBehaviour, public ILayerSelectionListener<const ShopItem*> {
public:
  void OnSelected(const ShopItem* item) override { item ? PreviewItem(*item) : DeactivatePreview(); }
  void PreviewItem(const ShopItem& item);
  void DeactivatePreview();
  static void Describe(Schema<CharacterPreview>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void WhenEnabled() override;

  Ref<UiCharacterInputControl> m_uiCharacterInputControl;
  Ref<UiMenuSetupPlayerPreview> m_setupPlayerPreview;
};

/// Points the camera at the slot of the selected item.
class CharacterPreviewFocusCamera : public UIBehaviour, public ILayerSelectionListener<const ShopItem*> {
public:
  void OnSelected(const ShopItem* item) override;
  void UpdateFocus();

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void WhenEnabled() override;

  Ref<UiMenuSetupPlayerPreview> m_setupPlayerPreview;
  std::optional<Presets> m_lastSelected;  // slot of the last selected item
};

/// Slowly rotates the skater in the menus.
class CharacterPreviewRotator : public UIBehaviour {
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;

  Ref<UiPlayerCustomizerHelper> m_playerCustomizerHelper;
};

}  // namespace Zanter

/*
 * Lets the player choose a body type by clicking a card. OnStart connects each card to Choose,
 * which updates the inventory, saves it, changes the skater in the menu scene and marks the cards
 * again. The mark follows the inventory and not the click, so it shows what the player really has.
 */
#include "client/ui/customization/UiPanelBodyTypes.h"

#include "client/ui/customization/UiPlayerCustomizerHelper.h"
#include "client/ui/flow/locker/LockerControllers.h"
#include "client/ui/flow/locker/Menu.h"
#include "engine/animation/Animator.h"

namespace Zanter {

void UiPlayerCharacterSetupItem::SetState(AnimatorStates state) {
  m_isSelected = state == AnimatorStates::Equipped;
  m_animator->Set("State", float(state));
}

void UiPlayerCharacterSetupItem::Describe(Schema<UiPlayerCharacterSetupItem>& schema) {
  schema.Fields<&UiPlayerCharacterSetupItem::m_animator, &UiPlayerCharacterSetupItem::m_bodyType>();
}

void UiPanelBodyTypes::OnStart() {
  for (const auto& card : GetNode().FindAll<UiPlayerCharacterSetupItem>()) {
    m_LayerSelectionManager->AddLayerSelection(*card);
    card->GetNode().Find<Button>()->m_clicked.Add(Bind(this, [this, card] { Choose(card->BodyType()); }));
  }
  MarkCurrent();
}

void UiPanelBodyTypes::Choose(BodyType type) {
  // If the inventory refuses the change, nothing is saved, and the skater and the marks stay as
  // they are.
  if (Menu::InventoryOrEmpty().UpdatePhysicalAspect({type}).IsFailed()) return;
  (void)Menu::InventoryOrEmpty().ApplyCustomizationChanges();  // saves the choice even if the game is closed here
  if (Menu::Get()) Menu::Get()->PlayerCustomizer()->ChangeBodyType(type);
  MarkCurrent();
}

// Goes through all cards, so the card that was marked before returns to Available. If no card has
// the current type, none is marked.
void UiPanelBodyTypes::MarkCurrent() {
  const BodyType current = Menu::InventoryOrEmpty().GetPhysicalAspect().m_BodyType;
  for (const auto& card : GetNode().FindAll<UiPlayerCharacterSetupItem>())
    card->BodyType() == current ? card->ItemEquipped() : card->ItemAvailable();
}

void UiPanelBodyTypes::Describe(Schema<UiPanelBodyTypes>& schema) {
  schema.Fields<&UiPanelBodyTypes::m_LayerSelectionManager>();
}

}  // namespace Zanter

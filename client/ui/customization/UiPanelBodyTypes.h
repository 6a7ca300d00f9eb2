/*
 * Declares the body type cards and the panel that handles clicks on them. A card only keeps its
 * type and its mark; the panel decides which card is marked, by calling ItemEquipped or
 * ItemAvailable on each.
 */
#pragma once
#include "client/ui/widgets/ItemLists.h"
#include "shared/customization/PlayerCustom.h"

namespace Engine {
class Animator;
}

namespace Zanter {

/// Card of a body type.
class UiPlayerCharacterSetupItem : public UIBehaviour {
public:
  // SetState passes these to the animator as numbers, so Available is 1 and Equipped is 2.
  // Reordering them would change the values that the animator's "State" receives.
  enum class AnimatorStates : int32_t { None, Available, Equipped };

  void Initialize(Zanter::BodyType bodyType) { m_bodyType = bodyType; }
  void ItemAvailable() { SetState(AnimatorStates::Available); }
  void ItemEquipped() { SetState(AnimatorStates::Equipped); }
  Zanter::BodyType BodyType() const { return m_bodyType; }
  // False until ItemEquipped is called, and again after ItemAvailable.
  bool IsAlreadyEquipped() const { return m_isSelected; }
  static void Describe(Schema<UiPlayerCharacterSetupItem>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1000); }
  void SetState(AnimatorStates state);

  Ref<Animator> m_animator;
  Zanter::BodyType m_bodyType = BodyType::AverageFemale;
  bool m_isSelected = false;
};

/// Gives the player the body type whose card they click. The cards are children of its node.
class UiPanelBodyTypes : public UIBehaviour {
public:
  static void Describe(Schema<UiPanelBodyTypes>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnStart() override;
  void Choose(BodyType type);
  void MarkCurrent();

  Ref<LayerSelectionManager> m_LayerSelectionManager;
};

}  // namespace Zanter

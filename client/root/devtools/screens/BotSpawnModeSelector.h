#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/canvas/widgets/DropDown.h"

namespace Zanter {

/// Three drop-down lists with which developers choose how their own server fills empty player slots with bots. Each
/// choice is saved in the preferences and applied to the arena's start configuration immediately.
class BotSpawnModeSelector : public UIBehaviour {
public:
  static void Describe(Schema<BotSpawnModeSelector>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnStart() override;

  void LoadOptions();
  void FillLists();
  void OnBotSpawnModeValueChange(int index);
  void OnDifficultyDropDownChanged(int index);
  void OnForcedBotWeaponClassDropdownValueChanged(int index);

  Ref<DropDown> m_SpawnModeDropdown, m_ForcedBotWeaponClassDropdown, m_ForcedBotDifficultyDropdown;
};

}  // namespace Zanter

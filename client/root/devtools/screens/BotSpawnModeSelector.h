#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/canvas/widgets/DropDown.h"

namespace Zanter {

/// Three lists with which a developer says how a server of his own fills empty seats. Each choice goes to the
/// preferences and into the arena's start configuration at once.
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

/*
 * Looks up team colours and descriptors in the global configuration. Both lookups go through
 * Settings and pass the local player's team along with the wanted one, so the answer can depend on
 * who is looking.
 */
#include "client/customization/CustomizationUtilities.h"

#include "client/match/GameModeUtils.h"
#include "client/startup/boot/GlobalConfigsAsset.h"
#include "client/startup/boot/Main.h"
#include "client/startup/logging/Logs.h"

namespace Zanter {
namespace {

Ref<TeamCustomizationSettings> Settings() {
  // Main may not exist yet, which counts the same as a configuration without team settings.
  const Ref<GlobalConfigsAsset> configs = Main::Instance ? Main::Instance->GlobalConfigsAsset() : nullptr;
  if (configs && configs->m_TeamCustomizationSettings) return configs->m_TeamCustomizationSettings;
  // Nothing remembers that this was reported, so each lookup without settings writes the line
  // again.
  Logs::LogError(Logs::Cat::GAMEPLAY,
                 "TeamCustomization : There is no provided TeamCustomizationSetttings in the "
                 "global config, team customization will be disabled.");
  return {};
}

}  // namespace

Colour CustomizationUtilities::RetrieveTeamColor(uint8_t team, bool secondary) {
  const Ref<TeamCustomizationSettings> settings = Settings();
  return settings ? settings->GetTeamColor(GameModeUtils::GetLocalTeamID(), team, secondary) : Colour{1, 0, 1, 1};
}

Ref<TeamCustomizationDescriptor> CustomizationUtilities::RetrieveTeamCustomizationDescriptor(uint8_t team) {
  const Ref<TeamCustomizationSettings> settings = Settings();
  if (!settings) return {};
  return settings->GetTeamCustomizationDescriptor(GameModeUtils::GetLocalTeamID(), team);
}

}  // namespace Zanter

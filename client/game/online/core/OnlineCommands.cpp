#include "client/game/online/core/OnlineCommands.h"

#include "base/debug/ZanterConsole.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/matchmaking/PlaylistModule.h"
#include "client/game/online/services/QorservicesModule.h"
#include "engine/device/Device.h"
#include "engine/type/Json.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

using Console = ZanterDevConsole::ZanterConsole;

OnlineManager& Manager() { return *OnlineManager::Current(); }

void OnlineManager_RunAuthenticated() { Manager().RunAuthenticated(); }
void OnlineManager_RunDeauthenticated() { Manager().RunDeauthenticated(); }
void OnlineManager_StopSlowly() { Manager().StopSlowly(); }
void OnlineManager_StopImmediately() { Manager().StopImmediately(); }

void CopyProfileId() {
  const QorservicesModule* services = Manager().QorservicesModule();
  if (!services || services->ProfileId().empty()) return Console::Log("PofileId is not currently available.");
  Manager().Context().m_world.Get<Device>()->SetClipboard(services->ProfileId());
  Console::Log(services->ProfileId());
  Console::Log("Copied to clipboard.");
}

void GetPopulations() {
  const QorservicesModule* services = Manager().QorservicesModule();
  if (!services) return Console::Log("Populations are not currently available.");
  std::string text = "Populations:";
  for (const std::string& population : services->Populations()) text += "\n" + population;
  Console::Log(text);
}

void GetPlaylistNameForType(std::string typeName) {
  const EnumNames::Entry* type = EnumNamesOf<PlaylistType>().Find(typeName);
  if (!type) return Console::Log("Invalid playlist type supplied.");
  const PlaylistModule* playlists = Manager().PlaylistModule();
  Console::Log(
      Format("Playlist name for type: {0}", playlists ? playlists->GetPlaylistName(PlaylistType(type->m_value)) : ""));
}

void GetPlaylistByName(std::string name) {
  const PlaylistModule* playlists = Manager().PlaylistModule();
  const Playlist* playlist = playlists ? playlists->GetPlaylist(name) : nullptr;
  Console::Log(playlist ? "Playlist found:\n" + WriteJson(*playlist) : "No playlist found.");
}

}  // namespace

void AddOnlineCommands() {
  Console::Add("OnlineManager_RunAuthenticated", OnlineManager_RunAuthenticated);
  Console::Add("OnlineManager_RunDeauthenticated", OnlineManager_RunDeauthenticated);
  Console::Add("OnlineManager_StopSlowly", OnlineManager_StopSlowly);
  Console::Add("OnlineManager_StopImmediately", OnlineManager_StopImmediately);
  Console::Add("CopyProfileId", CopyProfileId);
  Console::Add("Population_GetAll", GetPopulations);
  Console::Add("Playlist_GetNameForType", GetPlaylistNameForType);
  Console::Add("Playlist_GetByName", GetPlaylistByName);
}

}  // namespace Zanter

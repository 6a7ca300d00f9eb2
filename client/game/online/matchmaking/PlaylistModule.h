#pragma once
#include "base/json/JsonValue.h"
#include "client/game/online/core/OnlineModule.h"
#include "shared/online/Playlist.h"

#include <map>
#include <memory>

namespace Zanter {

/// Holds the playlists that the services listed when the player signed in.
class PlaylistModule : public OnlineModule {
public:
  explicit PlaylistModule(OnlineManager& manager);
  ~PlaylistModule() override;

  const std::vector<Playlist>& Playlists() const { return m_Playlists; }
  /// Returns null if there is no such playlist.
  const Playlist* GetPlaylist(std::string_view identifier) const;
  /// Returns the identifier of the default playlist for this type of match, or an empty string if there is none.
  std::string GetPlaylistName(PlaylistType type) const;

private:
  class PlaylistRequest_Fetch;

  void EnterInit() override;
  Transition UpdateInit(float deltaTime) override;
  void EnterRunning() override;
  void ExitRunning() override;
  void Cleanup() override;

  void OnModuleChanged(OnlineModule& parameters, bool running);
  void OnDefaultPlaylistsChanged(std::string_view groupName, const Quillon::JsonValue& parameters);

  std::map<PlaylistType, std::string> m_PlaylistNameByType;
  std::vector<Playlist> m_Playlists;
  std::unique_ptr<PlaylistRequest_Fetch> m_PlaylistRequest;
};

}  // namespace Zanter

#include "client/game/online/matchmaking/PlaylistModule.h"

#include "client/game/online/config/ParametersModule.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/core/OnlineUtils.h"
#include "client/game/online/services/OnlineRequest.h"

#include <algorithm>

namespace Zanter {
namespace {

struct PlaylistsResponse {
  std::vector<Playlist> m_playlists;
  static void Describe(Schema<PlaylistsResponse>& schema) { schema.Fields<&PlaylistsResponse::m_playlists>(); }
};

}  // namespace

class PlaylistModule::PlaylistRequest_Fetch : public OnlineRequest<BaseOnlineRequest::EmptyBody, PlaylistsResponse> {
public:
  PlaylistRequest_Fetch()
      : OnlineRequest(HttpRequestType::Get, OnlineUtils::GetFleetDefaultServiceUrl("configurator", "Playlist")) {}

  std::vector<Playlist> m_Playlists;

private:
  bool ProcessResponse(PlaylistsResponse* response) override {
    if (response) m_Playlists = std::move(response->m_playlists);
    return !m_Playlists.empty();
  }
};

PlaylistModule::PlaylistModule(OnlineManager& manager) : OnlineModule(manager, Code::Module_Playlist_Disabled) {}
PlaylistModule::~PlaylistModule() = default;

void PlaylistModule::EnterInit() {
  m_PlaylistRequest = std::make_unique<PlaylistRequest_Fetch>();
  m_PlaylistRequest->Start(*this);
}

Transition PlaylistModule::UpdateInit(float deltaTime) {
  m_PlaylistRequest->Update(deltaTime);
  if (m_PlaylistRequest->IsUnderWay()) return Continue;
  if (!m_PlaylistRequest->IsSuccessful()) return NotInitialized(Code::Module_Playlist_InitFetchFailed);
  m_Playlists = std::move(m_PlaylistRequest->m_Playlists);
  return Initialized();
}

void PlaylistModule::EnterRunning() {
  Manager().ConnectToModule<ParametersModule>(Bind<&PlaylistModule::OnModuleChanged>(this), true, false);
}

void PlaylistModule::ExitRunning() {
  Manager().DisconnectFromModule<ParametersModule>(Bind<&PlaylistModule::OnModuleChanged>(this), true);
}

void PlaylistModule::OnModuleChanged(OnlineModule& parameters, bool running) {
  static_cast<ParametersModule&>(parameters)
      .EventGroupUpdated(ParametersModule::SpaceGroup_ClientDefaultPlaylists,
                         Bind<&PlaylistModule::OnDefaultPlaylistsChanged>(this), running);
}

/// Playlist types that are missing in the parameters keep their current playlist.
void PlaylistModule::OnDefaultPlaylistsChanged(std::string_view, const Quillon::JsonValue& parameters) {
  for (const EnumNames::Entry& type : EnumNamesOf<PlaylistType>()) {
    const Quillon::JsonValue& name = parameters[type.m_name];
    if (name.GetKind() == Quillon::JsonValue::Kind::String)
      m_PlaylistNameByType[PlaylistType(type.m_value)] = name.AsString();
  }
}

void PlaylistModule::Cleanup() {
  m_PlaylistNameByType.clear();
  m_Playlists.clear();
  m_PlaylistRequest.reset();
}

const Playlist* PlaylistModule::GetPlaylist(std::string_view identifier) const {
  const auto found = std::ranges::find(m_Playlists, identifier, &Playlist::m_identifier);
  return found == m_Playlists.end() ? nullptr : &*found;
}

std::string PlaylistModule::GetPlaylistName(PlaylistType type) const {
  const auto found = m_PlaylistNameByType.find(type);
  return found != m_PlaylistNameByType.end() && GetPlaylist(found->second) ? found->second : "";
}

}  // namespace Zanter

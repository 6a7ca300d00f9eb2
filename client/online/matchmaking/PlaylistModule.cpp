/*
 * Fetches the playlists while the module initializes and then answers lookups from that list.
 * EnterInit starts the request, UpdateInit drives it and takes over its list on success, and
 * Cleanup drops both. The name for a type comes from the parameters, and is checked against the
 * fetched list before it is given out.
 */
#include "client/online/matchmaking/PlaylistModule.h"

#include "client/online/config/ParametersModule.h"
#include "client/online/core/OnlineManager.h"
#include "client/online/core/OnlineUtils.h"
#include "client/online/services/OnlineRequest.h"

#include <algorithm>

namespace Zanter {
namespace {

struct Response {
  std::vector<Playlist> m_playlists;
  static void Describe(Schema<Response>& schema) { schema.Fields<&Response::m_playlists>(); }
};

}  // namespace

class PlaylistModule::PlaylistRequest_Fetch : public OnlineRequest<BaseOnlineRequest::EmptyBody, Response> {
public:
  PlaylistRequest_Fetch()
      : OnlineRequest(QorServices::Method::Get, OnlineUtils::GetFleetDefaultServiceUrl("configurator", "Playlist")) {}

  std::vector<Playlist> m_Playlists;

private:
  // An empty body (null here) or an empty list fails the request, so initialization can't succeed
  // without a playlist.
  bool ProcessResponse(Response* answer) override {
    if (answer) m_Playlists = std::move(answer->m_playlists);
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
  // Start refuses an empty address, and EnterInit doesn't look at its result. Such a request is
  // caught here; otherwise it would look like one still under way.
  if (!m_PlaylistRequest->IsStarted() || m_PlaylistRequest->IsAborted()) {
    return NotInitialized(Code::Module_Playlist_InitFetchFailed);
  }
  if (!m_PlaylistRequest->IsSuccessful()) return Continue;
  m_Playlists = std::move(m_PlaylistRequest->m_Playlists);
  return Initialized();
}

void PlaylistModule::Cleanup() {
  m_Playlists.clear();
  m_PlaylistRequest.reset();
}

// The pointer leads into m_Playlists, so it mustn't be kept beyond Cleanup.
const Playlist* PlaylistModule::GetPlaylist(std::string_view identifier) const {
  const auto found = std::ranges::find(m_Playlists, identifier, &Playlist::m_identifier);
  return found == m_Playlists.end() ? nullptr : &*found;
}

std::string PlaylistModule::GetPlaylistName(PlaylistType type) const {
  const ParametersModule* parameters = Manager().ParametersModule();
  if (!parameters) return {};
  const std::string name(
      parameters->GetGroup(ParametersModule::SpaceGroup_ClientDefaultPlaylists)[NameOf(type)].AsText());
  // A name that is configured but wasn't fetched becomes empty, just like a missing one.
  return GetPlaylist(name) ? name : "";
}

}  // namespace Zanter

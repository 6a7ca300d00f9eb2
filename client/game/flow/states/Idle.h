#pragma once
#include "client/game/flow/client/ClientFlow.h"

namespace Zanter {

class OnlineModule;
struct MatchmadeData;

/// The player is in the menus and can search for a match.
class ClientFlow::Idle : public State<ClientFlow> {
public:
  /// Called when the search begins, because the playlists may not be known earlier.
  using ChoosePlaylist = Callback<std::string()>;

  /// If the matchmaking module isn't running, the search waits until its start has been tried again. Returns false if
  /// the player is searching already.
  bool StartMatchmaking(const ChoosePlaylist& choose, ScreenType menuSource);
  void StartMatchConnection(const std::string& serverIp, uint16_t serverPort);
  bool IsLaunching() const { return m_search != Search::Waiting; }
  bool CanCancelMatchmaking() const { return m_search == Search::Preparing || m_search == Search::Matchmaking; }
  bool CancelMatchmaking();
  void SetTestError(ZanterResult::Code firstError, int maxValue, bool signout);

private:
  enum class Search { Waiting, Preparing, Matchmaking, Matchmade, Failed };

  void Enter() override;
  Transition Update() override;
  void Exit() override;

  void UpdatePreparation();
  void OnModuleChanged(OnlineModule& module, bool running);
  void OnMatchmakingCompleted(const ZanterResult& result, const std::optional<MatchmadeData>& server);

  // The player's name and character for the match
  void ChoosePlayer();
  std::string GetPlayerName() const;
  uint8_t GetPlayerPawnDescriptorId() const;
  static std::string GetPlayerPawnSkin();

  Search m_search = Search::Waiting;
  ChoosePlaylist m_choosePlaylist;  // belongs to the search that is being prepared
  ScreenType m_menuSource{};
  ZanterResult m_MatchmakingResult;
  std::optional<ZanterResult::Code> m_TestError;
  int m_TestErrorLimit = 0;
  bool m_TestErrorSignout = false;
};

}  // namespace Zanter

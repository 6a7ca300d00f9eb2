#pragma once
#include "client/ui/flow/screens/BaseScreen.h"
#include "client/ui/widgets/ZanterButton.h"

#include <map>

namespace Tessaryn::Localization {
class LocalizedUIText;
}

namespace Zanter {

class UIControllerLeaderBoard;

/// Shows one type of leaderboard at a time, each in its own panel.
class ScreenLeaderboard : public BaseScreen {
public:
  enum class LeaderBoardType : int32_t { TopPlayers, Friends };
  struct LeaderboardTypeLocalization {
    LeaderBoardType leaderboardType = LeaderBoardType::Friends;
    int32_t localizationId = -1;
    static void Describe(Schema<LeaderboardTypeLocalization>& schema);
  };

  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  void ChangeCurrentTab(LeaderBoardType kind);
  /// These return the next or the previous type, and wrap around.
  LeaderBoardType GetNextLeaderBoardType() const;
  LeaderBoardType GetPreviousLeaderBoardType() const;
  static void Describe(Schema<ScreenLeaderboard>& schema);

private:
  static constexpr int KindCount = int(LeaderBoardType::Friends) + 1;

  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void RegisterEvents() override;
  bool BackInternal() override;
  void UpdateScreenPanel(LeaderBoardType kind);

  Ref<Tessaryn::Localization::LocalizedUIText> m_currentTabTxt;
  Ref<ZanterButton> m_previousTabBtn, m_nextTabBtn, m_backBtn;
  std::vector<Ref<Node>> m_childPanels;  // indexed by leaderboard type
  std::vector<LeaderboardTypeLocalization> m_leaderboardTypeLocalization;
  LeaderBoardType m_currentLeaderBoardType = LeaderBoardType::TopPlayers;
  std::map<LeaderBoardType, int32_t> m_leaderboardTypeLocalizationDictionary;
};

/// Panel for the leaderboard of the best players. It shows only the content of its template, because the services have
/// no rankings.
class UIPanelLeaderBoardsTopPlayers : public UIPanelBase {
public:
  void OnOpen() override;
  static UIControllerLeaderBoard* LeaderboardController();
  static void Describe(Schema<UIPanelLeaderBoardsTopPlayers>& schema);

private:
  void OnPanelAwaked(ZanterBehaviourRegister&) override {}
  void OnDestroyingPanel() override {}

  Ref<Node> m_LeaderBoardItemsContainer, m_playerRecord;
};

}  // namespace Zanter

#pragma once
#include "client/ui/flow/postmatch/PostMatchScreens.h"
#include "engine/render/Texture.h"
#include "shared/netcode/messages/session/HonorRewardType.h"

#include <map>

namespace Engine {
class Group;
class Image;
}  // namespace Engine

namespace Zanter {
struct SpawnInfoMessageData;
class UIPanelPostMatchLobbyHonorSystem;

/// A player's name, and the honors that he is given. A click on it honors him.
class UiPostMatchLobbyPlayerCard : public UIBehaviour {
public:
  void Initialize(Ref<UIPanelPostMatchLobbyHonorSystem> panel, std::shared_ptr<const SpawnInfoMessageData> spawnInfo);
  void OnClick();
  void AddAward(const std::string& text);

  static void Describe(Schema<UiPostMatchLobbyPlayerCard>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  void InstantiateAwardBox();

  Ref<ZanterButton> m_btn;
  Ref<Node> m_awardBoxTemplate, m_awardContainer;
  Ref<Label> m_txtPlayerName, m_txtPlayerFans;
  std::shared_ptr<const SpawnInfoMessageData> m_thisPlayerSpawnInfoData;
  Ref<UIPanelPostMatchLobbyHonorSystem> m_panelHonorSystem;
  Ref<Node> m_awardBox;  // none until the first award
  Ref<Label> m_txtAwardBoxTemplate;
};

/// A card for each player of the match. The player may honor one of the others.
class UIPanelPostMatchLobbyHonorSystem : public UIPanelBase {
public:
  struct AwardData {
    HonorRewardType award = HonorRewardType::TeamSpirit;
    int32_t localizationID = -1;
    static void Describe(Schema<AwardData>& schema);
  };

  void Initialize();
  /// Asks what the player is to be honored for.
  void GiveAward(std::shared_ptr<const SpawnInfoMessageData> player);
  void OnPopupAwardSelected(int index);
  /// Nobody can be honored any more.
  void CloseHonors();

  static void Describe(Schema<UIPanelPostMatchLobbyHonorSystem>& schema);

private:
  void OnPanelAwaked(ZanterBehaviourRegister& rbr) override;
  void OnDestroyingPanel() override {}
  void RegisterEvents() override;
  void UnregisterEvents() override;
  void OnDataUpdatedEvent();

  std::vector<AwardData> m_awardsData;  // as they are offered
  std::map<HonorRewardType, AwardData> m_awards;
  Ref<UiPostMatchLobbyPlayerCard> m_playerCardTemplate;
  Ref<Group> m_canvaGroup;
  std::map<std::string, Ref<UiPostMatchLobbyPlayerCard>> m_playerCards;  // by profile id; bots have none
  std::shared_ptr<const SpawnInfoMessageData> m_playerToHonor;
};

/// All players of the match side by side, with honors and the vote to stay together. Those two are offered only while
/// the server is still there.
class ScreenPostMatchLobby : public PostMatchScreen {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  void BtnContinue_OnClick() override;
  void BtnStayAsGroup_OnClick();

  static void Describe(Schema<ScreenPostMatchLobby>& schema);

private:
  void RegisterEvents() override;
  void UnregisterEvents() override;
  void GeneratePlayerLobby();
  void DisplayStayAsAGroupCounter();

  Ref<UIPanelPostMatchLobbyHonorSystem> m_panelHonorSystem;
  Ref<ZanterButton> m_btnStayAsGroup;
  Ref<Label> m_stayAsAGroupCounter;
  Ref<Image> m_renderTextureTarget;
  Ref<Node> m_onlineOnly;  // the vote, and how to honor
  bool m_alreadyVotedForStayAsAGroup = false;
  std::unique_ptr<Texture> m_playersRT;  // the set-up's camera draws on it for as long as it exists
};

}  // namespace Zanter

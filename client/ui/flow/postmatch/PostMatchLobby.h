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

/// Card with a player's name and the honors they have received. A click on it honors the player.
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
  Ref<Node> m_awardBox;  // null until the first award
  Ref<Label> m_txtAwardBoxTemplate;
};

/// Shows a card for each player of the match. The local player can honor one of the others.
class UIPanelPostMatchLobbyHonorSystem : public UIPanelBase {
public:
  struct AwardData {
    HonorRewardType award = HonorRewardType::TeamSpirit;
    int32_t localizationID = -1;
    static void Describe(Schema<AwardData>& schema);
  };

  void Initialize();
  /// Asks the local player which honor to give to `player`.
  void GiveAward(std::shared_ptr<const SpawnInfoMessageData> player);
  void OnPopupAwardSelected(int index);
  /// Ends the honoring: the cards can't be clicked any more.
  void CloseHonors();

  static void Describe(Schema<UIPanelPostMatchLobbyHonorSystem>& schema);

private:
  void OnPanelAwaked(ZanterBehaviourRegister& rbr) override;
  void OnDestroyingPanel() override {}
  void RegisterEvents() override;
  void UnregisterEvents() override;
  void OnDataUpdatedEvent();

  std::vector<AwardData> m_awardsData;  // in display order
  std::map<HonorRewardType, AwardData> m_awards;
  Ref<UiPostMatchLobbyPlayerCard> m_playerCardTemplate;
  Ref<Group> m_canvaGroup;
  std::map<std::string, Ref<UiPostMatchLobbyPlayerCard>> m_playerCards;  // the key is the profile id; bots have no card
  std::shared_ptr<const SpawnInfoMessageData> m_playerToHonor;
};

/// Shows all players of the match in a row, with buttons to honor others and to vote to stay together. Both are
/// available only while the server is still connected.
class ScreenPostMatchLobby : public PostMatchScreen {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  void BtnContinue_OnClick() override;
  void BtnStayAsGroup_OnClick();

  static void Describe(Schema<ScreenPostMatchLobby>& schema);

private:
  void OnDestroying() override;
  void RegisterEvents() override;
  void UnregisterEvents() override;
  /// Resizes the texture with the window. Otherwise, the players would be distorted and not stand at their names.
  void EachFrame() override;
  void GeneratePlayerLobby();
  void DisplayStayAsAGroupCounter();

  Ref<UIPanelPostMatchLobbyHonorSystem> m_panelHonorSystem;
  Ref<ZanterButton> m_btnStayAsGroup;
  Ref<Label> m_stayAsAGroupCounter;
  Ref<Image> m_renderTextureTarget;
  Ref<Node> m_onlineOnly;  // contains the vote and the instructions for honoring
  bool m_alreadyVotedForStayAsAGroup = false;
  // The camera of the setup draws into it, so it must exist as long as this screen.
  std::unique_ptr<Texture> m_playersRT;
};

}  // namespace Zanter

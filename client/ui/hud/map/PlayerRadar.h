#pragma once
#include "client/ui/hud/root/UIHUDWidget.h"
#include "engine/render/Drawable.h"

namespace Zanter {

/// Model on a player that points at the nearest opponent. It gets smaller and more transparent with distance. The code
/// that creates it must fill `opponentPlayers`.
class PlayerRadar : public UIHUDWidget {
public:
  float minimumDistance = 5, maximumDistance = 30;
  float minimumDistanceOpacity = 0, maximumDistanceOpacity = 1;  // lowest and highest opacity
  float minimumDistanceScale = 0.3f, maximumDistanceScale = 1;   // lowest and highest scale
  Ref<Node> playerToFollow;
  std::vector<Ref<Node>> opponentPlayers;

  static void Describe(Schema<PlayerRadar>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, 1000); }
  void OnStart() override;
  void OnUpdate(float deltatime) override;
  void OnMatchStarted() { m_matchStarted = true; }
  void PointAtFollowedPlayer();

  Ref<Node> thisPlayer;
  float curDistWithFollowingPlayer = 0;
  Ref<Drawable> m_radarRenderer;
  bool m_matchStarted = false;
};

}  // namespace Zanter

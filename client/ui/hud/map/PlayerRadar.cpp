#include "client/ui/hud/map/PlayerRadar.h"

#include "engine/render/Material.h"
#include "engine/type/Schema.h"

namespace Zanter {

void PlayerRadar::OnStart() {
  m_radarRenderer = GetNode().Find<Drawable>();
  m_radarRenderer->SetEnabled(false);
  thisPlayer = &GetNode();
  while (thisPlayer->Parent()) thisPlayer = thisPlayer->Parent();
  Listen<&PlayerRadar::OnMatchStarted>(Gameplay::MatchStarted);
}

void PlayerRadar::OnUpdate(float) {
  if (!m_matchStarted) return;
  if (playerToFollow) PointAtFollowedPlayer();
  for (const Ref<Node>& opponent : opponentPlayers) {
    if (!opponent) continue;
    if (!playerToFollow || Distance(opponent->Position(), thisPlayer->Position()) < curDistWithFollowingPlayer) {
      playerToFollow = opponent;
    }
  }
}

void PlayerRadar::PointAtFollowedPlayer() {
  curDistWithFollowingPlayer = Distance(thisPlayer->Position(), playerToFollow->Position());
  m_radarRenderer->SetEnabled(curDistWithFollowingPlayer < maximumDistance);
  if (!m_radarRenderer->IsEnabled()) return;
  const float fraction = InverseLerp(minimumDistance, maximumDistance, curDistWithFollowingPlayer);
  for (int part = 0; part < int(m_radarRenderer->Materials().size()); ++part) {
    Material& material = m_radarRenderer->OwnMaterial(part);
    const ShaderValue* value = material.Values().Find("colour");
    const Colour colour = value && std::holds_alternative<Colour>(*value) ? std::get<Colour>(*value) : Colour::White;
    material.Set("colour", colour.WithAlpha(Lerp(maximumDistanceOpacity, minimumDistanceOpacity, fraction)));
  }
  GetNode().SetLocalScale(Vec3{1, 1, 1} * Lerp(maximumDistanceScale, minimumDistanceScale, fraction));
  GetNode().SetRotation(Quat::LookRotation(playerToFollow->Position() - GetNode().Position()));
}

void PlayerRadar::Describe(Schema<PlayerRadar>& schema) {
  using T = PlayerRadar;
  schema.Fields<&T::minimumDistance, &T::maximumDistance, &T::minimumDistanceOpacity, &T::maximumDistanceOpacity,
                &T::minimumDistanceScale, &T::maximumDistanceScale>();
  schema.Optional<&T::playerToFollow, &T::opponentPlayers>();
}

}  // namespace Zanter

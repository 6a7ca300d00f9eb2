/*
 * Answers what bots and the code around them ask: settings, names, attributes, control zones and
 * where to aim at a moving target. The functions are static and share one piece of state, the
 * settings kept in m_AISettings. ResolveBotName finds its generator through them, so a change of
 * settings also changes where names come from.
 */
#include "client/bots/tactics/AIUtilities.h"

#include "client/bots/data/AISettings.h"
#include "client/bots/data/NameGenerator.h"
#include "client/match/arena/ControlZone.h"
#include "client/match/arena/GameModeItemManager.h"
#include "client/pawn/core/PawnProto.h"
#include "client/pawn/data/PawnSettings.h"
#include "client/startup/assets/GlobalConfigsAsset.h"
#include "client/startup/boot/Main.h"
#include "client/startup/logging/Logs.h"
#include "engine/physics/Collider.h"

#include <algorithm>

namespace Zanter {

Ref<AISettings> AIUtilities::AISettings() {
  // Fetched on first use and then kept. Setting null makes the next call take Main's again, which
  // needs Main::Instance.
  if (!m_AISettings) m_AISettings = Main::Instance->GlobalConfigsAsset()->m_AISettings;
  return m_AISettings;
}

float AIUtilities::GetBotAttribute(const PawnProto& pawn, BotAttribute attribute) {
  return pawn.Settings().m_BotAttributes->GetBotAttribute(attribute, pawn.Difficulty());
}

std::string AIUtilities::ResolveBotName() {
  const Ref<NameGenerator> generator = AISettings()->m_NameGenerator;
  return generator ? GenerateRandomName(generator.Get()) : "";
}

std::string AIUtilities::GenerateRandomName(NameGenerator* generator) {
  if (generator) return generator->GetName();
  Logs::LogError(Logs::Cat::AI,
                 "Trying to generate a random name using an invalid name generator - Name \"Stranger\" was assigned");
  return "Stranger";
}

bool AIUtilities::IsInsideAnyControlZone(const PawnProto& pawn, Ref<ControlZone>& zone) {
  std::vector<ColliderId> around;
  const Vec3 middle = pawn.GetNode().Position() + Vec3::Up * (pawn.Height() / 2);
  // The sphere is tiny, so what counts is whether the pawn's middle is in an area, not whether its
  // edge touches one.
  pawn.World().Collision().Overlap(Shape::OfSphere(0.01f), middle, {}, around, {.m_triggers = true});

  const auto zones =
      Main::Instance->GameModeItemManager().GetAllRegisteredItemsOfType<ControlZone>(GameModeItemType::ControlZone);
  // The overlap yields only collider ids, so they are matched back to the zones here. A zone
  // without a Collider can't be found.
  const auto found = std::ranges::find_if(zones, [&](const Ref<ControlZone>& each) {
    const Ref<Collider> area = each->GetNode().Find<Collider>();
    return area && std::ranges::count(around, area->Handle()) > 0;
  });
  // Written in both cases, so a zone left over from an earlier call is cleared.
  zone = found == zones.end() ? nullptr : *found;
  return bool(zone);
}

/// The time t solves |way + velocity t| = speed t.
Vec3 AIUtilities::ComputeInterceptOffset(Vec3 shooterPosition, float projectileSpeed, Vec3 targetPosition,
                                         Vec3 targetVelocity) {
  const Vec3 way = targetPosition - shooterPosition;
  // Squared, the equation becomes a t^2 - b t - |way|^2 = 0. With way (10, 0, 0), velocity (0, 3,
  // 0) and speed 5, a is 16, b is 0 and the discriminant 6400. The times are -2.5 and 2.5, and the
  // offset is (0, 7.5, 0).
  const float a = projectileSpeed * projectileSpeed - targetVelocity.SquaredLength();
  const float b = 2 * Dot(way, targetVelocity);
  const float discriminant = b * b + 4 * a * way.SquaredLength();
  // The times are divided by 2a, so a must not be near zero, and a negative discriminant has no
  // real root.
  if (Near(a, 0) || discriminant < 0) return {};

  const float root = std::sqrt(discriminant), first = (b - root) / (2 * a), second = (b + root) / (2 * a);
  // The earliest time that isn't in the past counts. If both are negative, a negative one is left,
  // which Max turns into no offset.
  const float time = first < 0 ? second : second < 0 ? first : Min(first, second);
  return targetVelocity * Max(time, 0);
}

}  // namespace Zanter

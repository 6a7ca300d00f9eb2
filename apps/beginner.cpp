// Plays matches against easy bots like a beginner, with the whole client and a round trip time of 60 ms. The player
// holds the stick forward, locks on to opponents in view, taps the attack button twice a second and a power button
// every two seconds. Prints how the locks end, how many presses start nothing, the results of the fights, and how often
// the server corrects the player's movement.
//
//     beginner [CHARACTER [MATCHES [FIRST_SEED [ROUND_TRIP]]]]
//
// CHARACTER is SwordAndShield, Archer, LongSword or Alchemist, and ROUND_TRIP is in milliseconds.
#include "apps/common/UnattendedGame.h"
#include "base/settings/Settings.h"
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/match/camera/CameraSystem.h"
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "client/game/startup/boot/DataManager.h"
#include "engine/input/Input.h"
#include "engine/navigation/NavigationMesh.h"
#include "server/GameServer.h"
#include "shared/abilities/data/AbilityKindsData.h"
#include "shared/abilities/effects/GameplayEffect.h"
#include "shared/abilities/system/AbilityLaunchTable.h"
#include "shared/abilities/system/AbilityUtils.h"
#include "shared/abilities/system/BaseAbility.h"

#include <algorithm>
#include <iostream>

using namespace Engine;
using namespace Zanter;

namespace {

constexpr double PressTime = 0.1, PressInterval = 0.5;  // seconds
constexpr double ResponseTime = 0.6;  // seconds; a press counts as lost if the server starts no ability in this time
constexpr float LockRange = 9;        // distance at which the player locks on, in metres
// Metres; two skaters pass each other below PassedAt, and can pass again above ApartAt.
constexpr float PassedAt = 0.5f, ApartAt = 1.5f;

struct Button {
  ButtonType m_type;
  Element m_key;
  int m_presses = 0, m_lost = 0;
  int m_early = 0;           // lost presses that came while the button's last ability was still running
  double m_since = 0;        // time of the last press
  bool m_isPending = false;  // true until an ability starts
  bool m_isEarly = false;

  void EndPress() {
    m_lost += m_isPending;
    m_early += m_isPending && m_isEarly;
    m_isPending = false;
  }
};

/// Sums of all matches.
struct Tally {
  std::vector<double> m_locks, m_lifetimes;  // seconds
  int m_locksPassed = 0, m_locksTooShort = 0, m_passes = 0, m_turns = 0, m_strikes = 0, m_hits = 0;
  int m_kills = 0, m_deaths = 0, m_movementErrors = 0;
  double m_damage = 0, m_alive = 0;
  std::array<Button, 4> m_buttons{{{ButtonType::Attack, Element::PadRightTrigger},
                                   {ButtonType::Power1, Element::PadX},
                                   {ButtonType::Power2, Element::PadY},
                                   {ButtonType::Power3, Element::PadB}}};
};

double MedianOf(std::vector<double> values) {
  if (values.empty()) return 0;
  const auto middle = values.begin() + ptrdiff_t(values.size() / 2);
  std::ranges::nth_element(values, middle);
  return *middle;
}

Vec2 Flat(Vec3 v) { return {v.x, v.z}; }

/// Simulates a beginner with a gamepad. Uses only information that their own client has.
class Player : public IInputSource {
public:
  Player(Tally& tally, const GameManager& match) : m_tally(tally), m_match(match) {}

  void Poll(double now, std::vector<InputEvent>& to) override {
    const PawnProto* self = m_match.LocalPawnProto();
    m_now = now;
    m_events = &to;
    if (!self || self->IsDead() || !m_isFight) return LetGo();
    const Pose camera = CameraSystem::InGame()->GameplayCam();
    const PawnProto* opponent = NearestOpponent(*self);
    const bool isLocked = self->m_ControlInput.m_CamTargetLocked;
    const Vec2 toOpponent = opponent ? Flat(opponent->GetNode().Position() - self->GetNode().Position()) : Vec2();
    const auto angleTo = [&](Vec2 to) {
      const Vec2 ahead = Flat(camera.m_rotation * Vec3::Forward), right = Flat(camera.m_rotation * Vec3::Right);
      return std::atan2(Dot(to, right), Dot(to, ahead));
    };
    const bool isInView = opponent && Abs(angleTo(toOpponent)) < 0.6f;
    const float angle = opponent ? angleTo(NextCorner(*self, *opponent)) : 0;

    Set(Element::PadLeftY, 1);
    Set(Element::PadRightX, isLocked || !opponent || Abs(angle) < 0.1f ? 0 : Clamp(angle, -0.8f, 0.8f));
    if (!isLocked && isInView && toOpponent.Length() < LockRange && now > m_nextLock) {
      Set(Element::PadRightStick, 1);
      m_nextLock = now + 1;
    } else {
      Set(Element::PadRightStick, 0);
    }
    Press(*self, isInView && toOpponent.Length() < m_attackRange);
  }

  bool m_isFight = false;
  float m_attackRange = 3;

private:
  const PawnProto* NearestOpponent(const PawnProto& self) const {
    const PawnProto* nearest = nullptr;
    const auto distance = [&](const PawnProto& other) {
      return Distance(other.GetNode().Position(), self.GetNode().Position());
    };
    for (const auto& pawn : m_match.PlayerList()) {
      const PawnProto& other = *pawn->PawnProto();
      if (PawnUtils::ComputeFightAttitude(self, other) != FightAttitude::Hostile || other.IsDeadOrSuspended()) continue;
      if (!nearest || distance(other) < distance(*nearest)) nearest = &other;
    }
    return nearest;
  }

  /// Returns the direction to the next corner of the path to the opponent, which leads around walls.
  Vec2 NextCorner(const PawnProto& self, const PawnProto& opponent) {
    const Vec3 from = self.GetNode().Position();
    const NavigationMesh* mesh = self.World().Navigation();
    if (mesh && mesh->FindPath(from, opponent.GetNode().Position(), m_path)) {
      for (const Vec3 corner : m_path) {
        if (Flat(corner - from).Length() > 0.7f) return Flat(corner - from);
      }
    }
    return Flat(opponent.GetNode().Position() - from);
  }

  /// Taps the attack button and, every two seconds, a power button that is ready.
  void Press(const PawnProto& self, bool wants) {
    for (const Button& button : m_tally.m_buttons) {
      if (m_now >= button.m_since + PressTime) Set(button.m_key, 0);
    }
    if (!wants || m_now < m_nextPress) return;
    m_nextPress = m_now + PressInterval / 2;
    const size_t turn = m_turn++;
    if (turn % 2 == 0) return Press(self, m_tally.m_buttons[0]);
    for (size_t i = 0; i < 3 && turn % 8 == 1; ++i) {
      Button& power = m_tally.m_buttons[1 + (turn / 8 + i) % 3];
      if (IsReady(self, power.m_type)) return Press(self, power);
    }
  }
  void Press(const PawnProto& self, Button& button) {
    button.EndPress();
    ++button.m_presses;
    button.m_isEarly = std::ranges::any_of(AbilitiesOf(self, button.m_type), [&](const BaseAbilityData* ability) {
      return self.AbilitySystem().IsAbilityCurrentlyActive(ability);
    });
    button.m_isPending = true;
    button.m_since = m_now;
    Set(button.m_key, 1);
  }

  static std::vector<const BaseAbilityData*> AbilitiesOf(const PawnProto& self, ButtonType button) {
    std::vector<const BaseAbilityData*> abilities;
    for (const AbilityLaunchEntry& entry : self.Settings().m_AbilityLaunchTable->m_LaunchEntries) {
      const bool isItsButton = entry.m_Condition.m_InputCondition.m_ButtonToTest == button;
      if (entry.m_Type == AbilityRequestType::Start && isItsButton) abilities.push_back(entry.m_AbilityData.Get());
    }
    return abilities;
  }
  static bool IsReady(const PawnProto& self, ButtonType button) {
    const std::vector<const BaseAbilityData*> abilities = AbilitiesOf(self, button);
    float remaining = 0;
    return !abilities.empty() &&
           AbilityUtils::CheckCost(*abilities[0], self.AbilitySystem().Attributes(), self.Settings()) &&
           !self.AbilitySystem().IsAbilityOnCooldown(abilities[0], remaining) &&
           !self.AbilitySystem().IsAbilityCurrentlyActive(abilities[0]);
  }

  void LetGo() {
    for (const Element key : {Element::PadLeftY, Element::PadRightX, Element::PadRightStick}) Set(key, 0);
    for (const Button& button : m_tally.m_buttons) Set(button.m_key, 0);
  }
  void Set(Element key, float value) {
    if (std::exchange(m_values[size_t(key)], value) == value) return;
    if (!std::exchange(m_hasPad, true))
      m_events->push_back({.m_time = m_now, .m_kind = InputKind::PadAdded, .m_text = "Pad"});
    m_events->push_back({.m_time = m_now, .m_element = key, .m_value = value});
  }

  Tally& m_tally;
  const GameManager& m_match;
  std::vector<InputEvent>* m_events = nullptr;
  std::array<float, ElementCount> m_values{};
  std::vector<Vec3> m_path;
  double m_now = 0, m_nextLock = 0, m_nextPress = 0;
  size_t m_turn = 0;
  bool m_hasPad = false;
};

/// Collects the statistics of a match. The client reports the player's locks, the server the hits.
class Watch {
public:
  Watch(Tally& tally, GameManager& match, Server::GameServer& server)
      : m_tally(tally), m_match(match), m_id(match.LocalPawnProto()->NetworkID()) {
    server.GetMatch().GetFight()->m_contacts.m_resolved.Add(Bind<&Watch::OnHit>(this));
    server.GetMatch().m_killed.Add(Bind<&Watch::OnKill>(this));
    for (const Server::Skater& skater : server.GetMatch().GetSimulation()->Skaters()) {
      AbilitySystemEvents& events = skater.Abilities().Events();
      events.m_EffectApplied.Add(Bind<&Watch::OnEffect>(this));
      if (skater.Id() == m_id) events.m_AbilityUsed.Add(Bind<&Watch::OnUsed>(this));
    }
    ClientPrediction::OnRecordPredictionErrorPercent.Add(Bind<&Watch::OnPredictionError>(this));
  }
  ~Watch() { ClientPrediction::OnRecordPredictionErrorPercent.RemoveAllOf(this); }

  void Frame(double now) {
    const PawnProto* self = m_match.LocalPawnProto();
    if (!self) return;
    if (self->IsDead() != m_wasDead) {
      m_wasDead = self->IsDead();
      if (m_wasDead) m_tally.m_lifetimes.push_back(now - m_born);
      m_born = now;
    }
    for (Button& button : m_tally.m_buttons) {
      if (!button.m_isPending || now < button.m_since + ResponseTime) continue;
      button.m_presses -= m_wasDead;
      button.m_isPending &= !m_wasDead;
      button.EndPress();
    }
    WatchLock(*self, now);
    if (m_wasDead) return;
    m_tally.m_alive += 1.0 / 60;
    WatchPasses(*self);
    WatchView();
  }

private:
  void OnHit(const Server::Skater&, const CombatContact& contact) {
    if (contact.m_InstigatorNetworkID != m_id) return;
    m_tally.m_hits += std::exchange(m_lastHit, contact.m_AttackId) != contact.m_AttackId;
  }
  void OnKill(const KillNotification& kill) {
    m_tally.m_kills += kill.m_KillerId == m_id && kill.m_TargetId != m_id;
    m_tally.m_deaths += kill.m_TargetId == m_id;
  }
  void OnEffect(const GameplayEffect& effect, float change) {
    if (effect.Data().m_AttributeType != GameplayAttributeType::Health || !effect.Instigator()) return;
    if (change < 0 && effect.Instigator()->NetworkID() == m_id && effect.Owner()->NetworkID() != m_id) {
      m_tally.m_damage -= double(change);
    }
  }
  void OnUsed(const BaseAbilityData& data) {
    for (const auto& entry : m_match.LocalPawnProto()->Settings().m_AbilityLaunchTable->m_LaunchEntries) {
      if (entry.m_AbilityData->Name() != data.Name() || entry.m_Type != AbilityRequestType::Start) continue;
      for (Button& button : m_tally.m_buttons) {
        if (entry.m_Condition.m_InputCondition.m_ButtonToTest != button.m_type) continue;
        button.m_isPending = false;
        m_tally.m_strikes += button.m_type == ButtonType::Attack;
      }
      return;
    }
  }

  /// Errors other than those of movement, such as an ability that only the server has started, count exactly 100 %.
  /// Respawns, teleports and pulls aren't predicted. When a pull ends, the client learns of it later.
  void OnPredictionError(float percent) {
    constexpr float minRespawn = 2;     // metres
    constexpr int snapshotsOfPull = 8;  // after its end
    using Displacement = MovementPhaseData::DisplacementTypes;
    PawnProto* self = m_match.LocalPawnProto();
    if (!self) return;
    const auto displacement = self->Context().m_MovementPhaseData->m_DisplacementType;
    m_snapshotsSincePull = displacement == Displacement::FollowInstigatorProjectile ? 0 : m_snapshotsSincePull + 1;
    const bool isTeleporting = self->AbilitySystem().FindAbility(
        [](const BaseAbility& ability) { return ability.AbilityData()->GetPoolID() == AbilityPoolID::Teleport; });
    const bool isWrong = percent >= Settings::Client::PredictionRollbackDiffPercent.Value() && percent != 100;
    const float distance = percent / 100 * Settings::Client::PredictedMovementMaxDiffPercent.Value();
    m_tally.m_movementErrors +=
        isWrong && distance < minRespawn && m_snapshotsSincePull > snapshotsOfPull && !isTeleporting;
  }

  void WatchLock(const PawnProto& self, double now) {
    const uint32_t id = self.m_ControlInput.m_CamTargetLocked ? self.m_ControlInput.m_BillboardLockTargetNetworkID
                                                              : ControlInputClass::InvalidBillboardID;
    if (id == m_locked) return;
    if (const PawnProto* opponent = m_match.GetPawnProtoFromNetworkID(m_locked)) {
      m_tally.m_locks.push_back(now - m_lockedSince);
      const bool isNear = Distance(opponent->GetNode().Position(), self.GetNode().Position()) < 2;
      m_tally.m_locksPassed += isNear && !opponent->IsDead() && !self.IsDead();
      m_tally.m_locksTooShort += now - m_lockedSince < 0.5;
    }
    m_locked = id;
    m_lockedSince = now;
  }

  void WatchPasses(const PawnProto& self) {
    for (const auto& pawn : m_match.PlayerList()) {
      const PawnProto& other = *pawn->PawnProto();
      if (PawnUtils::ComputeFightAttitude(self, other) != FightAttitude::Hostile) continue;
      const float distance = Flat(other.GetNode().Position() - self.GetNode().Position()).Length();
      bool& isWithin = m_isWithin[other.NetworkID()];
      if (!isWithin && distance < PassedAt && !other.IsDead()) {
        isWithin = true;
        ++m_tally.m_passes;
      }
      if (distance > ApartAt) isWithin = false;
    }
  }

  void WatchView() {
    const Vec2 view = Flat(CameraSystem::InGame()->GameplayCam().m_rotation * Vec3::Forward).Normalized();
    m_views.push_back(view);
    if (m_views.size() <= 12) return;  // 12 frames are 0.2 s
    const bool hasTurned = Dot(m_views.front(), view) < 0;
    m_views.pop_front();
    if (!hasTurned) return;
    ++m_tally.m_turns;
    m_views.clear();
  }

  Tally& m_tally;
  GameManager& m_match;
  const uint32_t m_id;
  uint32_t m_locked = ControlInputClass::InvalidBillboardID, m_lastHit = 0;
  double m_lockedSince = 0, m_born = 0;
  int m_snapshotsSincePull = 0;
  bool m_wasDead = true;
  std::map<uint32_t, bool> m_isWithin;
  std::deque<Vec2> m_views;
};

bool PlayMatch(UnattendedGame& game, WeaponClass character, double roundTrip, Tally& tally) {
  const auto hasPawn = [&] {
    if (const auto& main = Main::Instance; main && main->IsInitialized()) {
      const PawnUtils& tables = main->PawnUtils();
      main->DataManager().m_lastGameStartConfig.m_selectedPawnDescriptor =
          tables.ResolvePawnDescriptorID(tables.ResolveWeaponClass(character));
    }
    return game.Match() != nullptr;
  };
  if (!game.RunUntil(hasPawn, 120)) return false;
  game.Servers().Network().SetQuality({.m_latency = roundTrip / 2});
  GameManager& match = *game.Match();
  Watch watch(tally, match, *game.Servers().Server());
  Player player(tally, match);
  const bool isRanged = character == WeaponClass::Archer || character == WeaponClass::Alchemist;
  player.m_attackRange = isRanged ? 12 : 3;
  game.GetInput().AddSource(player);
  const auto isOver = [&] {
    player.m_isFight = match.GameMode() && match.GameMode()->IsInGame();
    if (player.m_isFight) watch.Frame(game.GetClock().Now());
    return Main::Instance->ClientFlow().IsAfterMatch();
  };
  const bool hasEnded = game.RunUntil(isOver, 600);
  game.GetInput().RemoveSource(player);
  return hasEnded && game.RunUntil([] { return Main::Instance->ClientFlow().IsIdle(); }, 60);
}

void Print(const Tally& tally) {
  const double minutes = tally.m_alive / 60, locks = double(tally.m_locks.size()) / 100;
  std::cout << Format("{0:f1} minutes alive\n", minutes)
            << Format("locks: {0}, median {1:f1} s, {2:f0} % end beside the opponent, {3:f0} % within 0.5 s\n",
                      tally.m_locks.size(), MedianOf(tally.m_locks), tally.m_locksPassed / locks,
                      tally.m_locksTooShort / locks)
            << Format(
                   "a minute: {0:f1} opponents passed through, {1:f1} turns of the view by 90 degrees, {2:f0} damage\n",
                   tally.m_passes / minutes, tally.m_turns / minutes, tally.m_damage / minutes)
            << Format("{0:f0} % of {1} strikes hit, median life {2:f1} s, {3} kills, {4} deaths\n",
                      100.0 * tally.m_hits / tally.m_strikes, tally.m_strikes, MedianOf(tally.m_lifetimes),
                      tally.m_kills, tally.m_deaths)
            << Format("{0:f2} movement errors a minute\n", tally.m_movementErrors / minutes);
  for (const Button& button : tally.m_buttons) {
    const double percent = 100.0 / std::max(button.m_presses, 1);
    std::cout << Format("{0}: {1:f0} % of {2} presses start nothing, {3:f0} % as the last ability still runs\n",
                        button.m_type, percent * button.m_lost, button.m_presses, percent * button.m_early);
  }
}

}  // namespace

int main(int count, char** arguments) {
  const auto character = FromName<WeaponClass>(count > 1 ? arguments[1] : "SwordAndShield");
  if (!character) {
    std::cerr << "usage: beginner [SwordAndShield|Archer|LongSword|Alchemist [MATCHES [FIRST_SEED [ROUND_TRIP]]]]\n";
    return 2;
  }
  const int matches = count > 2 ? std::atoi(arguments[2]) : 8;
  UnattendedGame game({.m_seed = count > 3 ? std::strtoull(arguments[3], nullptr, 10) : 1});
  const double roundTrip = count > 4 ? std::atof(arguments[4]) / 1000 : 0.06;
  Tally tally;
  for (int i = 0; i < matches; ++i) {
    if (!PlayMatch(game, *character, roundTrip, tally)) return 1;
  }
  Print(tally);
}

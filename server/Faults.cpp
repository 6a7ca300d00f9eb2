#include "server/Faults.h"

#include "base/logging/Logs.h"
#include "base/settings/ParseValue.h"
#include "server/Match.h"

#include <algorithm>

namespace Zanter::Server {

struct Faults::Switch {
  std::string_view m_name;
  bool Faults::*m_fault;
};
const Faults::Switch Faults::s_switches[] = {
    {"reject", &Faults::m_reject},
    {"full", &Faults::m_full},
    {"foreign-key", &Faults::m_foreignKey},
    {"flip-bit", &Faults::m_flipBit},
    {"unknown-arena", &Faults::m_unknownArena},
    {"no-spawns", &Faults::m_noSpawns},
    {"hold-start", &Faults::m_holdStart},
    {"bad-descriptor", &Faults::m_badDescriptor},
    {"bad-team", &Faults::m_badTeam},
};

struct Faults::Action {
  std::string_view m_name;
  void (Faults::*m_do)(std::string_view argument);
};
const Faults::Action Faults::s_actions[] = {
    {"disconnect", &Faults::Disconnect},
    {"silence", &Faults::FallSilent},
    {"no-response", &Faults::FallSilent},
    {"garbage", &Faults::SendGarbage},
    {"bad-counts", &Faults::SendBadCounts},
    {"bad-values", &Faults::SendBadValues},
    {"net", &Faults::DegradeLink},
    {"push", &Faults::Push},
    {"root", &Faults::Root},
    {"stall", &Faults::Stall},
    {"speed", &Faults::SpeedUp},
    {"hit", &Faults::Hit},
    {"refuse-ability", &Faults::RefuseAbility},
};

void Faults::Trigger(std::string_view fault) {
  const std::string_view name = fault.substr(0, fault.find(' '));
  const std::string_view argument = fault.substr(std::min(name.size() + 1, fault.size()));
  if (const auto* found = std::ranges::find(s_switches, name, &Switch::m_name); found != std::end(s_switches)) {
    this->*found->m_fault = true;
  } else if (const auto* action = std::ranges::find(s_actions, name, &Action::m_name); action != std::end(s_actions)) {
    (this->*action->m_do)(argument);
  } else {
    Logs::LogError(Logs::Cat::NETWORK, "There is no fault {0}.", name);
  }
}

SnapshotWriter::Fault Faults::TakeSnapshotFault() {
  if (m_snapshots.empty()) return SnapshotWriter::Fault::None;
  const SnapshotWriter::Fault next = m_snapshots.front();
  m_snapshots.pop_front();
  return next;
}

void Faults::Disconnect(std::string_view code) {
  const uint32_t number = ParseNumber<uint32_t>(code).value_or(0);
  for (const auto& [id, player] : m_context.m_players) m_context.m_transport.Disconnect(id, number);
}

void Faults::FallSilent(std::string_view) { m_context.m_transport.SimulateLoss(1); }

/// Sends each client an empty message, a far too long one, and random bytes.
void Faults::SendGarbage(std::string_view id) {
  const auto group = ParseNumber<uint16_t>(id).value_or(0);
  Random random;
  Buffer noise(200);
  for (uint8_t& byte : noise) byte = uint8_t(random.Bits());
  for (auto& [peer, player] : m_context.m_players) {
    for (const Buffer& garbage : {Buffer(), Buffer(60'000, 0xFF), noise}) {
      player.Send(ZanterMessageGroupIds(group), garbage, Delivery::Reliable);
    }
  }
}

void Faults::SendBadCounts(std::string_view) {
  using enum SnapshotWriter::Fault;
  m_snapshots = {FeedbackCount, None, AbilityCount, None, NotificationClass};
}

void Faults::SendBadValues(std::string_view) { m_snapshots = {SnapshotWriter::Fault::Values}; }

/// Sets the quality of all connections. The text has the form "latency=80 jitter=20 loss=5 duplicate=1 reorder=1", in
/// milliseconds and percent.
void Faults::DegradeLink(std::string_view text) {
  static constexpr struct {
    std::string_view m_name;
    double LinkConditions::*m_value;
    double m_unit;
  } values[] = {
      {"latency=", &LinkConditions::m_latency, 0.001}, {"jitter=", &LinkConditions::m_jitter, 0.001},
      {"loss=", &LinkConditions::m_loss, 0.01},        {"duplicate=", &LinkConditions::m_duplicated, 0.01},
      {"reorder=", &LinkConditions::m_reorder, 0.01},
  };
  LinkConditions quality;
  for (const auto& value : values) {
    const size_t at = text.find(value.m_name);
    if (at == text.npos) continue;
    const std::string_view number = text.substr(at + value.m_name.size());
    quality.*value.m_value = ParseNumber<double>(number.substr(0, number.find(' '))).value_or(0) * value.m_unit;
  }
  m_context.m_sending.SetQuality(quality);
  m_context.m_receiving.SetQuality(quality);
}

// Faults of players' pawns, which their clients predict

void Faults::Push(std::string_view metres) {
  const float distance = ParseNumber<float>(metres).value_or(1);
  Simulation* simulation = m_context.m_match.GetSimulation();
  for (auto& [id, player] : m_context.m_players) {
    Skater* skater = simulation ? simulation->FindSkater(id) : nullptr;
    if (skater) skater->Push(skater->Record().m_rotation * Vec3::Right * distance);
  }
}

void Faults::Root(std::string_view seconds) {
  m_rootedUntil = m_context.m_clock.Now() + ParseNumber<double>(seconds).value_or(1);
}

void Faults::Stall(std::string_view seconds) {
  m_stalledUntil = m_context.m_clock.Now() + ParseNumber<double>(seconds).value_or(1);
}

void Faults::SpeedUp(std::string_view factor) {
  Simulation* simulation = m_context.m_match.GetSimulation();
  if (simulation) simulation->m_playerSpeed = ParseNumber<float>(factor).value_or(1);
}

/// Causes a light hit without damage by the nearest other skater, at any distance.
void Faults::Hit(std::string_view) {
  Fight* fight = m_context.m_match.GetFight();
  if (!fight) return;
  const HitColliderZones harmless;
  auto& skaters = m_context.m_match.GetSimulation()->Skaters();
  for (Skater& target : skaters) {
    if (target.IsBot()) continue;
    const auto distance = [&](const Skater& other) {
      return std::pair(&other == &target, Distance(other.Position(), target.Position()));
    };
    Attack attack{&*std::ranges::min_element(skaters, {}, distance), &harmless};
    fight->m_contacts.Resolve(attack, {&target, target.Chest()});
  }
}

void Faults::RefuseAbility(std::string_view) {
  if (Simulation* simulation = m_context.m_match.GetSimulation()) simulation->m_refusesAbility = true;
}

}  // namespace Zanter::Server

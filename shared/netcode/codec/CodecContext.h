#pragma once
#include "engine/math/Bounds.h"
#include "shared/abilities/data/AbilityPoolID.h"
#include "shared/netcode/codec/MessageCompressors.h"

#include <algorithm>
#include <optional>
#include <string_view>
#include <vector>

namespace Zanter {

/// Positions travel as steps within the arena's playable space. An arena that doesn't tell one has no ranges, and its
/// positions take the form of all other numbers.
struct PositionRanges {
  std::optional<CompressorFloat> Float_Position_X, Float_Position_Y, Float_Position_Z;

  PositionRanges() = default;
  explicit PositionRanges(const Bounds& playable);
  /// The same, and a log line.
  static PositionRanges OfArena(std::string_view friendlyName, const std::optional<Bounds>& playable);
};

/// Assets travel as their places in tables that both ends sort by name. The sizes decide how many bits a place takes.
struct TableSizes {
  int32_t m_PawnDescriptors = 0;
  int32_t m_PawnSettings = 0;
  int32_t m_Projectiles = 0;
  int32_t m_BehaviorData = 0;
  std::vector<AbilityPoolID> m_Abilities;  // by id: which kind of state it sends
  int32_t m_BotBehavior = -1;              // the first for bots that take a player's place

  AbilityPoolID AbilityKind(int32_t id) const {
    return id >= 0 && size_t(id) < m_Abilities.size() ? m_Abilities[size_t(id)] : AbilityPoolID::Invalid;
  }

  // Each range begins with -1 for none.
  CompressorInt PawnInfoCompressor() const { return {-1, std::max(m_PawnDescriptors, m_PawnSettings)}; }
  CompressorInt BotBehaviorDataCompressor() const { return {-1, m_BehaviorData}; }
  CompressorInt AbilityIDCompressor() const { return {-1, int32_t(m_Abilities.size())}; }
  CompressorInt ProjectileIDCompressor() const { return {-1, m_Projectiles}; }
};

/// What both ends of a match must agree on before one understands the other. Each packet has its own, so that a client
/// and a server can live in one process.
struct CodecContext {
  PositionRanges m_Positions;
  TableSizes m_Tables;
  /// Snapshots tell where their sections begin, and more about each pawn.
  bool m_DebugData = false;
};

}  // namespace Zanter

#pragma once
#include "engine/math/Bounds.h"
#include "shared/abilities/data/AbilityPoolID.h"
#include "shared/netcode/codec/MessageCompressors.h"

#include <algorithm>
#include <optional>
#include <string_view>
#include <vector>

namespace Zanter {

/// Ranges for compressing positions, which are quantized to the arena's playable space. If the arena defines no such
/// space, the ranges are empty and positions are sent like all other numbers.
struct PositionRanges {
  std::optional<CompressorFloat> Float_Position_X, Float_Position_Y, Float_Position_Z;

  PositionRanges() = default;
  explicit PositionRanges(const Bounds& playable);
  /// Creates the ranges for an arena and logs them.
  static PositionRanges OfArena(std::string_view friendlyName, const std::optional<Bounds>& playable);

  /// Returns a position as the receiver of a message reads it.
  Vec3 Quantize(Vec3 position) const;
};

/// Sizes of the asset tables. An asset is sent as its index in a table that client and server both sort by name. The
/// table's size determines the number of bits of an index.
struct TableSizes {
  int32_t m_PawnDescriptors = 0;
  int32_t m_PawnSettings = 0;
  int32_t m_Projectiles = 0;
  int32_t m_BehaviorData = 0;
  std::vector<AbilityPoolID> m_Abilities;  // kind of state that each ability sends; the index is the ability's id
  int32_t m_BotBehavior = -1;              // the first behaviour for bots that replace a player

  AbilityPoolID AbilityKind(int32_t id) const {
    return id >= 0 && size_t(id) < m_Abilities.size() ? m_Abilities[size_t(id)] : AbilityPoolID::Invalid;
  }

  // Each range begins with -1, which means no asset.
  CompressorInt PawnInfoCompressor() const { return {-1, std::max(m_PawnDescriptors, m_PawnSettings)}; }
  CompressorInt BotBehaviorDataCompressor() const { return {-1, m_BehaviorData}; }
  CompressorInt AbilityIDCompressor() const { return {-1, int32_t(m_Abilities.size())}; }
  CompressorInt ProjectileIDCompressor() const { return {-1, m_Projectiles}; }
};

/// Settings that client and server must share to understand each other's messages. Each packet has its own copy, so
/// that a client and a server can run in one process.
struct CodecContext {
  PositionRanges m_Positions;
  TableSizes m_Tables;
  /// If true, snapshots also contain the positions of their sections and more data about each pawn.
  bool m_DebugData = false;
};

}  // namespace Zanter

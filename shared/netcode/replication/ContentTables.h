#pragma once
#include "shared/netcode/codec/CodecContext.h"
#include "shared/pawn/data/AssetIds.h"

#include <memory>
#include <span>
#include <string>
#include <vector>

namespace Engine {
class Content;
class Node;
}  // namespace Engine

namespace Zanter {

class GameModeEffectList;

/// What client and server know of the content without telling each other: each has read its own files.
class ContentTables {
public:
  /// Assets in these folders are numbered by their order, and messages name them by their numbers. So adding, removing
  /// or renaming a file here changes the protocol.
  static constexpr std::string_view WireFolders[] = {"Abilities/",   "BehaviorData/",    "Data/",
                                                     "EffectLists/", "PawnDescriptors/", "PawnSettings/"};

  ContentTables() = default;
  explicit ContentTables(Content& content);

  /// None for tables without content.
  Content* Source() const { return m_content; }
  const TableSizes& Sizes() const { return m_sizes; }
  /// What game modes can run, by the numbers that the server sends.
  const AssetIds<GameModeEffectList>& EffectLists() const { return m_effectLists; }
  /// The number of a list; -1 when there is none of that name.
  int32_t EffectList(std::string_view name) const;
  /// The scene of an arena, asleep. None when the catalogue has no such arena.
  std::unique_ptr<Node> BuildArena(std::string_view name) const;
  /// Paths of all files that both ends read, in a fixed order.
  static std::vector<std::string> SharedPaths(const Content& content);
  /// Of the files that both ends read.
  uint32_t Hash() const { return m_hash; }
  /// How each end introduces itself to the other: its program's version, followed by that hash.
  std::string Version(std::string_view networkVersion) const;
  /// Whether an end that introduces itself like this has read the same files.
  bool AreOf(std::string_view version) const;
  /// That hash, and how many assets each folder has.
  const std::string& ToString() const { return m_text; }
  /// Both ends call this when a match begins, with the ids of all its networked states in rising order. When their
  /// lines differ, neither understands the other's snapshots.
  void LogForMatch(std::string_view whose, const PositionRanges& positions, std::span<const uint32_t> networkIds) const;

private:
  Content* m_content = nullptr;
  TableSizes m_sizes;
  AssetIds<GameModeEffectList> m_effectLists;
  uint32_t m_hash = 0;
  std::string m_text;
};

}  // namespace Zanter

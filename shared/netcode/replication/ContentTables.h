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

/// Information about the content that client and server both determine from their own files, without sending it.
class ContentTables {
public:
  /// The assets in these folders are identified by their index in messages. Adding, removing or renaming a file in them
  /// therefore changes the protocol.
  static constexpr std::string_view WireFolders[] = {"Abilities/",   "BehaviorData/",    "Data/",
                                                     "EffectLists/", "PawnDescriptors/", "PawnSettings/"};

  ContentTables() = default;
  explicit ContentTables(Content& content);

  /// Null for a default-constructed object.
  Content* Source() const { return m_content; }
  const TableSizes& Sizes() const { return m_sizes; }
  /// The effect lists of game modes, with the ids that the server sends.
  const AssetIds<GameModeEffectList>& EffectLists() const { return m_effectLists; }
  /// Returns the id of the list with this name, or -1 if there is none.
  int32_t EffectList(std::string_view name) const;
  /// Loads the scene of an arena without waking it. Returns null if the catalogue doesn't contain the arena.
  std::unique_ptr<Node> BuildArena(std::string_view name) const;
  /// Returns the paths of all files that client and server both read, in a fixed order.
  static std::vector<std::string> SharedPaths(const Content& content);
  /// Hash of the files that client and server both read, and of the code that both run. The code defines the format of
  /// messages: a new value of an enumeration, for example, can make it one bit longer.
  uint32_t Hash() const { return m_hash; }
  /// Returns the text by which client and server compare their versions: the program's version, followed by the hash.
  std::string Version(std::string_view networkVersion) const;
  /// Returns whether a text from Version() of the other end contains the same hash.
  bool AreOf(std::string_view version) const;
  /// Describes the hash, and the number of assets in each folder.
  const std::string& ToString() const { return m_text; }
  /// Logs a line that describes the format of snapshots. Client and server call this at the beginning of a match, with
  /// the sorted ids of all networked states. If their lines differ, they can't read each other's snapshots.
  void LogForMatch(std::string_view whose, const PositionRanges& positions, std::span<const uint32_t> networkIds) const;

private:
  Content* m_content = nullptr;
  TableSizes m_sizes;
  AssetIds<GameModeEffectList> m_effectLists;
  uint32_t m_hash = 0;
  std::string m_text;
};

}  // namespace Zanter

#pragma once
#include "engine/content/Asset.h"
#include "engine/type/Schema.h"

#include <map>

namespace Engine {

/// Files that are asked for by the keys of another system, such as the ids of cosmetics that a player owns:
///
///     { "type": "Manifest", "files": { "PS_Head_Default": "Cosmetics/head" } }
///
/// Such keys come from outside. They are looked up here and never become a path themselves.
class Manifest : public Asset {
public:
  /// The file's path; empty for an unknown key. `Content::Prepare` reads a large one in the background.
  std::string_view PathOf(const std::string& key) const {
    const auto at = m_files.find(key);
    return at == m_files.end() ? std::string_view() : at->second;
  }
  static void Describe(Schema<Manifest>& s) { s.Fields<&Manifest::m_files>(); }

private:
  std::map<std::string, std::string> m_files;
};

}  // namespace Engine

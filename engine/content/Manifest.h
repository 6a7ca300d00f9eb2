#pragma once
#include "engine/content/Asset.h"
#include "engine/type/Schema.h"

#include <map>

namespace Engine {

/// Maps the keys of another system, such as the ids of cosmetics that a player owns, to content files:
///
///     { "type": "Manifest", "files": { "PS_Head_Default": "Cosmetics/head" } }
///
/// Keys come from outside the program. They are only looked up here and never used as a path.
class Manifest : public Asset {
public:
  /// Returns the file's path, or an empty string for an unknown key. `Content::Prepare` can load a large file in the
  /// background.
  std::string_view PathOf(const std::string& key) const {
    const auto at = m_files.find(key);
    return at == m_files.end() ? std::string_view() : at->second;
  }
  static void Describe(Schema<Manifest>& s) { s.Fields<&Manifest::m_files>(); }

private:
  std::map<std::string, std::string> m_files;
};

}  // namespace Engine

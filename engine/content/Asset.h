#pragma once
#include "engine/object/Object.h"

#include <optional>
#include <string>
#include <string_view>

namespace Engine {

class Content;

/// Data of a content file, such as settings, tables or descriptors. All users of a path share one object, so it must
/// not be changed. To change one, make a copy with Content::Copy.
class Asset : public Object {
public:
  /// Path below the content folder, without extension: "Abilities/block".
  const std::string& Path() const { return m_path; }
  /// The last part of the path: "block".
  std::string_view Name() const { return std::string_view(m_path).substr(m_path.rfind('/') + 1); }

protected:
  /// Reads a file with the same path but another extension, such as ".png", for data that doesn't fit into JSON.
  /// Returns nullopt if there is none.
  std::optional<std::string> LoadBeside(std::string_view extension) const;

private:
  friend class Content;
  std::string m_path;
  const Content* m_content = nullptr;
};

}  // namespace Engine

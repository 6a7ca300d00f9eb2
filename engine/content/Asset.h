#pragma once
#include "engine/object/Object.h"

#include <optional>
#include <string>
#include <string_view>

namespace Engine {

class Content;

/// Data of a content file: settings, tables, descriptors. Everybody shares the one object that belongs to a path, so
/// nobody writes it; who must, takes a copy (Content::Copy).
class Asset : public Object {
public:
  /// Below the content folder, without ending: "Abilities/block".
  const std::string& Path() const { return m_path; }
  /// The last part of the path: "block".
  std::string_view Name() const { return std::string_view(m_path).substr(m_path.rfind('/') + 1); }

protected:
  /// What JSON can't hold well, such as pixels, lies beside the file, with another ending: ".png". None without one.
  std::optional<std::string> LoadBeside(std::string_view ending) const;

private:
  friend class Content;
  std::string m_path;
  const Content* m_content = nullptr;
};

}  // namespace Engine

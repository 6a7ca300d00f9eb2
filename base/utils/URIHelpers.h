#pragma once
#include "engine/object/Node.h"

namespace Tessaryn::Utilities {
using namespace Engine;

/// Names objects by where they are: "Yard.engine/Hinge/Gate", or "Hinge/Gate" within its scene. No object has no name.
class URIHelpers {
public:
  static std::string GetLocalPath(const Ref<const Node>& object) { return object ? object->Path() : ""; }
  static std::string GetPath(const Ref<const Node>& object);

  /// For tools, which paste it somewhere else.
  static void CopyLocalPath(const Ref<const Node>& object) { s_clipboard = GetLocalPath(object); }
  static void CopyPath(const Ref<const Node>& object) { s_clipboard = GetPath(object); }
  static const std::string& ClipBoard() { return s_clipboard; }

private:
  static inline std::string s_clipboard;
};

}  // namespace Tessaryn::Utilities

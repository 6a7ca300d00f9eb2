#pragma once
#include "engine/object/Node.h"

namespace Tessaryn::Utilities {
using namespace Engine;

/// Returns the path of a scene object: "Yard.engine/Hinge/Gate", or "Hinge/Gate" within its scene. A null object has an
/// empty path.
class URIHelpers {
public:
  static std::string GetLocalPath(const Ref<const Node>& object) { return object ? object->Path() : ""; }
  static std::string GetPath(const Ref<const Node>& object);

  /// These store the path for tools, which paste it elsewhere.
  static void CopyLocalPath(const Ref<const Node>& object) { s_clipboard = GetLocalPath(object); }
  static void CopyPath(const Ref<const Node>& object) { s_clipboard = GetPath(object); }
  static const std::string& ClipBoard() { return s_clipboard; }

private:
  static inline std::string s_clipboard;
};

}  // namespace Tessaryn::Utilities

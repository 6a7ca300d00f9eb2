#pragma once
#include "engine/input/InputScript.h"

namespace Engine {

class Canvases;
class Rect;

/// Finds things on the screen as a player would, for scripts and tests. Each question lays the canvases out first.
class CanvasSearch : public IScriptView {
public:
  explicit CanvasSearch(Canvases& canvases) : m_canvases(canvases) {}

  /// Whether a finger on its middle would hit it, and be heard. By the last layout.
  static bool IsInReach(const Rect& element);

  /// The pixel in the middle of an element in reach. Its name may follow those of nodes above it: "Options/btnBack".
  /// Without one, `problem` tells why.
  std::optional<Vec2> PixelOf(std::string_view name, std::string& problem);
  std::optional<Vec2> PlaceOf(std::string_view name, std::string& problem) override;
  bool ShowsElement(std::string_view name) override;
  bool ShowsText(std::string_view text) override;

private:
  Canvases& m_canvases;
};

}  // namespace Engine

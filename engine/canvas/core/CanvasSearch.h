#pragma once
#include "engine/input/InputScript.h"

namespace Engine {

class Canvases;
class RectTransform;

/// Finds elements on the screen as a player would, for scripts and tests. Each query updates the layout first, except
/// IsInReach.
class CanvasSearch : public IScriptView {
public:
  explicit CanvasSearch(Canvases& canvases) : m_canvases(canvases) {}

  /// Returns whether a tap on the element's centre would reach it and be handled. Uses the last layout.
  static bool IsInReach(const RectTransform& element);

  /// Returns the pixel at the centre of an element that can be tapped. The name may be preceded by names of nodes above
  /// it: "Options/btnBack". If no such element is found, `problem` explains why.
  std::optional<Vec2> PixelOf(std::string_view name, std::string& problem);
  std::optional<Vec2> PositionOf(std::string_view name, std::string& problem) override;
  bool ShowsElement(std::string_view name) override;
  bool ShowsText(std::string_view text) override;

private:
  Canvases& m_canvases;
};

}  // namespace Engine

#pragma once
#include "engine/canvas/core/Canvas.h"
#include "engine/canvas/core/Rect.h"

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// Keeps an element, by its anchors, within the part of the screen that no notch covers. A margin that the layout has
/// anyway counts against the notch.
class UISafeArea : public Component {
public:
  Ref<Canvas> m_canvas;                // none: the one above it
  Ref<Rect> m_rectTransform;           // none: the one beside it
  Ref<Rect> m_debugSafeAreaTransform;  // shows the safe area itself
  Ref<Rect> m_rectTransformDefault;    // stretched over its parent but for the layout's margins; none: it has none

  /// Tries out a device whose safe area lies between these fractions of the screen.
  void DebugPreview(Vec2 anchorMin, Vec2 anchorMax);
  static void Describe(Schema<UISafeArea>&);

protected:
  void WhenWoken() override;
  void EachFrame() override;

private:
  void FitTo(const Area& safe);

  Vec2 m_lastScreen;  // turning the device changes it
  Area m_lastSafeArea;
};

/// Lets the canvas beside it match the height of screens that are wider than its reference size, else the width.
class UICanvasScaler : public Component {
protected:
  void WhenEnabled() override { EachFrame(); }
  void EachFrame() override;
};

}  // namespace Velk::Corvale::Orvix

#pragma once
#include "engine/canvas/core/Canvas.h"
#include "engine/canvas/core/RectTransform.h"

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// Adjusts the anchors of an element so that it stays within the safe area of the screen, which excludes notches.
/// Existing margins of the layout are taken into account. On the node of a canvas it does so for all elements, except
/// those that bleed (see RectTransform).
class UISafeArea : public Component {
public:
  Ref<Canvas> m_canvas;                         // if null, the canvas above this node is used
  Ref<RectTransform> m_rectTransform;           // if null, the one on the same node is used
  Ref<RectTransform> m_debugSafeAreaTransform;  // optional; shows the safe area for debugging
  Ref<RectTransform> m_rectTransformDefault;    // optional; defines the margins of the layout

  /// Simulates a device with this safe area, given as fractions of the screen.
  void DebugPreview(Vec2 anchorMin, Vec2 anchorMax);
  static void Describe(Schema<UISafeArea>&);

protected:
  void WhenWoken() override;
  void EachFrame() override;

private:
  void FitTo(const Rect& safe);

  Vec2 m_lastScreen;  // changes when the device is rotated
  Rect m_lastSafeArea;
};

/// Scales the canvas on the same node: by height on screens that are wider than its reference size, otherwise by
/// width.
class UICanvasScaler : public Component {
protected:
  void WhenEnabled() override { EachFrame(); }
  void EachFrame() override;
};

}  // namespace Velk::Corvale::Orvix

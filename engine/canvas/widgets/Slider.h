#pragma once
#include "engine/canvas/widgets/Widget.h"

namespace Engine {

class RectTransform;

/// Selects a number from a range.
class Slider : public Widget, public IDrag {
public:
  Event<float> m_changed;
  bool m_wholeNumbers = false;  // rounds the value
  bool m_vertical = false;      // from bottom to top; false: from left to right
  /// Their anchors follow the value. The handle's parent is the track on which it moves.
  Ref<RectTransform> m_fill, m_handle;

  float Value() const { return m_value; }
  /// Clamps the value to the range.
  void SetValue(float value);
  void SetRange(float minValue, float maxValue);

  void WhenPressed(const PointerEvent& event) override;
  void WhenDragged(const PointerEvent& event) override { Follow(event.m_position); }
  bool WhenNavigated(Vec2 direction) override;
  std::string DebugText() const override;
  static void Describe(Schema<Slider>&);

protected:
  void WhenWoken() override;

private:
  float Allowed(float value) const;
  void Follow(Vec2 pixel);
  void Show();

  float m_minValue = 0, m_maxValue = 1, m_value = 0;
};

}  // namespace Engine

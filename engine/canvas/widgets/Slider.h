#pragma once
#include "engine/canvas/widgets/Widget.h"

namespace Engine {

class RectTransform;

/// Selects a number from a range.
class Slider : public Widget, public IDrag {
public:
  Event<float> m_changed;
  bool m_whole = false;     // only whole numbers
  bool m_vertical = false;  // from bottom to top; false: from left to right
  /// Their anchors follow the value. The handle's parent is as long as the range.
  Ref<RectTransform> m_fill, m_handle;

  float Value() const { return m_value; }
  /// Clamps the value to the range.
  void SetValue(float value);
  float Least() const { return m_least; }
  float Most() const { return m_most; }
  void SetRange(float least, float most);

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

  float m_least = 0, m_most = 1, m_value = 0;
};

}  // namespace Engine

#pragma once
#include "base/core/TypeSafeID.h"
#include "client/ui/hud/map/IndicatorSpacing.h"
#include "client/ui/hud/root/UIHUDWidget.h"

namespace Engine {
class Camera;
class Canvas;
}  // namespace Engine

namespace Zanter {

class INetworkedState;

enum class UIIndicatorType : int32_t { ControlZone, PawnStatus, Objective, None };

/// Settings of one type of indicator.
struct UIIndicatorSettings {
  Ref<Node> m_Widget;
  UIIndicatorType m_IndicatorType = UIIndicatorType::None;
  float m_WidgetScaleOverride = 1;
  bool m_OnScreenRotates = false, m_OffScreenRotates = false;  // whether the widget rotates towards the target
  Vec3 m_TargetOffset;
  bool m_ShouldStick = false;  // whether the widget moves near the top of the screen while the player is in the zone
  bool m_ShouldClamp = true;   // whether the widget stays at the border while the target is off-screen
  static void Describe(Schema<UIIndicatorSettings>& schema);
};

/// Component on each widget of the indicator layer, with the target that the widget follows and its settings. Settings,
/// target and widget are set once.
class UIIndicatorElement : public UIBehaviour {
public:
  /// Returns false and logs an error if the target or the widget lacks a component that the indicator type needs.
  bool Initialize(const UIIndicatorSettings* settings, Node& target, Node& widget, bool enableOnCreate);
  void SetIndicatorSettings(const UIIndicatorSettings* settings);
  void SetTarget(Node& target);
  void SetTargetNetworkId(const Node& target);
  void SetElement(Node& widget, bool enableOnCreate);
  /// Passes the target to the widget's script.
  bool SetWidgetScript();
  /// Has an effect only on widgets that rotate.
  void SetOnScreen(bool isOnScreen);
  /// Has an effect only on widgets that may stick to the top of the screen.
  void SetSticking(bool isSticking);
  /// At the border, the widget shows its child "arrow", elsewhere its child "texts". Both are optional.
  void SetAtBorder(bool isAtBorder);
  /// Rotates the widget, if its settings say so, and its arrow. 0 is up, in degrees counterclockwise.
  void PointTo(float angle);

  const UIIndicatorSettings* IndicatorSettings() const { return m_IndicatorSettings; }
  const Ref<Node>& Target() const { return m_Target; }
  const Ref<Node>& Element() const { return m_Element; }
  const Ref<UIHUDWidget>& WidgetScript() const { return m_WidgetScript; }
  /// Invalid if the target isn't a networked part of the arena.
  TypeSafeID<INetworkedState> TargetNetworkId() const { return m_TargetNetworkId; }
  bool IsOnScreen() const { return m_IsOnScreen; }
  bool IsSticking() const { return m_IsSticking; }
  /// Returns true if the target is outside the picture or near its edge, and the widget is therefore at the border.
  bool IsAtBorder() const { return m_isAtBorder; }
  Vec3 GetOriginalLocalScale() const { return m_OriginalLocalScale; }

  Vec2 m_position;    // of the widget's pivot, relative to the centre of the layer
  float m_shift = 0;  // distance by which the widget is displayed above that position, see IndicatorSpacing

private:
  const UIIndicatorSettings* m_IndicatorSettings = nullptr;
  Ref<Node> m_Target, m_Element, m_arrow, m_texts;
  Ref<UIHUDWidget> m_WidgetScript;
  TypeSafeID<INetworkedState> m_TargetNetworkId;
  bool m_IsOnScreen = false, m_IsSticking = false, m_isAtBorder = false;
  Vec3 m_OriginalLocalScale = Vec3::One;
};

/// Positions widgets above targets in the arena and keeps the widgets from overlapping. Its canvas fills the screen;
/// sizes are in canvas units.
class UIOffScreenIndicator : public UIHUDWidget {
public:
  void AddIndicator(Node& target, UIIndicatorType type, bool enableOnCreate);
  /// Removes only the first indicator of the target.
  void RemoveIndicator(const Node& target);
  void UpdateIndicatorVisibility(const Node& target, UIIndicatorType type, bool isVisible);
  // These return null if not found.
  Ref<UIIndicatorElement> TryGetTargetIndicator(const Node& target) const;
  Ref<UIIndicatorElement> TryGetTargetIndicatorByType(const Node& target, UIIndicatorType type) const;
  /// Returns null and logs a warning if there are no settings for the type.
  const UIIndicatorSettings* GetIndicatorSettingsByType(UIIndicatorType type) const;
  Ref<Canvas> OffScreenCanvas() const;

  /// Returns the point where a ray from the centre of the screen through `point` meets the border. `border` is the
  /// distance of the border's upper right corner from the centre.
  static Vec2 ClampToBorder(Vec2 point, Vec2 border);

  static void Describe(Schema<UIOffScreenIndicator>& schema);

private:
  static constexpr float TOP_HALF_OF_SCREEN_MULTIPLIER = 1.5f;

  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnStart() override;
  void OnLateUpdate(float deltatime) override;
  void OnGameManagerDestroyed() override { m_ActiveIndicators.clear(); }
  void Follow(UIIndicatorElement& element, const Camera& camera, const RectTransform& layer) const;
  /// Returns the position at which the player sees a point of the arena, relative to the centre of the layer.
  Vec2 Project(Vec3 point, const Camera& camera, const RectTransform& layer) const;
  /// Returns the direction from the centre of the screen to the indicator of a point behind the player: to the side to
  /// which the player has to turn, and the further behind, the lower.
  static Vec2 DirectionBehind(const Node& eye, Vec3 point);
  void UpdateSticking(UIIndicatorElement& element) const;
  /// `seen` is the target's position relative to the centre of the layer, or only its direction if it is behind.
  void UpdatePosition(UIIndicatorElement& element, Vec2 seen, bool isBehind, Vec2 halfScreen) const;
  void KeepApart(const RectTransform& layer, float deltatime);

  Ref<Node> m_Canvas;
  float m_CanvasBorder = 15, m_CanvasIndicatorSize = 120;
  float m_StickScreenOffset = 40, m_StickWidgetScale = 1.75f;
  std::vector<UIIndicatorSettings> m_Indicators;

  float m_RealBorder = 0;  // distance from the edge of the screen to the centre of a clamped widget
  std::vector<Ref<UIIndicatorElement>> m_ActiveIndicators;
  std::vector<UIIndicatorElement*> m_shown;  // in this frame
  IndicatorSpacing m_spacing;
};

}  // namespace Zanter

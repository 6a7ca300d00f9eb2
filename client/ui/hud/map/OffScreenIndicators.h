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
struct SpawnInfoMessageData;

enum class UIIndicatorType : int32_t { ControlZone, PawnStatus, Objective, None };

/// One kind of indicator.
struct UIIndicatorSettings {
  Ref<Node> m_Widget;
  UIIndicatorType m_IndicatorType = UIIndicatorType::None;
  float m_WidgetScaleOverride = 1;
  bool m_OnScreenRotates = false, m_OffScreenRotates = false;  // towards the target
  Vec3 m_TargetOffset;
  bool m_ShouldStick = false;  // near the top, while the player stands in the zone
  bool m_ShouldClamp = true;   // at the border, while the target can't be seen
  Vec2 m_Extent;               // what it covers around its pivot, which others keep clear of
  float m_Leeway = 0;          // how far it may move to keep clear; it fades when that isn't enough
  static void Describe(Schema<UIIndicatorSettings>& schema);
};

/// On each widget of the layer: what it follows, and how. Settings, target and widget are set once.
class UIIndicatorElement : public UIBehaviour {
public:
  /// False, and an error, when target or widget aren't what the type needs.
  bool Initialize(const UIIndicatorSettings* settings, Node& target, Node& widget, bool enableOnCreate);
  void SetIndicatorSettings(const UIIndicatorSettings* settings);
  void SetTarget(Node& target);
  void SetTargetNetworkId(const Node& target);
  void SetElement(Node& widget, bool enableOnCreate);
  /// Tells the widget whom it shows.
  bool SetWidgetScript();
  /// Only counts for a widget that rotates.
  void SetOnScreen(bool isOnScreen);
  /// Only counts for a widget that may stick.
  void SetSticking(bool isSticking);

  const UIIndicatorSettings* IndicatorSettings() const { return m_IndicatorSettings; }
  const Ref<Node>& Target() const { return m_Target; }
  const Ref<Node>& Element() const { return m_Element; }
  const Ref<UIHUDWidget>& WidgetScript() const { return m_WidgetScript; }
  /// Not valid for a target that is no networked part of the arena.
  TypeSafeID<INetworkedState> TargetNetworkId() const { return m_TargetNetworkId; }
  bool IsOnScreen() const { return m_IsOnScreen; }
  bool IsSticking() const { return m_IsSticking; }
  Vec3 GetOriginalLocalScale() const { return m_OriginalLocalScale; }

  IndicatorSpacing::Place m_place;

private:
  const UIIndicatorSettings* m_IndicatorSettings = nullptr;
  Ref<Node> m_Target, m_Element;
  Ref<UIHUDWidget> m_WidgetScript;
  TypeSafeID<INetworkedState> m_TargetNetworkId;
  bool m_IsOnScreen = false, m_IsSticking = false;
  Vec3 m_OriginalLocalScale = Vec3::One;
};

/// Keeps widgets above things in the arena, and apart. Its canvas fills the screen; sizes are in that canvas's units.
class UIOffScreenIndicator : public UIHUDWidget {
public:
  void AddIndicator(Node& target, UIIndicatorType type, bool enableOnCreate);
  /// Only the target's first one.
  void RemoveIndicator(const Node& target);
  void UpdateIndicatorVisibility(const Node& target, UIIndicatorType type, bool isVisible);
  // None when there is none.
  Ref<UIIndicatorElement> TryGetTargetIndicator(const Node& target) const;
  Ref<UIIndicatorElement> TryGetTargetIndicatorByType(const Node& target, UIIndicatorType type) const;
  /// None, and a warning, when there are none.
  const UIIndicatorSettings* GetIndicatorSettingsByType(UIIndicatorType type) const;
  Ref<Canvas> OffScreenCanvas() const;

  /// Where the line from the middle of the screen along `way` meets the frame of that half size.
  static Vec2 ClampToBorder(Vec2 way, Vec2 halfFrame);
  static void Describe(Schema<UIOffScreenIndicator>& schema);

private:
  static constexpr float TOP_HALF_OF_SCREEN_MULTIPLIER = 1.5f;

  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnStart() override;
  void OnLateUpdate(float deltatime) override;
  void OnGameManagerDestroyed() override { m_ActiveIndicators.clear(); }
  void Follow(UIIndicatorElement& element, const Camera& camera, Vec2 halfScreen) const;
  void UpdateSticking(UIIndicatorElement& element, Vec2 halfScreen) const;
  void UpdatePosition(UIIndicatorElement& element, Vec2 way, bool isBehind, Vec2 halfScreen) const;
  void KeepApart(const Camera& camera, float deltatime);

  Ref<Node> m_Canvas;
  float m_CanvasBorder = 15, m_CanvasIndicatorSize = 120;
  float m_StickScreenOffset = 40, m_StickWidgetScale = 1.75f;
  std::vector<UIIndicatorSettings> m_Indicators;

  float m_RealBorder = 0;  // from the edge of the screen to the middle of a clamped widget
  std::vector<Ref<UIIndicatorElement>> m_ActiveIndicators;
  std::vector<UIIndicatorElement*> m_shown;  // in this frame
  IndicatorSpacing m_spacing;
};

/// Marks a pawn for as long as the server says so, or a way point for as long as it has the indicator.
class UIObjectiveWidget : public UIHUDWidget {
public:
  uint32_t m_NetworkID = 0xFFFFFFFF;

  void Initialize(const SpawnInfoMessageData& spawnInfo);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  void OnGameManagerDestroyed() override;
};

}  // namespace Zanter

#pragma once
#include "client/hud/root/UIHUDWidget.h"

namespace Zanter {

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
  static void Describe(Schema<UIIndicatorSettings>& schema);
};

/// Keeps widgets above things in the arena. Its node fills the screen; sizes are in the units of its canvas.
class UIOffScreenIndicator : public UIHUDWidget {
public:
  void AddIndicator(Node& target, UIIndicatorType type, bool enableOnCreate);
  /// Only the target's first one.
  void RemoveIndicator(const Node& target);
  void UpdateIndicatorVisibility(const Node& target, UIIndicatorType type, bool isVisible);
  /// None, and a warning, when there are none.
  const UIIndicatorSettings* GetIndicatorSettingsByType(UIIndicatorType type) const;

  /// Where the line from the middle of the screen along `way` meets the frame of that half size.
  static Vec2 ClampToBorder(Vec2 way, Vec2 halfFrame);
  static void Describe(Schema<UIOffScreenIndicator>& schema);

private:
  static constexpr float TOP_HALF_OF_SCREEN_MULTIPLIER = 1.5f;
  struct UIIndicatorElement {
    const UIIndicatorSettings* m_IndicatorSettings;
    Ref<Node> m_Target, m_Element;
    Vec3 m_OriginalLocalScale;
    bool m_IsSticking = false;
  };

  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnLateUpdate(float deltatime) override;
  void OnGameManagerDestroyed() override { m_ActiveIndicators.clear(); }
  UIIndicatorElement* TryGetTargetIndicator(const Node& target, std::optional<UIIndicatorType> type = {});
  static bool SetWidgetScript(const UIIndicatorElement& element);
  void UpdateSticking(UIIndicatorElement& element, bool isSticking, Vec2 halfScreen) const;
  void UpdatePosition(const UIIndicatorElement& element, const Camera& camera, Vec2 halfScreen) const;

  float m_CanvasBorder = 15, m_CanvasIndicatorSize = 120;
  float m_StickScreenOffset = 40, m_StickWidgetScale = 1.75f;
  std::vector<UIIndicatorSettings> m_Indicators;
  std::vector<UIIndicatorElement> m_ActiveIndicators;
};

/// Marks a pawn for as long as the server says so.
class UIObjectiveWidget : public UIHUDWidget {
public:
  uint32_t m_NetworkID = 0xFFFFFFFF;

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
};

}  // namespace Zanter

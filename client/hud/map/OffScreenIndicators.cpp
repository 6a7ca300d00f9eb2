#include "client/hud/map/OffScreenIndicators.h"

#include "client/foundation/utils/Utils.h"
#include "client/hud/map/UIControlZoneStatusWidget.h"
#include "client/hud/player/UIPawnStatusWidget.h"
#include "client/match/arena/ControlZone.h"
#include "client/match/data/ActivateObjectiveWidgetNotification.h"
#include "client/pawn/core/PawnInfo.h"
#include "engine/canvas/core/Rect.h"
#include "engine/render/Camera.h"

namespace Zanter {

void UIIndicatorSettings::Describe(Schema<UIIndicatorSettings>& schema) {
  using T = UIIndicatorSettings;
  schema.Fields<&T::m_Widget, &T::m_IndicatorType, &T::m_WidgetScaleOverride, &T::m_OnScreenRotates,
                &T::m_OffScreenRotates, &T::m_TargetOffset, &T::m_ShouldStick, &T::m_ShouldClamp>();
}

void UIOffScreenIndicator::Describe(Schema<UIOffScreenIndicator>& schema) {
  using T = UIOffScreenIndicator;
  schema.Fields<&T::m_CanvasBorder, &T::m_CanvasIndicatorSize, &T::m_StickScreenOffset, &T::m_StickWidgetScale,
                &T::m_Indicators>();
}

void UIOffScreenIndicator::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, -1, -1, 2 * HudPriority);  // when the camera has moved
  ListenForTheEnd();
}

// Adding and removing ------------------------------------------------------------------------------------------------

const UIIndicatorSettings* UIOffScreenIndicator::GetIndicatorSettingsByType(UIIndicatorType type) const {
  const auto found = std::ranges::find(m_Indicators, type, &UIIndicatorSettings::m_IndicatorType);
  if (found != m_Indicators.end()) return &*found;
  Logs::LogWarning(Logs::Cat::UI, "UIOffScreenIndicator: Requested indicator widget type [{0}] doesn't exist.", type);
  return nullptr;
}

UIOffScreenIndicator::UIIndicatorElement* UIOffScreenIndicator::TryGetTargetIndicator(
    const Node& target, std::optional<UIIndicatorType> type) {
  const auto found = std::ranges::find_if(m_ActiveIndicators, [&](const UIIndicatorElement& element) {
    return element.m_Target.Get() == &target && (!type || element.m_IndicatorSettings->m_IndicatorType == type);
  });
  return found == m_ActiveIndicators.end() ? nullptr : &*found;
}

void UIOffScreenIndicator::AddIndicator(Node& target, UIIndicatorType type, bool enableOnCreate) {
  if (TryGetTargetIndicator(target, type)) {
    return Logs::LogInfo(Logs::Cat::UI, "UIOffscreenIndicator - Indicator for Target was already added: {0}",
                         target.Name());
  }
  const UIIndicatorSettings* settings = GetIndicatorSettingsByType(type);
  if (!settings) return;
  const Ref<Node> widget = GetWorld().Instantiate(settings->m_Widget, {.m_parent = &GetNode()});
  widget->SetPlaceAmongSiblings(0);
  widget->SetName(std::string(NameOf(type)));
  widget->SetLocalScale(widget->LocalPose().m_scale * settings->m_WidgetScaleOverride);
  const UIIndicatorElement element{settings, &target, widget, widget->LocalPose().m_scale};
  if (!SetWidgetScript(element)) {
    Logs::LogInfo(Logs::Cat::UI, "UIOffscreenIndicator - Indicator initialization failed on: {0}", target.Name());
    return Destroy(*widget);
  }
  widget->SetActive(enableOnCreate);
  m_ActiveIndicators.push_back(element);
}

/// Tells the widget whom it shows. False when one of the two isn't what the type needs.
bool UIOffScreenIndicator::SetWidgetScript(const UIIndicatorElement& element) {
  const UIIndicatorType type = element.m_IndicatorSettings->m_IndicatorType;
  const Node& widget = *element.m_Element;
  const auto pawn = element.m_Target->Find<PawnInfo>();
  const auto zone = element.m_Target->Find<ControlZone>();
  if (const auto card = widget.Find<UIControlZoneStatusWidget>();
      type == UIIndicatorType::ControlZone && card && zone) {
    card->RegisterControlZone(zone);
  } else if (const auto status = widget.Find<UIPawnStatusWidget>();
             type == UIIndicatorType::PawnStatus && status && pawn) {
    status->Initialize(pawn->PlayerSpawnInfo());
  } else if (const auto marker = widget.Find<UIObjectiveWidget>();
             type == UIIndicatorType::Objective && marker && pawn) {
    marker->m_NetworkID = pawn->PlayerSpawnInfo().m_networkId;
  } else {
    constexpr const char* Faults[] = {
        "UIOffScreenIndicator - Trying to add a ControlZone Indicator without valid components.",
        "UIOffScreenIndicator - Trying to add a PawnStatus Indicator without valid components.",
        "UIOffScreenIndicator - Trying to add a ObjectiveWidget Indicator without valid components.",
        "UIOffScreenIndicator - Trying to set an indicator for unsupported widget type."};
    Logs::LogError(Logs::Cat::UI, Faults[std::min(size_t(type), std::size(Faults) - 1)]);
    return false;
  }
  return true;
}

void UIOffScreenIndicator::RemoveIndicator(const Node& target) {
  const UIIndicatorElement* element = TryGetTargetIndicator(target);
  if (!element) return Logs::LogInfo(Logs::Cat::UI, "Indicator Target no longer exists: {0}", target.Name());
  Destroy(*element->m_Element);
  m_ActiveIndicators.erase(m_ActiveIndicators.begin() + (element - m_ActiveIndicators.data()));
}

void UIOffScreenIndicator::UpdateIndicatorVisibility(const Node& target, UIIndicatorType type, bool isVisible) {
  const UIIndicatorElement* element = TryGetTargetIndicator(target, type);
  if (!element) return Logs::LogInfo(Logs::Cat::UI, "Indicator Target no longer exists: {0}", target.Name());
  element->m_Element->SetActive(isVisible);
}

// Following ----------------------------------------------------------------------------------------------------------

void UIOffScreenIndicator::OnLateUpdate(float) {
  const Ref<Camera> camera = Utils::MainZanterCamera();
  if (!camera) return;
  const Vec2 halfScreen = Rect::Of(GetNode())->Size() / 2;
  for (UIIndicatorElement& element : m_ActiveIndicators) {
    if (!element.m_Target || !element.m_Element->IsSwitchedOn()) continue;
    const bool isZone = element.m_IndicatorSettings->m_IndicatorType == UIIndicatorType::ControlZone;
    const bool mayStick = isZone && element.m_IndicatorSettings->m_ShouldStick;
    UpdateSticking(element, mayStick && OwnPawnStandsIn(*element.m_Target->Find<ControlZone>()), halfScreen);
    if (!element.m_IsSticking) UpdatePosition(element, *camera, halfScreen);
    if (!isZone) continue;
    const float distance =
        element.m_IsSticking ? 0 : Distance(camera->GetNode().Position(), element.m_Target->Position());
    element.m_Element->Find<UIControlZoneStatusWidget>()->UpdateDistance(distance);
  }
}

void UIOffScreenIndicator::UpdateSticking(UIIndicatorElement& element, bool isSticking, Vec2 halfScreen) const {
  Node& widget = *element.m_Element;
  if (isSticking) Rect::Of(widget)->m_offset = {0, halfScreen.y / TOP_HALF_OF_SCREEN_MULTIPLIER + m_StickScreenOffset};
  if (std::exchange(element.m_IsSticking, isSticking) == isSticking) return;
  widget.SetLocalScale(element.m_OriginalLocalScale * (isSticking ? m_StickWidgetScale : 1));
  if (isSticking) widget.SetPlaceAmongSiblings(GetNode().Children().size() - 1);
}

Vec2 UIOffScreenIndicator::ClampToBorder(Vec2 way, Vec2 halfFrame) {
  const float reach = Max(Abs(way.x) / halfFrame.x, Abs(way.y) / halfFrame.y);
  return reach > 0 ? way / reach : Vec2{0, -halfFrame.y};
}

void UIOffScreenIndicator::UpdatePosition(const UIIndicatorElement& element, const Camera& camera,
                                          Vec2 halfScreen) const {
  const UIIndicatorSettings& settings = *element.m_IndicatorSettings;
  const Node& eye = camera.GetNode();
  const Vec3 point = element.m_Target->Position() + settings.m_TargetOffset, line = point - eye.Position();
  const bool isBehind = Dot(eye.Forward(), line) <= 1e-3f;
  Vec2 way{Dot(eye.Right(), line), Dot(eye.Up(), line)};
  if (!isBehind) {
    const Vec3 seen = camera.GetView().ToViewport(point);
    way = {(2 * seen.x - 1) * halfScreen.x, (2 * seen.y - 1) * halfScreen.y};
  }
  const float border = m_CanvasIndicatorSize / 2 + m_CanvasBorder;
  const Vec2 halfFrame{Max(halfScreen.x - border, 1), Max(halfScreen.y - border, 1)};
  const bool isClamped = settings.m_ShouldClamp && (isBehind || Abs(way.x) > halfFrame.x || Abs(way.y) > halfFrame.y);

  Rect& rect = *Rect::Of(*element.m_Element);
  rect.m_offset = isClamped ? ClampToBorder(way, halfFrame) : isBehind ? (halfScreen + rect.Size()) * -1 : way;
  const bool turns = isClamped ? settings.m_OffScreenRotates : settings.m_OnScreenRotates;
  element.m_Element->SetLocalRotation(Quat::AngleAxis(turns ? SignedAngle(Vec2{0, 1}, way) : 0, Vec3::Forward));
}

void UIObjectiveWidget::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  ActivateObjectiveWidgetNotification::NotificationReceivedEvent.Add(
      Bind(this, [this](const ActivateObjectiveWidgetNotification& notification) {
        if (notification.m_TargetId == m_NetworkID) SetVisible(notification.m_UseObjectiveWidget);
      }));
}

void UIObjectiveWidget::OnDestroying() {
  ActivateObjectiveWidgetNotification::NotificationReceivedEvent.RemoveAllOf(this);
}

}  // namespace Zanter

#include "client/ui/hud/map/UIOffScreenIndicator.h"

#include "base/logging/Logs.h"
#include "base/utils/Utils.h"
#include "client/ui/hud/map/UIControlZoneStatusWidget.h"
#include "client/ui/hud/map/UIObjectiveWidget.h"
#include "client/ui/hud/player/UIPawnStatusWidget.h"
#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/core/RectTransform.h"
#include "engine/render/Camera.h"
#include "engine/world/World.h"
#include "shared/bots/patrol/WayPoint.h"
#include "shared/match/arena/ControlZone.h"
#include "shared/pawn/core/PawnInfo.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

void UIIndicatorSettings::Describe(Schema<UIIndicatorSettings>& schema) {
  using T = UIIndicatorSettings;
  schema.Fields<&T::m_Widget, &T::m_IndicatorType, &T::m_WidgetScaleOverride, &T::m_OnScreenRotates,
                &T::m_OffScreenRotates, &T::m_TargetOffset, &T::m_ShouldStick, &T::m_ShouldClamp>();
}

void UIOffScreenIndicator::Describe(Schema<UIOffScreenIndicator>& schema) {
  using T = UIOffScreenIndicator;
  schema.Fields<&T::m_Canvas, &T::m_CanvasBorder, &T::m_CanvasIndicatorSize, &T::m_StickScreenOffset,
                &T::m_StickWidgetScale, &T::m_Indicators>();
}

bool UIIndicatorElement::Initialize(const UIIndicatorSettings* settings, Node& target, Node& widget,
                                    bool enableOnCreate) {
  SetIndicatorSettings(settings);
  SetTarget(target);
  SetTargetNetworkId(target);
  SetElement(widget, enableOnCreate);
  return SetWidgetScript();
}

void UIIndicatorElement::SetIndicatorSettings(const UIIndicatorSettings* settings) {
  if (m_IndicatorSettings) {
    return Logs::LogWarning(
        Logs::Cat::UI,
        "UIIndicatorElement - Trying to set new indicator settings failed, settings are already applied.");
  }
  m_IndicatorSettings = settings;
}

void UIIndicatorElement::SetTarget(Node& target) {
  if (m_Target) {
    return Logs::LogWarning(
        Logs::Cat::UI, "UIIndicatorElement - Trying to set new indicator target failed, target is already applied.");
  }
  m_Target = &target;
}

void UIIndicatorElement::SetTargetNetworkId(const Node& target) {
  const auto ingredient = target.Find<BaseNetworkedMapIngredient>();
  m_TargetNetworkId = ingredient ? ingredient->NetworkId() : TypeSafeID<INetworkedState>();
}

void UIIndicatorElement::SetElement(Node& widget, bool enableOnCreate) {
  if (m_Element) {
    return Logs::LogWarning(
        Logs::Cat::UI, "UIIndicatorElement - Trying to set new indicator element failed, element is already applied.");
  }
  m_Element = &widget;
  m_arrow = widget.Child("arrow");
  m_texts = widget.Child("texts");
  widget.SetSiblingIndex(0);  // below the others; the HUD adds zones first, so name tags don't cover their letters
  if (m_IndicatorSettings) {
    widget.SetName(std::string(NameOf(m_IndicatorSettings->m_IndicatorType)));
    m_OriginalLocalScale = widget.LocalPose().m_scale * m_IndicatorSettings->m_WidgetScaleOverride;
    widget.SetLocalScale(m_OriginalLocalScale);
  } else {
    Logs::LogWarning(Logs::Cat::UI,
                     "UIIndicatorElement - Element properties weren't properly applied, check that settings are set "
                     "before adding the element.");
  }
  widget.SetActive(enableOnCreate);
}

bool UIIndicatorElement::SetWidgetScript() {
  using enum UIIndicatorType;
  const UIIndicatorType type = m_IndicatorSettings ? m_IndicatorSettings->m_IndicatorType : None;
  const auto pawn = m_Target->Find<PawnInfo>();
  const auto zone = m_Target->Find<Zanter::ControlZone>();
  if (const auto card = m_Element->Find<UIControlZoneStatusWidget>(); type == ControlZone && card && zone) {
    card->RegisterControlZone(zone);
    m_WidgetScript = card;
  } else if (const auto status = m_Element->Find<UIPawnStatusWidget>(); type == PawnStatus && status && pawn) {
    status->Initialize(pawn->PlayerSpawnInfo());
    m_WidgetScript = status;
  } else if (const auto marker = m_Element->Find<UIObjectiveWidget>();
             type == Objective && marker && (pawn || m_Target->Find<WayPoint>())) {
    if (pawn) marker->Initialize(pawn->PlayerSpawnInfo());
    m_WidgetScript = marker;
  } else {
    constexpr const char* Faults[] = {
        "UIOffScreenIndicator - Trying to add a ControlZone Indicator without valid components.",
        "UIOffScreenIndicator - Trying to add a PawnStatus Indicator without valid components.",
        "UIOffScreenIndicator - Trying to add a ObjectiveWidget Indicator without valid components.",
        "UIOffScreenIndicator - Trying to set an indicator for unsupported widget type."};
    Logs::LogError(Logs::Cat::UI, Faults[std::min(size_t(type), std::size(Faults) - 1)]);
  }
  return bool(m_WidgetScript);
}

void UIIndicatorElement::SetOnScreen(bool isOnScreen) {
  if (m_IndicatorSettings->m_OnScreenRotates || m_IndicatorSettings->m_OffScreenRotates) m_IsOnScreen = isOnScreen;
}

void UIIndicatorElement::SetSticking(bool isSticking) {
  if (m_IndicatorSettings->m_ShouldStick) m_IsSticking = isSticking;
}

void UIIndicatorElement::SetAtBorder(bool isAtBorder) {
  m_isAtBorder = isAtBorder;
  if (m_arrow) m_arrow->SetActive(isAtBorder);
  if (m_texts) m_texts->SetActive(!isAtBorder);
}

void UIIndicatorElement::PointTo(float angle) {
  const Quat rotation = Quat::AngleAxis(angle, Vec3::Forward);
  const bool rotates = m_IsOnScreen ? m_IndicatorSettings->m_OnScreenRotates : m_IndicatorSettings->m_OffScreenRotates;
  m_Element->SetLocalRotation(rotates ? rotation : Quat());
  if (m_arrow) m_arrow->SetLocalRotation(rotation);
}

void UIOffScreenIndicator::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, true, -1, -1, 2 * HudPriority);  // runs after the camera has moved
  ListenForMatchEnd();
}

void UIOffScreenIndicator::OnStart() {
  if (!OffScreenCanvas())
    Logs::LogError(Logs::Cat::UI, "UIOffScreenIndicator - The canvas field requires a canvas object.");
  m_RealBorder = m_CanvasIndicatorSize / 2 + m_CanvasBorder;
}

Ref<Canvas> UIOffScreenIndicator::OffScreenCanvas() const { return m_Canvas ? m_Canvas->Find<Canvas>() : nullptr; }

const UIIndicatorSettings* UIOffScreenIndicator::GetIndicatorSettingsByType(UIIndicatorType type) const {
  const auto found = std::ranges::find(m_Indicators, type, &UIIndicatorSettings::m_IndicatorType);
  if (found != m_Indicators.end()) return &*found;
  Logs::LogWarning(Logs::Cat::UI, "UIOffScreenIndicator: Requested indicator widget type [{0}] doesn't exist.", type);
  return nullptr;
}

Ref<UIIndicatorElement> UIOffScreenIndicator::TryGetTargetIndicator(const Node& target) const {
  for (const auto& element : m_ActiveIndicators) {
    if (element && element->Target().Get() == &target) return element;
  }
  return {};
}

Ref<UIIndicatorElement> UIOffScreenIndicator::TryGetTargetIndicatorByType(const Node& target,
                                                                          UIIndicatorType type) const {
  for (const auto& element : m_ActiveIndicators) {
    if (element && element->Target().Get() == &target && element->IndicatorSettings()->m_IndicatorType == type)
      return element;
  }
  return {};
}

void UIOffScreenIndicator::AddIndicator(Node& target, UIIndicatorType type, bool enableOnCreate) {
  if (TryGetTargetIndicatorByType(target, type)) {
    return Logs::LogInfo(Logs::Cat::UI, "UIOffscreenIndicator - Indicator for Target was already added: {0}",
                         target.Name());
  }
  const UIIndicatorSettings* settings = GetIndicatorSettingsByType(type);
  if (!settings) return;
  const Ref<Node> widget = GetWorld().Instantiate(settings->m_Widget, {.m_parent = m_Canvas});
  UIIndicatorElement* element = widget->Add<UIIndicatorElement>();
  if (element->Initialize(settings, target, *widget, enableOnCreate)) return m_ActiveIndicators.push_back(element);
  Logs::LogInfo(Logs::Cat::UI, "UIOffscreenIndicator - Indicator initialization failed on: {0}", target.Name());
  Destroy(*widget);
}

void UIOffScreenIndicator::RemoveIndicator(const Node& target) {
  const Ref<UIIndicatorElement> element = TryGetTargetIndicator(target);
  if (!element) return Logs::LogInfo(Logs::Cat::UI, "Indicator Target no longer exists: {0}", target.Name());
  std::erase(m_ActiveIndicators, element);
  Destroy(element->Element());
}

void UIOffScreenIndicator::UpdateIndicatorVisibility(const Node& target, UIIndicatorType type, bool isVisible) {
  const Ref<UIIndicatorElement> element = TryGetTargetIndicatorByType(target, type);
  if (!element) return Logs::LogInfo(Logs::Cat::UI, "Indicator Target no longer exists: {0}", target.Name());
  element->Element()->SetActive(isVisible);
}

void UIOffScreenIndicator::OnLateUpdate(float deltatime) {
  const Ref<Camera> camera = Utils::MainZanterCamera();
  if (!camera || !m_Canvas) return;
  const RectTransform& layer = *RectTransform::Of(*m_Canvas);
  m_shown.clear();
  for (const Ref<UIIndicatorElement>& element : m_ActiveIndicators) {
    if (!element) continue;
    if (!element->Target()) element->Element()->SetActive(false);  // the player has left the match
    if (!element->Element()->IsSwitchedOn()) continue;
    Follow(*element, *camera, layer);
    m_shown.push_back(element.Get());
  }
  KeepApart(layer, deltatime);
}

void UIOffScreenIndicator::Follow(UIIndicatorElement& element, const Camera& camera, const RectTransform& layer) const {
  const Node& eye = camera.GetNode();
  const Vec3 target = element.Target()->Position(), point = target + element.IndicatorSettings()->m_TargetOffset;
  const bool isBehind = Dot(eye.Forward(), point - eye.Position()) < 1e-3f;
  const Vec2 seen = isBehind ? DirectionBehind(eye, point) : Project(point, camera, layer);
  UpdateSticking(element);
  UpdatePosition(element, seen, isBehind, layer.Size() / 2);
  element.PointTo(SignedAngle(Vec2::Up, seen));
  if (auto* card = dynamic_cast<UIControlZoneStatusWidget*>(element.WidgetScript().Get())) {
    card->UpdateDistance(Distance(eye.Position(), target));
  }
}

Vec2 UIOffScreenIndicator::Project(Vec3 point, const Camera& camera, const RectTransform& layer) const {
  const Vec3 seen = camera.GetView().ToViewport(point);
  return layer.FromScreen(Scale({seen.x, seen.y}, Canvases::Of(GetWorld()).ScreenSize())).value_or(Vec2());
}

Vec2 UIOffScreenIndicator::DirectionBehind(const Node& eye, Vec3 point) {
  const Vec3 toPoint = point - eye.Position();
  return {Dot(eye.Right(), toPoint), Dot(eye.Up(), toPoint) + Dot(eye.Forward(), toPoint)};
}

Vec2 UIOffScreenIndicator::ClampToBorder(Vec2 point, Vec2 border) {
  return point / Max(Max(Abs(point.x) / border.x, Abs(point.y) / border.y), 1e-6f);
}

void UIOffScreenIndicator::UpdatePosition(UIIndicatorElement& element, Vec2 seen, bool isBehind,
                                          Vec2 halfScreen) const {
  const Vec2 border = Max(halfScreen - Vec2{m_RealBorder, m_RealBorder}, {1, 1});
  const bool isOffScreen = isBehind || Abs(seen.x) > border.x || Abs(seen.y) > border.y;
  element.SetAtBorder(isOffScreen && element.IndicatorSettings()->m_ShouldClamp && !element.IsSticking());
  element.SetOnScreen(!element.IsAtBorder());
  const Rect& widget = RectTransform::Of(*element.Element())->LocalRect();
  if (element.IsSticking())
    element.m_position = {0, halfScreen.y / TOP_HALF_OF_SCREEN_MULTIPLIER + m_StickScreenOffset};
  else if (element.IsAtBorder())
    element.m_position = ClampToBorder(seen, border) - widget.Centre();
  else
    element.m_position = isBehind ? (halfScreen + widget.Size()) * -1 : seen;
}

void UIOffScreenIndicator::UpdateSticking(UIIndicatorElement& element) const {
  const bool wasSticking = element.IsSticking();
  element.SetSticking(element.IndicatorSettings()->m_IndicatorType == UIIndicatorType::ControlZone && LocalPawn() &&
                      element.TargetNetworkId().IsValid() &&
                      std::ranges::count(LocalPawn()->ControlZonesThatPlayerIsIn(), element.TargetNetworkId()));
  if (element.IsSticking() == wasSticking) return;
  element.m_shift = 0;
  element.Element()->SetLocalScale(element.GetOriginalLocalScale() * (wasSticking ? 1 : m_StickWidgetScale));
  if (!wasSticking) element.Element()->SetSiblingIndex(m_Canvas->Children().size() - 1);
}

/// The card of the zone in which the player is comes first, then the name tags, then the other cards. Only these make
/// room for panels; tags pass below panels, so that they stay above their skaters.
void UIOffScreenIndicator::KeepApart(const RectTransform& layer, float deltatime) {
  const auto rankOf = [](const UIIndicatorElement& element) {
    return element.IsSticking() ? 0 : element.IndicatorSettings()->m_ShouldClamp ? 2 : 1;
  };
  const Rect screen = layer.LocalRect();
  m_spacing.Clear();
  for (const int rank : {0, 1, 2}) {
    if (rank == 2) m_spacing.AddPanels(layer);
    for (UIIndicatorElement* element : m_shown) {
      if (rankOf(*element) != rank) continue;
      RectTransform& widget = *RectTransform::Of(*element->Element());
      const float scale = element->Element()->LocalPose().m_scale.x;
      const Rect area{widget.LocalRect().m_min * scale, widget.LocalRect().m_max * scale};
      if (screen.Contains(element->m_position))
        m_spacing.Place(area.Moved(element->m_position), element->m_shift, deltatime);
      widget.m_offset = element->m_position + Vec2{0, element->m_shift};
    }
  }
}

}  // namespace Zanter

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
                &T::m_OffScreenRotates, &T::m_TargetOffset, &T::m_ShouldStick, &T::m_ShouldClamp, &T::m_Extent,
                &T::m_Leeway>();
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
  widget.SetSiblingIndex(0);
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

void UIOffScreenIndicator::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, true, -1, -1, 2 * HudPriority);  // runs after the camera has moved
  ListenForTheEnd();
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
  m_shown.clear();
  for (const Ref<UIIndicatorElement>& element : m_ActiveIndicators) {
    if (!element) continue;
    if (!element->Target()) element->Element()->SetActive(false);  // the player has left the match
    if (!element->Element()->IsSwitchedOn()) continue;
    Follow(*element, *camera, *RectTransform::Of(*m_Canvas));
    m_shown.push_back(element.Get());
  }
  KeepApart(*camera, deltatime);
}

void UIOffScreenIndicator::Follow(UIIndicatorElement& element, const Camera& camera, const RectTransform& layer) const {
  const UIIndicatorSettings& settings = *element.IndicatorSettings();
  const Node& eye = camera.GetNode();
  const Vec3 point = element.Target()->Position() + settings.m_TargetOffset, line = point - eye.Position();
  const bool isBehind = Dot(eye.Forward(), line) <= 1e-3f;
  const Vec2 halfScreen = layer.Size() / 2;
  Vec2 way{Dot(eye.Right(), line), Dot(eye.Up(), line)};  // relative to the centre of the layer
  if (isBehind) {
    // Targets behind the player are moved below eye level, in proportion to their distance. Otherwise they would look
    // as if they were ahead and above.
    way.y = Max(way.y + Dot(eye.Forward(), line), -Abs(way.y));
  } else {
    const Vec3 seen = camera.GetView().ToViewport(point);
    way = layer.FromScreen(Scale({seen.x, seen.y}, Canvases::Of(GetWorld()).ScreenSize())).value_or(Vec2());
  }
  UpdateSticking(element, halfScreen);
  if (!element.IsSticking()) UpdatePosition(element, way, isBehind, halfScreen);
  const bool turns = element.IsOnScreen() ? settings.m_OnScreenRotates : settings.m_OffScreenRotates;
  element.Element()->SetLocalRotation(Quat::AngleAxis(turns ? SignedAngle(Vec2{0, 1}, way) : 0, Vec3::Forward));
  if (auto* card = dynamic_cast<UIControlZoneStatusWidget*>(element.WidgetScript().Get())) {
    card->UpdateDistance(Distance(eye.Position(), element.Target()->Position()));
  }
}

void UIOffScreenIndicator::UpdateSticking(UIIndicatorElement& element, Vec2 halfScreen) const {
  const bool wasSticking = element.IsSticking();
  element.SetSticking(element.IndicatorSettings()->m_IndicatorType == UIIndicatorType::ControlZone && LocalPawn() &&
                      element.TargetNetworkId().IsValid() &&
                      std::ranges::count(LocalPawn()->ControlZonesThatPlayerIsIn(), element.TargetNetworkId()));
  if (element.IsSticking())
    element.m_placement.m_wanted = {0, halfScreen.y / TOP_HALF_OF_SCREEN_MULTIPLIER + m_StickScreenOffset};
  if (element.IsSticking() == wasSticking) return;
  Node& widget = *element.Element();
  widget.SetLocalScale(element.GetOriginalLocalScale() * (element.IsSticking() ? m_StickWidgetScale : 1));
  if (element.IsSticking()) widget.SetSiblingIndex(m_Canvas->Children().size() - 1);
}

Vec2 UIOffScreenIndicator::ClampToBorder(Vec2 way, Vec2 halfFrame) {
  const float reach = Max(Abs(way.x) / halfFrame.x, Abs(way.y) / halfFrame.y);
  return reach > 0 ? way / reach : Vec2{0, -halfFrame.y};
}

void UIOffScreenIndicator::UpdatePosition(UIIndicatorElement& element, Vec2 way, bool isBehind, Vec2 halfScreen) const {
  const Vec2 halfFrame{Max(halfScreen.x - m_RealBorder, 1), Max(halfScreen.y - m_RealBorder, 1)};
  const bool isOffScreen = isBehind || Abs(way.x) > halfFrame.x || Abs(way.y) > halfFrame.y;
  const bool isClamped = isOffScreen && element.IndicatorSettings()->m_ShouldClamp;
  element.SetOnScreen(!isClamped);
  const Vec2 parked = (halfScreen + RectTransform::Of(*element.Element())->Size()) * -1;
  element.m_placement.m_wanted = isClamped ? ClampToBorder(way, halfFrame) : isBehind ? parked : way;
}

/// Indicators that stick to the top are placed first, then zones and objectives, then skaters from the nearest to the
/// farthest.
void UIOffScreenIndicator::KeepApart(const Camera& camera, float deltatime) {
  const Vec3 eye = camera.GetNode().Position();
  std::ranges::sort(m_shown, {}, [&](const UIIndicatorElement* element) {
    return std::tuple(!element->IsSticking(), !element->IndicatorSettings()->m_ShouldClamp,
                      Distance(eye, element->Target()->Position()));
  });
  m_spacing.Begin(*RectTransform::Of(*m_Canvas));
  for (UIIndicatorElement* element : m_shown) {
    const UIIndicatorSettings& settings = *element->IndicatorSettings();
    Node& widget = *element->Element();
    m_spacing.Settle(element->m_placement, settings.m_Extent * widget.LocalPose().m_scale.x, settings.m_Leeway,
                     deltatime);
    RectTransform::Of(widget)->m_offset = element->m_placement.m_wanted + element->m_placement.m_shift;
    if (const Ref<Group> group = widget.Find<Group>()) group->m_opacity = element->m_placement.m_opacity;
  }
}

}  // namespace Zanter

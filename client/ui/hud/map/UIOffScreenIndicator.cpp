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
                &T::m_OffScreenRotates, &T::m_TargetOffset, &T::m_ShouldStick, &T::m_ShouldClamp, &T::m_BorderScale,
                &T::m_Extent>();
}

void UIOffScreenIndicator::Describe(Schema<UIOffScreenIndicator>& schema) {
  using T = UIOffScreenIndicator;
  schema.Fields<&T::m_Canvas, &T::m_CanvasBorder, &T::m_CanvasIndicatorSize, &T::m_StickScreenOffset,
                &T::m_StickWidgetScale, &T::m_BorderPadding, &T::m_CutCorner, &T::m_Indicators>();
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
  if (m_IndicatorSettings) {
    if (m_IndicatorSettings->m_ShouldClamp) widget.SetSiblingIndex(0);  // below name tags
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
  m_tags.clear();
  m_cards.clear();
  m_cardsAtBorder.clear();
  for (const Ref<UIIndicatorElement>& element : m_ActiveIndicators) {
    if (!element) continue;
    if (!element->Target()) element->Element()->SetActive(false);  // the player has left the match
    if (!element->Element()->IsSwitchedOn()) continue;
    Follow(*element, *camera, layer);
    (element->IsAtBorder()                         ? m_cardsAtBorder
     : element->IndicatorSettings()->m_ShouldClamp ? m_cards
                                                   : m_tags)
        .push_back(element.Get());
  }
  KeepApart(layer, deltatime);
}

/// Name tags stay as close to their skaters as possible, and pass below panels. The cards of zones give way to tags.
/// Each stays above its zone, or at the border if the zone is off-screen.
void UIOffScreenIndicator::KeepApart(const RectTransform& layer, float deltatime) {
  const Vec2 halfScreen = layer.Size() / 2;
  const Vec2 halfBounds = halfScreen - Vec2{m_CanvasBorder, m_CanvasBorder} - m_BorderPadding;
  m_spacing.Clear();
  for (UIIndicatorElement* card : m_cards) {
    if (card->IsSticking()) m_spacing.Place(card->m_placement, SizeOf(*card), deltatime);
  }
  std::ranges::sort(m_tags, {}, [](const UIIndicatorElement* tag) { return tag->m_placement.m_position.y; });
  for (UIIndicatorElement* tag : m_tags) m_spacing.PlaceTag(tag->m_placement, SizeOf(*tag), deltatime);
  m_spacing.BeginCards(layer);
  std::ranges::sort(m_cards, {}, [](const UIIndicatorElement* card) { return card->m_placement.m_anchor.y; });
  for (UIIndicatorElement* card : m_cards) {
    if (!card->IsSticking())
      m_spacing.PlaceCard(card->m_placement, SizeOf(*card), {-halfBounds, halfBounds}, deltatime);
  }
  for (UIIndicatorElement* card : m_cardsAtBorder) {
    m_spacing.PlaceCardAtBorder(card->m_placement, SizeOf(*card), BorderOf(halfScreen), deltatime);
  }
  for (const auto* shown : {&m_tags, &m_cards, &m_cardsAtBorder}) {
    for (const UIIndicatorElement* element : *shown)
      RectTransform::Of(*element->Element())->m_offset = element->m_placement.m_position;
  }
}

void UIOffScreenIndicator::Follow(UIIndicatorElement& element, const Camera& camera, const RectTransform& layer) const {
  const Node& eye = camera.GetNode();
  const Vec3 target = element.Target()->Position(), point = target + element.IndicatorSettings()->m_TargetOffset;
  const Vec3 toPoint = point - eye.Position();
  const float depth = Dot(eye.Forward(), toPoint);
  const bool isBehind = depth <= 1e-3f;
  const Vec2 halfScreen = layer.Size() / 2;
  const auto project = [&](Vec3 position) {
    const Vec3 seen = camera.GetView().ToViewport(position);
    return layer.FromScreen(Scale({seen.x, seen.y}, Canvases::Of(GetWorld()).ScreenSize())).value_or(Vec2());
  };
  // Relative to the centre of the layer. The further a target is behind the player, the lower it is displayed. While
  // the player turns, its widget therefore moves evenly along the border, like a mark on a compass.
  const Vec2 position =
      isBehind ? Vec2{Dot(eye.Right(), toPoint), depth * halfScreen.y / halfScreen.x} : project(point);
  // A near target is still visible when the point above it isn't.
  const bool isOffScreen =
      isBehind || Abs(position.x) > halfScreen.x || position.y < -halfScreen.y || project(target).y > halfScreen.y;
  UpdateState(element, isOffScreen);
  element.m_placement.m_anchor = FindAnchor(element, position, isBehind, halfScreen);
  element.PointTo(SignedAngle(Vec2::Up, element.IsAtBorder() ? element.m_placement.m_anchor : position));
  if (auto* card = dynamic_cast<UIControlZoneStatusWidget*>(element.WidgetScript().Get())) {
    card->UpdateDistance(Distance(eye.Position(), target));
  }
}

void UIOffScreenIndicator::UpdateState(UIIndicatorElement& element, bool isOffScreen) const {
  const UIIndicatorSettings& settings = *element.IndicatorSettings();
  const bool wasSticking = element.IsSticking(), wasAtBorder = element.IsAtBorder();
  element.SetSticking(settings.m_IndicatorType == UIIndicatorType::ControlZone && LocalPawn() &&
                      element.TargetNetworkId().IsValid() &&
                      std::ranges::count(LocalPawn()->ControlZonesThatPlayerIsIn(), element.TargetNetworkId()));
  element.SetAtBorder(isOffScreen && settings.m_ShouldClamp && !element.IsSticking());
  element.SetOnScreen(!element.IsAtBorder());
  if (element.IsSticking() == wasSticking && element.IsAtBorder() == wasAtBorder) return;
  element.m_placement.m_hasJumped = true;
  const float scale = element.IsSticking() ? m_StickWidgetScale : element.IsAtBorder() ? settings.m_BorderScale : 1;
  element.Element()->SetLocalScale(element.GetOriginalLocalScale() * scale);
  element.Element()->SetSiblingIndex(element.IsSticking() ? m_Canvas->Children().size() - 1 : 0);
}

Vec2 UIOffScreenIndicator::FindAnchor(const UIIndicatorElement& element, Vec2 position, bool isBehind,
                                      Vec2 halfScreen) const {
  if (element.IsSticking()) return {0, halfScreen.y / TOP_HALF_OF_SCREEN_MULTIPLIER + m_StickScreenOffset};
  if (!element.IsAtBorder()) {
    return isBehind ? (halfScreen + RectTransform::Of(*element.Element())->Size()) * -1 : position;
  }
  const IndicatorBorder border = BorderOf(halfScreen);
  if (isBehind) return border.At(position);
  // A card keeps its height when its target leaves the screen at the side. As the player turns further, it sinks to the
  // height at which targets behind the player begin.
  const float beyond = Max(Abs(position.x) / halfScreen.x, 1);
  position.y = (position.y + element.IndicatorSettings()->m_Extent.y / 2) / (beyond * beyond);
  return border.At(Max(-border.m_halfSize, Min(border.m_halfSize, position)));
}

IndicatorBorder UIOffScreenIndicator::BorderOf(Vec2 halfScreen) const {
  return {Max(halfScreen - Vec2{m_RealBorder, m_RealBorder} - m_BorderPadding, {1, 1}), m_CutCorner};
}

Vec2 UIOffScreenIndicator::SizeOf(const UIIndicatorElement& element) {
  constexpr float ArrowReach = 76;  // from the centre of a card to the tip of its arrow
  Vec2 size = element.IndicatorSettings()->m_Extent;
  if (element.IsAtBorder()) size.x = Max(size.x, 2 * ArrowReach);
  return size * element.Element()->LocalPose().m_scale.x;
}

}  // namespace Zanter

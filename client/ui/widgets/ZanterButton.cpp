#include "client/ui/widgets/ZanterButton.h"

#include "client/game/input/devices/ControllerGlyphs.h"
#include "client/game/input/devices/ZanterInputManager.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/sound/MenuSoundHandlers.h"
#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/core/RectTransform.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/events/HandlerSet.h"
#include "engine/input/Input.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

Ref<ZanterInputManager> InputManager() { return Main::Instance ? Main::Instance->ZanterInputManager() : nullptr; }

/// Returns whether another canvas, such as a popup, covers the node.
bool IsBehindAnotherCanvas(const Node& node) {
  const RectTransform* transform = RectTransform::Of(node);
  const Ref<Canvas> canvas = node.Find<Canvas>(In::Parents);
  if (!transform || !canvas) return false;
  const Ref<RectTransform> hit = Canvases::Of(*node.GetWorld()).HitAt(transform->ScreenRect().Centre()).m_transform;
  return hit && !hit->GetNode().IsWithin(canvas->GetNode());
}

}  // namespace

void ZanterButton::WhenWoken() {
  m_selectableAudioHandler.Initialize(this);
  if (m_needConfirmationPopup) {
    m_clicked.Clear();
    m_clicked.Add(Bind<&ZanterButton::ShowConfirmationPopup>(this));
  } else {
    m_onPopupClosed.Clear();
    m_onPopupActionPressed.Clear();
  }
  if (const Ref<MenuSound> sound = GetNode().Find<MenuSound>()) m_clicked.Add(Bind<&MenuSound::Play>(sound.Get()));
}

void ZanterButton::ShowConfirmationPopup() {
  ScreenManager::Get()->ShowPopupGeneric(m_popupTemplate,
                                         Bind(this, [this](bool confirmed) { m_onPopupClosed.Raise(confirmed); }),
                                         Bind(this, [this] { m_onPopupActionPressed.Raise(); }));
}

void ZanterButton::WhenStarted() {
  if (!m_controllerGlyphs || !m_controllerIcon || m_inputAction == NoAction) return;
  UpdateDisplay();
  if (const Ref<ZanterInputManager> manager = InputManager()) {
    manager->ActiveControllerChanged.Add(
        Bind(this, [this](ZanterInputManager::ZanterControllerType) { UpdateDisplay(); }));
  }
  if (m_listenInputAction) Listen(m_inputAction);
}

void ZanterButton::WhenDestroyed() {
  m_selectableAudioHandler.Teardown();
  if (const Ref<ZanterInputManager> manager = InputManager()) manager->ActiveControllerChanged.RemoveAllOf(this);
  Listen(NoAction);
}

void ZanterButton::UpdateControllerInput(Ref<Sprite> icon, InputActionIds::Action action) {
  if (m_controllerIcon) m_controllerIcon->m_sprite = icon;
  if (m_listenInputAction) Listen(action);
}

void ZanterButton::Listen(InputActionIds::Action action) {
  Input& input = *GetWorld().Get<Input>();
  if (m_listenedAction != NoAction) input.WhenPressed(m_listenedAction).RemoveAllOf(this);
  m_listenedAction = action;
  if (action != NoAction) input.WhenPressed(action).Add(Bind<&ZanterButton::OnInputAction>(this));
}

void ZanterButton::OnInputAction(int action) {
  const Selection& selection = Canvases::Of(GetWorld()).m_selection;
  const bool isSubmittedAnyway = action == selection.m_actions.m_submit && selection.Get() == &GetNode();
  if (!IsUsable() || isSubmittedAnyway || IsBehindAnotherCanvas(GetNode())) return;
  DispatchAll<ISubmit>(&GetNode(), &ISubmit::WhenSubmitted);
}

/// Returns null unless a pad is in use, because keys have no icons.
const Controller* ZanterButton::ActiveController() const {
  const Ref<ZanterInputManager> manager = InputManager();
  if (!manager || !manager->IsGamepadActive()) return nullptr;
  const Input& input = *GetWorld().Get<Input>();
  if (input.LastActive()) return input.LastActive();
  const auto pad = std::ranges::find(input.Controllers(), ControllerKind::Joystick, &Controller::m_kind);
  return pad != input.Controllers().end() ? &*pad : nullptr;
}

void ZanterButton::UpdateDisplay() {
  if (!m_controllerIcon) return;
  const Controller* pad = ActiveController();
  const InputBinding* binding = pad ? GetWorld().Get<Input>()->FindBinding(m_inputAction, pad->m_kind) : nullptr;
  const Ref<Sprite> glyph = binding ? m_controllerGlyphs->GlyphFor(*pad, *binding) : nullptr;
  m_controllerIcon->GetNode().SetActive(bool(glyph));
  if (!glyph) return;
  m_controllerIcon->m_sprite = glyph;
  m_controllerIcon->m_keepProportions = true;
}

void ZanterButton::Describe(Schema<ZanterButton>& schema) {
  using T = ZanterButton;
  schema.Fields<&T::m_audioPreset, &T::m_needConfirmationPopup, &T::m_popupTemplate, &T::m_onPopupClosed,
                &T::m_onPopupActionPressed, &T::m_controllerGlyphs, &T::m_inputAction, &T::m_listenInputAction>();
  schema.Optional<&T::m_controllerIcon>();
}

}  // namespace Zanter

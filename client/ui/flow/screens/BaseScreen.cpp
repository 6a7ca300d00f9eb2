#include "client/ui/flow/screens/BaseScreen.h"

#include "base/events/UIEvents.h"
#include "base/logging/Logs.h"
#include "client/game/audio/presets/SoundSets.h"
#include "client/ui/flow/screens/BackAction.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/flow/screens/ScreenTransitionManager.h"
#include "client/ui/sound/MenuSoundHandlers.h"
#include "engine/canvas/core/Canvas.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/events/Selection.h"
#include "engine/render/Camera.h"
#include "engine/type/Schema.h"
#include "engine/world/Routine.h"
#include "engine/world/World.h"

namespace Zanter {

void BaseScreen::Initialize(const std::any&, ScreenType type, Ref<Camera> uiCamera) {
  m_type = type;
  RegisterEvents();
  SetupCanvas(uiCamera);
  m_isClosing = false;
}

void BaseScreen::OnOpen() {
  m_isClosing = false;
  PlayTransition(true);
  if (m_ScreenSoundSet) m_ScreenSoundSet->m_ScreenOpen.Play();
}

/// Is called again if the player presses Back while the screen fades out.
void BaseScreen::OnClose() {
  const bool wasClosing = std::exchange(m_isClosing, true);
  PlayTransition(false);
  if (m_ScreenSoundSet && !wasClosing) m_ScreenSoundSet->m_ScreenClose.Play();
}

void BaseScreen::PlayTransition(bool isTransitionIn) {
  if (!ScreenTransitionManager::Play(GetNode(), isTransitionIn)) OnTransitionComplete(isTransitionIn);
}

void BaseScreen::OnTransitionComplete(bool isTransitionIn) {
  isTransitionIn ? EventsContainer::UI::FireScreenOpened(this) : EventsContainer::UI::FireScreenClosed(this);
}

void BaseScreen::Close() { ScreenManager::Get()->CloseScreen(m_type); }

bool BaseScreen::Back() {
  if (BackInternal()) return true;
  const std::vector<Ref<BackAction>> actions = GetNode().FindAll<BackAction>(In::Children, With::ActiveOnly);
  return std::any_of(actions.rbegin(), actions.rend(), [](const Ref<BackAction>& action) { return action->GoBack(); });
}

bool BaseScreen::BackWithSound() {
  const bool wasClosing = m_isClosing;  // the second press of a double-click is silent
  const bool isHandled = Back();
  if (isHandled && !wasClosing) PlayBackSound();
  return isHandled;
}

void BaseScreen::PlayBackSound() const {
  if (const Ref<MenuSound> sound = GetNode().Find<MenuSound>()) sound->Play();
}

bool BaseScreen::SelectFirstSelectable() {
  if (m_FirstSelectableSelected) GetSelection().Select(&m_FirstSelectableSelected->GetNode());
  return bool(m_FirstSelectableSelected);
}

void BaseScreen::IgnoreInputOfTheMatch() {
  constexpr double Reaction = 1;  // seconds
  const Ref<Group> group = GetNode().Find<Group>();
  group->m_takesInput = false;
  After(Reaction, Bind(this, [group] { group->m_takesInput = true; }));
}

bool BaseScreen::ClearSelection() {
  GetSelection().Select(nullptr);
  return true;
}

void BaseScreen::SetupCanvas(Ref<Camera> uiCamera) {
  std::vector<Ref<Canvas>> canvases = GetNode().FindAll<Canvas>(In::Children, With::ActiveOnly);
  if (canvases.size() > MaxCanvasPerLayer) Logs::LogError(Logs::Cat::UI, "Too many canvasses.  layers will overlap");
  std::ranges::stable_sort(canvases, {}, [](const Ref<Canvas>& canvas) { return canvas->m_order; });
  int order = int(ScreenTypeMap::GetValue(*GetWorld().Get<Content>(), m_type).Layer) * MaxCanvasPerLayer;
  for (const Ref<Canvas>& canvas : canvases) {
    canvas->m_camera = uiCamera;
    canvas->m_order = order++;
  }
  if (const Ref<Camera> camera = GetNode().Find<Camera>(In::Children, With::ActiveOnly)) Destroy(camera->GetNode());
}

void BaseScreen::Describe(Schema<BaseScreen>& schema) {
  schema.Optional<&BaseScreen::m_FirstSelectableSelected, &BaseScreen::m_ScreenSoundSet>();
  schema.Calls<&BaseScreen::Close, &BaseScreen::Back>();
}

}  // namespace Zanter

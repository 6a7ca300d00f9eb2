#include "client/ui/flow/screens/ScreenTransitionManager.h"

#include "client/ui/flow/screens/BaseScreen.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/events/Selection.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

constexpr NameId OpenTransitionName = "Open";
constexpr NameId ClosedStateName = "Closed";

}  // namespace

void ScreenTransitionManager::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  OpenPanel();
}

bool ScreenTransitionManager::Play(const Node& node, bool isTransitionIn) {
  const Ref<ScreenTransitionManager> transitions = node.Find<ScreenTransitionManager>();
  if (transitions) isTransitionIn ? transitions->OpenPanel() : transitions->CloseCurrent();
  return bool(transitions);
}

void ScreenTransitionManager::OpenPanel() {
  if (m_Open) return;
  Node& node = GetNode();
  m_Open = node.Find<Animator>();
  m_PreviouslySelected = GetSelection().Get();
  node.SetActive(true);
  node.SetSiblingIndex(node.Parent()->Children().size() - 1);
  m_Open->Set(OpenTransitionName, true);
  m_Open->Step(0);  // applies the first keyframe: until then, the template's full opacity would be visible
  SetSelected(FindFirstEnabledSelectable(node));
}

void ScreenTransitionManager::CloseCurrent() {
  const Ref<Animator> animator = std::exchange(m_Open, {});
  if (!animator) return;
  animator->Set(OpenTransitionName, false);
  SetSelected(m_PreviouslySelected.Get());
  Run(DisablePanelDelayed(animator));
}

Routine ScreenTransitionManager::DisablePanelDelayed(Ref<Animator> animator) {
  for (bool isClosed = false; !isClosed;) {
    isClosed = !animator->Next() && animator->Now().m_id == ClosedStateName;
    co_await EndOfFrame();
    if (animator->Get(OpenTransitionName) != 0) co_return;
  }
  animator->GetNode().SetActive(false);
}

Node* ScreenTransitionManager::FindFirstEnabledSelectable(const Node& node) {
  for (const Ref<Widget>& widget : node.FindAll<Widget>()) {
    if (widget->IsActive() && !widget->m_locked) return &widget->GetNode();
  }
  return nullptr;
}

void ScreenTransitionManager::SetSelected(Node* node) {
  GetSelection().Select(node && node->IsActive() ? node : nullptr);
  GetSelection().Select(nullptr);
}

void ScreenTransitionBehaviour::WhenWoken() {
  GetNode().Find<Animator>()->m_left.Add(Bind<&ScreenTransitionBehaviour::OnStateExit>(this));
}

void ScreenTransitionBehaviour::OnStateExit(const AnimationState& state) {
  // If the direction was reversed during a transition, that transition was not completed.
  const bool isOpen = GetNode().Find<Animator>()->Get(OpenTransitionName) != 0;
  if (state.m_id != NameId(m_State) || isOpen != m_IsTransitionIn) return;
  if (const Ref<BaseScreen> screen = GetNode().Find<BaseScreen>())
    return screen->OnTransitionComplete(m_IsTransitionIn);
  if (const Ref<UIPanelBase> panel = GetNode().Find<UIPanelBase>()) panel->OnTransitionComplete(m_IsTransitionIn);
}

void ScreenTransitionBehaviour::Describe(Schema<ScreenTransitionBehaviour>& schema) {
  schema.Fields<&ScreenTransitionBehaviour::m_State, &ScreenTransitionBehaviour::m_IsTransitionIn>();
}

}  // namespace Zanter

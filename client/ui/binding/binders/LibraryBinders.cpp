/*
 * Applies bound values to the scene: it switches nodes and components, runs actions, hands keys to
 * views and spawns keyed copies. Most of the work happens in Configure, which receives a slot
 * index and reads the slot's value with it. The spawner also depends on being enabled, so
 * Configure and WhenEnabled share a waiting number, and whichever finds the binder ready starts
 * Spawn.
 */
#include "client/ui/binding/binders/LibraryBinders.h"

namespace Velk::Corvale::Loomark {

void OnDisableBinder::WhenDisabled() {
  if (LoomarkController::CurrentWorld()) RunActions();
}

void ActiveSwitch::DefaultTo(Node& node) {
  // One filled list is enough to keep the binder's own node out, so a binder that only fills
  // m_setInactive doesn't also switch itself.
  if (m_setActive.empty() && m_setInactive.empty()) m_setActive.push_back(&node);
}

void ActiveSwitch::Apply(bool value) const {
  EngineExtensions::SetActive(m_setActive, value);
  EngineExtensions::SetActive(m_setInactive, !value);
}

void ActiveSwitch::Describe(Schema<ActiveSwitch>& s) {
  s.Fields<&ActiveSwitch::m_setActive, &ActiveSwitch::m_setInactive>();
}

void BoolSetActiveBinder::Reset() {
  BaseBinder::Reset();
  DefaultTo(GetNode());
}

std::string_view BoolSetActiveBinder::GetToolTip() const {
  return "Set active objects on when true and in active object on when false";
}

void LMEventSetActiveBinder::Reset() {
  BaseBinder::Reset();
  DefaultTo(GetNode());
}

void BoolComponentSetActiveBinder::Configure(int index) {
  const bool value = ReadBool(index);
  EngineExtensions::SetEnable(m_componentSetActive, value);
  EngineExtensions::SetEnable(m_componentSetInActive, !value);
}

std::string_view BoolComponentSetActiveBinder::GetToolTip() const {
  return "Set active components on when true and in active object on when false";
}

void BoolComponentSetActiveBinder::Describe(Schema<BoolComponentSetActiveBinder>& s) {
  s.Fields<&BoolComponentSetActiveBinder::m_componentSetActive,
           &BoolComponentSetActiveBinder::m_componentSetInActive>();
}

void CallOnTrueBinder::Configure(int index) {
  // Slot 0 holds the condition and slot 1 the action. Without the index check, configuring slot 1
  // would run the action as well.
  if (index == 0 && ReadBool(0)) RunAction(1);
}

std::vector<TypeDefinition> CallOnTrueBinder::GetSupportedTypeDefinitions() const {
  return {Slot<bool>("Condition"), Slot<LMVoid>("Returns Empty")};
}

// Keys

void IntKeyModelViewBinder::Configure(int index) {
  const int32_t key = ReadInt(index);
  // The empty optional differs from any number, so the first key is passed on even if it is 0. The
  // keys 5, 5, 7 lead to two calls, for 5 and 7.
  if (std::exchange(m_previousKey, key) != key && m_target) m_target->SetKey(key);
}

void StringKeyModelViewBinder::Configure(int index) {
  if (m_target) m_target->SetKey(ReadString(index));
}

void KeyTypeSpawnerBinder::Configure(int index) {
  Node& original = m_keyboundModelViewTemplate->GetNode();
  if (original.GetWorld()) {
    // The scene node takes index 0 once; on later calls the list is no longer empty, so it isn't
    // added again. It stays hidden until Spawn reaches index 0, and with a number of 0 it remains
    // hidden.
    if (m_spawnedItems.empty()) m_spawnedItems.push_back(m_keyboundModelViewTemplate);
    original.SetActive(false);
  }
  const int number = ReadInt(index);
  // Ends the previous run first, so that two runs don't fill m_spawnedItems at the same time.
  m_spawnObjects.Stop();
  if (m_isOn) {
    m_spawnObjects = Run(Spawn(number));
  } else if (IsActive()) {
    m_waitingNumber = number;
  }
}

Routine KeyTypeSpawnerBinder::Spawn(int number) {
  for (int i = 0; i < number; ++i) {
    // Existing items are reused and get their key again. With 2 items and a number of 5, indexes 0
    // and 1 are reactivated and 2 to 4 are instantiated.
    if (i == std::ssize(m_spawnedItems)) m_spawnedItems.emplace_back();
    if (!m_spawnedItems[i]) m_spawnedItems[i] = GetWorld().Instantiate(m_keyboundModelViewTemplate, {&GetNode()});
    const Ref<KeyBoundModelView> item = m_spawnedItems[i];
    item->GetNode().SetActive(true);
    SetKey(*item, i);
    // A batch size of 3 and a number of 7 give batches of 3, 3 and 1. The test for 0 comes first
    // because the remainder would otherwise divide by zero.
    if (m_numberToSpawnEachFrame <= 0 || (i + 1) % m_numberToSpawnEachFrame != 0) continue;
    const Wait pause = m_timeDelayBetweenSpawns > 0 ? RealSeconds(m_timeDelayBetweenSpawns) : NextFrame();
    co_await pause;
  }
}

void KeyTypeSpawnerBinder::WhenEnabled() {
  m_isOn = true;
  // The exchange empties m_waitingNumber, so enabling the binder again doesn't repeat an old
  // request.
  if (const auto number = std::exchange(m_waitingNumber, {})) m_spawnObjects = Run(Spawn(*number));
}

void KeyTypeSpawnerBinder::WhenDisabled() {
  m_isOn = false;
  // The items are hidden but stay in the list, where the next Spawn finds them.
  for (const Ref<KeyBoundModelView>& item : m_spawnedItems) {
    if (item) item->GetNode().SetActive(false);
  }
}

std::string_view KeyTypeSpawnerBinder::GetToolTip() const {
  return "Given a int key model view, spawn x number over time,\nOverride to spawn string key types";
}

void KeyTypeSpawnerBinder::Describe(Schema<KeyTypeSpawnerBinder>& s) {
  using Self = KeyTypeSpawnerBinder;
  s.Fields<&Self::m_keyboundModelViewTemplate, &Self::m_numberToSpawnEachFrame, &Self::m_timeDelayBetweenSpawns>();
}

}  // namespace Velk::Corvale::Loomark

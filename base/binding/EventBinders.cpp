#include "base/binding/EventBinders.h"

namespace Velk::Corvale::Loomark {

void LMEventBaseBinder::Configure(int index) {
  if (m_vbEventRegister || !m_boundMembers[index].isBinderParameter()) return;
  m_vbEventRegister = Read(&ILMEventRegisterReturn::GetLMEventRegisterValue, index);
  if (m_vbEventRegister) m_vbEventRegister->AddEvent(Bind<&LMEventBaseBinder::LMEventCallback>(this));
}

void LMEventBaseBinder::WhenDestroyed() {
  if (m_vbEventRegister) m_vbEventRegister->RemoveEvent(Bind<&LMEventBaseBinder::LMEventCallback>(this));
  m_vbEventRegister = {};
}

std::vector<TypeDefinition> LMEventBaseBinder::GetSupportedTypeDefinitions() const {
  if (m_bindings.empty()) return {};
  return {Slot<LMEventRegister>("Event")};
}

std::string_view LMEventBaseBinder::GetToolTip() const {
  return "Registers to a data-binding event to perform an action\nBase class: subclasses implement the event callback";
}

float OnEnabledTimer::normalizedTime() const {
  if (!IsEnabled() || !m_startTime) return 0;
  const auto passed = float(GetWorld().GetTime().Total() - *m_startTime);
  return passed < 0 ? 0 : m_duration > 0 ? passed / m_duration : 1;
}

void OnEnabledTimer::ResetTimer() { m_startTime = GetWorld().GetTime().Total() + m_startDelay; }

void OnEnabledTimer::Describe(Schema<OnEnabledTimer>& s) {
  s.Fields<&OnEnabledTimer::m_duration, &OnEnabledTimer::m_startDelay>().Calls<&OnEnabledTimer::ResetTimer>();
}

}  // namespace Velk::Corvale::Loomark

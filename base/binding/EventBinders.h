#pragma once
#include "base/binding/BaseBinder.h"

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// An event that a data manager provides as a member, so that binders can listen to it.
class LMEventRegister : public Object {
public:
  using UIEvent = Callback<void()>;
  void AddEvent(const UIEvent& uIEvent) { m_uIEvent.Add(uIEvent); }
  void RemoveEvent(const UIEvent& uIEvent) { m_uIEvent.Remove(uIEvent); }
  void Invoke() const { m_uIEvent.Raise(); }

private:
  Event<> m_uIEvent;
};

/// Base of binders that do something whenever the bound event is raised. A binder keeps the first event that it gets.
/// Without a binding it listens to nothing.
class LMEventBaseBinder : public BaseBinder {
public:
  void Configure(int index) override;
  std::vector<TypeDefinition> GetSupportedTypeDefinitions() const override;
  std::string_view GetToolTip() const override;
  bool NeedsModelView() const override { return !m_bindings.empty(); }
  virtual void LMEventCallback() {}

protected:
  void WhenDestroyed() override;

private:
  Ref<LMEventRegister> m_vbEventRegister;
};

/// Measures game time since it was enabled, or since its event was raised. Bindings read it with
/// IHelperFunctions::EnabledTime.
class OnEnabledTimer : public LMEventBaseBinder {
public:
  float m_duration = 1, m_startDelay = 0;  // seconds

  /// Elapsed time divided by the duration: 1 when the duration is over, and more later. 0 during the start delay and
  /// while disabled.
  float normalizedTime() const;
  void ResetTimer();
  void LMEventCallback() override { ResetTimer(); }
  static void Describe(Schema<OnEnabledTimer>&);

protected:
  void WhenEnabled() override { ResetTimer(); }

private:
  std::optional<double> m_startTime;
};

}  // namespace Velk::Corvale::Loomark

#pragma once
#include "base/binding/BaseBinder.h"

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// An event that a data manager shows as a member, for binders to listen to.
class LMEventRegister : public Object {
public:
  using UIEvent = Call<void()>;
  void AddEvent(const UIEvent& uIEvent) { m_uIEvent.Add(uIEvent); }
  void RemoveEvent(const UIEvent& uIEvent) { m_uIEvent.Remove(uIEvent); }
  void Invoke() const { m_uIEvent.Raise(); }

private:
  Event<> m_uIEvent;
};

/// Does something whenever the bound event is raised. It stays with the first register that it gets; without a
/// binding it listens to nothing.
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

/// Measures the game's time since it was enabled, or since its event. IHelperFunctions::EnabledTime shows it.
class OnEnabledTimer : public LMEventBaseBinder {
public:
  float m_duration = 1, m_startDelay = 0;  // seconds

  /// 1 after the duration, and more from then on. 0 before the start, and while it is disabled.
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

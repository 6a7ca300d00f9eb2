#pragma once
#include "base/binding/BaseDataManager.h"
#include "engine/content/Asset.h"

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// A data manager whose values an author has written into a file.
class AuthoredDataManager : public virtual IBaseDataManager {
public:
  bool initialised() const override { return m_baseDataManager && m_baseDataManager->initialised(); }
  BoundValue GetBoxed(SuperType valueType, std::string_view key, std::span<const BoundValue> parameters) override;

  /// Announce the members that are marked with LMUpdate.
  virtual void OnUpdate();
  virtual void OnLateUpdate();

protected:
  /// `self` is this, as the object whose end ends the announcements.
  void Init(Object& self);

private:
  std::unique_ptr<BaseDataManager> m_baseDataManager;  // holds the getters
  ControllerSubscription m_update, m_lateUpdate;
};

/// Stands in for a manager that nobody has registered. That of IHudDataManager lies in `Mocks/HudDataManagerMock`.
class BaseMockData : public Asset, public AuthoredDataManager {
public:
  void WhenLoaded() override;
};

/// The same as a component, for DependencyInjector::RegisterInterfaces.
class BaseComponentManager : public Component, public AuthoredDataManager {
protected:
  void WhenWoken() override { Init(*this); }
};

}  // namespace Velk::Corvale::Loomark

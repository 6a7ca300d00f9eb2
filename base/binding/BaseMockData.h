#pragma once
#include "base/binding/BaseDataManager.h"
#include "engine/content/Asset.h"

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// A data manager whose values are written in a content file.
class AuthoredDataManager : public virtual IBaseDataManager {
public:
  bool initialised() const override { return m_baseDataManager && m_baseDataManager->initialised(); }
  BoundValue GetBoxed(SuperType valueType, std::string_view key, std::span<const BoundValue> parameters) override;

  /// These announce the members that are marked with LMUpdate.
  virtual void OnUpdate();
  virtual void OnLateUpdate();

protected:
  /// `self` is this object. Its destruction ends the announcements.
  void Init(Object& self);

private:
  std::unique_ptr<BaseDataManager> m_baseDataManager;  // holds the getters
  ControllerSubscription m_update, m_lateUpdate;
};

/// Replaces a data manager that isn't registered. The mock of IHudDataManager is the asset `Mocks/HudDataManagerMock`.
class BaseMockData : public Asset, public AuthoredDataManager {
public:
  void WhenLoaded() override;
};

/// A mock data manager as a component. Register it with DependencyInjector::RegisterInterfaces.
class BaseComponentManager : public Component, public AuthoredDataManager {
protected:
  void WhenWoken() override { Init(*this); }
};

}  // namespace Velk::Corvale::Loomark

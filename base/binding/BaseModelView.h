#pragma once
#include "base/binding/BaseBinder.h"
#include "base/binding/DependencyInjector.h"
#include "base/binding/SuperList.h"

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// Updates a group of binders. It collects the changes that their data managers announce, and in the next late frame
/// configures the binders that use a changed member. An error in one binder doesn't affect the others.
///
/// By default, a view drives all binders on and below its node that have no nearer view, and listens to the data
/// interfaces that they use. Its file can list other `binders` and interfaces (`dependancyNames`).
class BaseModelView : public Component {
public:
  /// If true, the view doesn't start by itself: its owner calls InitModelView and OnEnableModelView.
  bool forcePreventConfigure = false;

  void InitModelView();
  void OnEnableModelView();
  /// Releases the data managers. Finds them again if `reconfigure` is true or if the view was never configured.
  void ResetModelView(bool reconfigure);
  void ConfigureBinders();
  void ConfigureBinder(BaseBinder& binder);
  void RefreshAllBinders();

  /// Returns the nearest view on or above the binder's node, which drives it by default. Null if there is none.
  static Ref<BaseModelView> Of(const BaseBinder& binder);
  static bool HasTypeBoundMemberRecursively(const BoundMember& member, SuperType type, std::string_view variableName);
  static void Describe(Schema<BaseModelView>&);

protected:
  void WhenStarted() override;
  void WhenEnabled() override;
  void WhenDisabled() override;
  void WhenDestroyed() override;
  virtual void OnLateUpdate();

  const std::vector<Ref<BaseBinder>>& Binders();

private:
  void FindBinders();
  bool ConfigureModelView();
  void UnsubscribeFromManagers();
  bool ConfigureBoundMemberRecursively(BoundMember& member);
  void DataUpdated(SuperType dataType, std::string_view variableName);
  void UpdateCachedBinders();

  std::vector<std::string> m_dependancyNames;
  std::vector<Ref<BaseBinder>> m_binders;
  std::vector<DependencyInjector::Dependency> m_dependancyObjects;
  SuperList<SuperString> m_toUpdate{512, 256};
  // It is swapped with m_toUpdate, so that changes caused by binders wait for the next frame.
  SuperList<SuperString> m_updating{512, 256};
  ControllerSubscription m_lateUpdate;
  bool m_hasFoundBinders = false, m_hasConfigured = false;
};

/// The view of one item in a list. The item's key replaces every `key` in the bindings.
class KeyBoundModelView : public BaseModelView {
public:
  /// Sets the key of the list item, which is an index or a text, and configures the binders.
  void SetKey(ItemKey key);
};

}  // namespace Velk::Corvale::Loomark

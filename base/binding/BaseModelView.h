#pragma once
#include "base/binding/BaseBinder.h"
#include "base/binding/DependencyInjector.h"
#include "base/binding/SuperList.h"

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// Drives a group of binders: queues what their data managers announce, and in the next late frame configures those
/// binders that use an announced member. An error in one binder harms no other.
///
/// Unless its file lists `binders`, they are all on and below its node that no nearer view has; unless it lists
/// `dependancyNames`, they are the interfaces that the binders name.
class BaseModelView : public Component {
public:
  /// It does nothing by itself: its owner calls InitModelView and OnEnableModelView.
  bool forcePreventConfigure = false;

  void InitModelView();
  void OnEnableModelView();
  /// Lets go of its managers; finds them again with `reconfigure`, or when it has never configured.
  void ResetModelView(bool reconfigure);
  void ConfigureBinders();
  void ConfigureBinder(BaseBinder& binder);
  void RefreshAllBinders();

  /// The view that drives a binder by default. None when it has none above it.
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
  void LetGoOfManagers();
  bool ConfigureBoundMemberRecursively(BoundMember& member);
  void DataUpdated(SuperType dataType, std::string_view variableName);
  void UpdateCachedBinders();

  std::vector<std::string> m_dependancyNames;
  std::vector<Ref<BaseBinder>> m_binders;
  std::vector<DependencyInjector::Dependency> m_dependancyObjects;
  SuperList<SuperString> m_toUpdate{512, 256};
  SuperList<SuperString> m_updating{512, 256};  // taken aside: what binders announce meanwhile waits for the next frame
  ControllerSubscription m_lateUpdate;
  bool m_hasFoundBinders = false, m_hasConfigured = false;
};

/// The view of a list item. Its key goes to every `key` in its bindings.
class KeyBoundModelView : public BaseModelView {
public:
  /// An index or a text.
  void SetKey(ItemKey key);
};

}  // namespace Velk::Corvale::Loomark

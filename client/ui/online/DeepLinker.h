#pragma once
#include "base/binding/BaseMockData.h"
#include "base/binding/EventBinders.h"
#include "client/game/ui_toolkit/states/State.h"

namespace Velk::Corvale::Orvix {

/// Opens the menus where a link says: "deeplink://Shop/Offer/ShowTransitions/sale" jumps through the UI states Shop and
/// Offer, shows the transitions, and keeps "sale" for the screens.
class IDeepLinker : public virtual Loomark::IBaseDataManager {
public:
  /// Reads the link, unless the states of one are held already.
  virtual void InitaliseLinkData() = 0;
  virtual void ExecuteStateJump() = 0;
  /// Raised once the last state of the jump is on top.
  virtual Ref<Loomark::LMEventRegister> onStateJumpComplete() = 0;
  virtual bool showStateTransitions() const = 0;
  virtual void SetShowStateTransitions(bool show) = 0;
  virtual bool hasLink() const = 0;
  virtual const std::vector<Ref<StateConfiguration>>& statesInJump() const = 0;
  /// In place of the platform's.
  virtual void SetOfflineLinkPath(std::string_view link) = 0;
  /// The content folder of the states that a link may name.
  virtual std::string_view stateConfigurationFilePath() const = 0;
  virtual void SetStateConfigurationFilePath(std::string_view folder) = 0;
  /// The names that are no states.
  virtual const std::vector<std::string>& additionalConfigurationData() const = 0;
  static void Describe(Schema<IDeepLinker>&);
};

/// What the manager and its mock share.
class DeepLinkJump : public IDeepLinker {
public:
  void ExecuteStateJump() override;
  Ref<Loomark::LMEventRegister> onStateJumpComplete() override { return &m_onJumpComplete; }
  bool showStateTransitions() const override { return m_showTransitions; }
  bool hasLink() const override { return !m_jumpPath.empty(); }
  const std::vector<Ref<StateConfiguration>>& statesInJump() const override { return m_configs; }
  void SetOfflineLinkPath(std::string_view link) override { m_jumpPath = link; }
  std::string_view stateConfigurationFilePath() const override { return m_filepath; }
  const std::vector<std::string>& additionalConfigurationData() const override { return m_additionalConfigs; }

protected:
  /// Sorts the names of the path into states and extra data. A link comes from outside, so a name is only ever compared
  /// with those of the folder's states, and never loaded.
  void SetConfigurationsByString(char separator);
  /// True when a jump has ended now.
  bool CompleteJump();

  std::string m_filepath, m_jumpPath;
  bool m_showTransitions = false;
  std::vector<Ref<StateConfiguration>> m_configs;
  std::vector<std::string> m_additionalConfigs;

private:
  Loomark::LMEventRegister m_onJumpComplete;
  bool m_hasPushed = false;
};

/// The injector makes it when a binding first asks.
class DeepLinker : public Loomark::BaseDataManager, public DeepLinkJump {
public:
  static constexpr std::string_view m_rootPath = "deeplink://", ShowTransitionsName = "ShowTransitions";

  explicit DeepLinker(bool fillParameters = true);
  void InitaliseLinkData() override;
  void SetShowStateTransitions(bool show) override { m_showTransitions = show; }
  void SetStateConfigurationFilePath(std::string_view folder) override { m_filepath = folder; }
  static void Describe(Schema<DeepLinker>& schema);

private:
  Loomark::ControllerSubscription m_jumpWatch;
};

/// Jumps along the path in its file, whose names are separated by commas.
class DeepLinkerMock : public Loomark::BaseMockData, public DeepLinkJump {
public:
  void WhenLoaded() override;
  void InitaliseLinkData() override;
  void SetShowStateTransitions(bool) override {}
  void SetStateConfigurationFilePath(std::string_view) override {}
  static void Describe(Schema<DeepLinkerMock>& schema);

private:
  Loomark::ControllerSubscription m_jumpWatch;
};

}  // namespace Velk::Corvale::Orvix

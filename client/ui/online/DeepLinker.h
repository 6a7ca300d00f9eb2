#pragma once
#include "base/binding/BaseMockData.h"
#include "base/binding/EventBinders.h"
#include "client/game/ui_toolkit/states/State.h"

namespace Velk::Corvale::Orvix {

/// Opens the screen that a link names. For example, "deeplink://Shop/Offer/ShowTransitions/sale" goes through the UI
/// states Shop and Offer with visible transitions, and stores "sale" for the screens to read.
class IDeepLinker : public virtual Loomark::IBaseDataManager {
public:
  /// Reads the link. Does nothing if an earlier link has named states, because these are kept after the jump.
  virtual void InitaliseLinkData() = 0;
  virtual void ExecuteStateJump() = 0;
  /// Raised when the last state of the link has been opened.
  virtual Ref<Loomark::LMEventRegister> onStateJumpComplete() = 0;
  virtual bool showStateTransitions() const = 0;
  virtual void SetShowStateTransitions(bool show) = 0;
  virtual bool hasLink() const = 0;
  virtual const std::vector<Ref<StateConfiguration>>& statesInJump() const = 0;
  /// Sets a link that is used instead of the one from the platform.
  virtual void SetOfflineLinkPath(std::string_view link) = 0;
  /// Returns the content folder with the states that a link may name.
  virtual std::string_view stateConfigurationFilePath() const = 0;
  virtual void SetStateConfigurationFilePath(std::string_view folder) = 0;
  /// Returns the names in the link that aren't states.
  virtual const std::vector<std::string>& additionalConfigurationData() const = 0;
  static void Describe(Schema<IDeepLinker>&);
};

/// Implementation that the manager and its mock share.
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
  /// Splits the path into states and additional data. Links are untrusted input, so their names are only compared with
  /// the names of the known states and never used to load a file.
  void SetConfigurationsByString(char separator);
  /// Returns true if this call has completed a jump.
  bool CompleteJump();

  std::string m_filepath, m_jumpPath;
  bool m_showTransitions = false;
  std::vector<Ref<StateConfiguration>> m_configs;
  std::vector<std::string> m_additionalConfigs;

private:
  Loomark::LMEventRegister m_onJumpComplete;
  bool m_hasPushed = false;
};

/// Created by the dependency injector when a binding first requests it.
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

/// Reads the path from a field of its file. The names in it are separated by commas.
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

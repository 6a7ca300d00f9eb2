#pragma once
#include "base/events/HubSubscriber.h"
#include "base/events/HubSubscriptions.h"
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/input/devices/ZanterInputManager.h"
#include "client/ui/flow/manager/BaseUIController.h"

#include <typeindex>

namespace Zanter {

class AvailableScenesData;
class FTUEDataManager;
class GameModeDataManager;
class HeroOverviewUIDataManager;
class HudDataManager;
class MenuDataManager;
class MenuFlow;
class PlayerBHV;
class PostMatchFlow;
class ProgressionDataManager;
class QorServicesUIDataManager;
class WeaponSelectionUIDataManager;
enum class ReplayType : int32_t;

/// Runs the menus of the client. Its states (UIStates.h) open screens and load scenes when the client flow changes its
/// state. It owns the menu flow, the post-match flow, the UI controllers, and the data managers that screens bind to.
class UIManager : public HubSubscriber, public StateMachineOwner {
public:
  using ControllerType = ZanterInputManager::ZanterControllerType;

  /// True when the launch options start one match after the other without a player. No menus open then, errors close by
  /// themselves, and the client leaves a match as soon as it has ended.
  bool m_isUnattended = false;

  UIManager();
  ~UIManager();
  /// Returns the UI manager that Main owns.
  static UIManager& Get();

  void Initialize();
  void Update();
  void Shutdown();

  /// Returns the controller of class T, and creates it on the first call. Only controllers created before the manager's
  /// Initialize get their own Initialize called. Returns null after Shutdown.
  template <std::derived_from<BaseUIController> T> T* GetUiController() {
    if (!m_UIControllers) return nullptr;
    for (const auto& [type, controller] : *m_UIControllers) {
      if (type == typeid(T)) return static_cast<T*>(controller.get());
    }
    auto controller = std::make_unique<T>();  // its constructor may request other controllers
    return static_cast<T*>(m_UIControllers->emplace_back(typeid(T), std::move(controller)).second.get());
  }

  Zanter::MenuFlow& MenuFlow() const { return *m_menuFlow; }
  Zanter::PostMatchFlow& PostMatchFlow() const { return *m_postMatchFlow; }
  ControllerType CurrentControllerType() const { return m_currentControllerType; }

  Ref<Zanter::MenuDataManager> MenuDataManager() const { return m_MenuDataManager; }
  Ref<Zanter::HudDataManager> HudDataManager() const { return m_HudDataManager; }
  Ref<Zanter::GameModeDataManager> GameModeDataManager() const { return m_GameModeDataManager; }
  Ref<Zanter::FTUEDataManager> FTUEDataManager() const { return m_FTUEDataManager; }
  Ref<Zanter::QorServicesUIDataManager> QorServicesUIDataManager() const { return m_QorServicesUIDataManager; }
  Ref<Zanter::WeaponSelectionUIDataManager> WeaponSelectionUIDataManager() const {
    return m_WeaponSelectionUIDataManager;
  }
  Ref<Zanter::ProgressionDataManager> ProgressionDataManager() const { return m_ProgressionDataManager; }
  Ref<Zanter::HeroOverviewUIDataManager> HeroOverviewUIDataManager() const { return m_HeroOverviewUIDataManager; }

private:
  using FlowState = ClientFlow::ClientFlowState;
  class Booting;
  class SigningOut;
  class Menu;
  class Loading;
  class Hud;
  class PostMatch;
  class Error;
  struct States;

  void CreateDataManagers();
  void ForEachController(void (BaseUIController::*step)());
  void OnClientFlowAppliedStateTransitionEvent(FlowState previousState, FlowState currentState);
  void OnStartReplay(ReplayType replayType, PlayerBHV* starPlayer);
  void OnActiveControllerChanged(ControllerType controllerType) { m_currentControllerType = controllerType; }
  void OnMaintenanceMessageEvent(const std::string& message);

  HubSubscriptions m_hub;
  std::unique_ptr<States> m_states;
  StateMachine m_StateMachine{this};
  Ref<Zanter::MenuDataManager> m_MenuDataManager;  // owned by the dependency injector, like those below
  Ref<Zanter::HudDataManager> m_HudDataManager;
  Ref<Zanter::GameModeDataManager> m_GameModeDataManager;
  Ref<Zanter::FTUEDataManager> m_FTUEDataManager;
  Ref<Zanter::QorServicesUIDataManager> m_QorServicesUIDataManager;
  Ref<Zanter::WeaponSelectionUIDataManager> m_WeaponSelectionUIDataManager;
  Ref<Zanter::ProgressionDataManager> m_ProgressionDataManager;
  Ref<Zanter::HeroOverviewUIDataManager> m_HeroOverviewUIDataManager;
  ControllerType m_currentControllerType = ControllerType::KeyboardMouse;
  std::unique_ptr<Zanter::MenuFlow> m_menuFlow;
  std::unique_ptr<Zanter::PostMatchFlow> m_postMatchFlow;
  // The default scenes. Null if the content has a scene catalogue.
  std::unique_ptr<AvailableScenesData> m_defaultScenes;
  Ref<AvailableScenesData> m_availableScenesData;
  std::optional<std::vector<std::pair<std::type_index, std::unique_ptr<BaseUIController>>>> m_UIControllers;
};

}  // namespace Zanter

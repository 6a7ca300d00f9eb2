#pragma once
#include "base/events/HubSubscriber.h"
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/input/devices/ZanterInputManager.h"
#include "client/ui/flow/manager/BaseUIController.h"

#include <typeindex>

namespace Engine {
class Selection;
}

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

/// The menus' side of the client. Its states (UIStates.h) follow the client flow with screens and scenes; it owns the
/// flows through the menus and after a match, the UI controllers, and the data managers that screens bind to.
class UIManager : public HubSubscriber, public StateMachineOwner {
public:
  using ControllerType = ZanterInputManager::ZanterControllerType;

  /// Nobody is asked anything: no menus open, errors go by themselves, and an ended match is left at once. So it is
  /// when the launch options start one match after the other.
  bool m_isUnattended = false;

  UIManager();
  ~UIManager();
  /// Main's.
  static UIManager& Get();

  void Initialize();
  void Update();
  void Shutdown();

  /// The one of that class, made on demand; only those made before Initialize are initialised. None after Shutdown.
  template <std::derived_from<BaseUIController> T> T* GetUiController() {
    if (!m_UIControllers) return nullptr;
    for (const auto& [type, controller] : *m_UIControllers) {
      if (type == typeid(T)) return static_cast<T*>(controller.get());
    }
    auto controller = std::make_unique<T>();  // which may ask for others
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
  void OnActiveControllerChanged(ControllerType controllerType);
  void OnMaintenanceMessageEvent(const std::string& message);

  Selection* m_eventSystem = nullptr;
  std::unique_ptr<States> m_states;
  StateMachine m_StateMachine{this};
  Ref<Zanter::MenuDataManager> m_MenuDataManager;  // these belong to the dependency injector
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
  std::unique_ptr<AvailableScenesData> m_usualScenes;  // only where the content has no catalogue
  Ref<AvailableScenesData> m_availableScenesData;
  std::optional<std::vector<std::pair<std::type_index, std::unique_ptr<BaseUIController>>>> m_UIControllers;
};

}  // namespace Zanter

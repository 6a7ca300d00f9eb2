#pragma once
#include "client/ui/flow/screens/ScreenManagerMonitor.h"
#include "client/ui/flow/screens/ScreenMaps.h"
#include "client/ui/widgets/UIBehaviour.h"
#include "shared/ui_toolkit/data/ScreenType.h"

#include <any>
#include <array>

namespace Engine {
class Camera;
class Group;
class Label;
}  // namespace Engine

namespace Zanter {

class AnimatedPopupGameModeEffect;
class OnlineModule;
class PopupGameModeEffect;
class WatermarkTextureGenerator;
class ZanterResult;

/// Navigation functions of the menu flow that back buttons and the navigation bar use.
class IMenuNavigation {
public:
  virtual ~IMenuNavigation() = default;
  virtual bool CanGoToScreen(ScreenType type) const = 0;
  virtual void GoToScreen(ScreenType type) = 0;
  virtual void Back() = 0;
};

/// Owns all screens and popups. Opens and closes them by type, keeps them on five layers, and routes the back input and
/// the gamepad's focus. All controls are disabled while a screen opens or closes. The UI manager and the flows decide
/// which screens to show.
class ScreenManager : public UIBehaviour {
public:
  /// Returns the instance that Main owns. Without a Main, as in the UI test scene, returns the one that was initialized
  /// last, or null.
  static Ref<ScreenManager> Get();

  void Initialize();
  /// Shows the background of the menus and enables the UI camera.
  void Activate();

  // Screens. `info` is passed to the screen's Initialize.

  /// Does nothing if the screen is already open.
  void OpenScreen(ScreenType screenType, const std::any& info = {});
  void CloseScreen(ScreenType screenType);
  /// Closes the top screen on the layer of `nextScreenType`, and then opens that type. Later calls replace earlier
  /// ones.
  void ChangeScreen(ScreenType nextScreenType, const std::any& info = {});
  /// Destroys the screens immediately, without transitions, except for notifications and error popups.
  void DestroyAllScreens(bool exceptLoadingScreen, bool exceptSubtitlesScreen);
  void DestroyAllScreensOnLayer(ScreenLayer layer);
  /// `defaultMessage` isn't displayed.
  void ShowLoadingScreen(bool shouldShow, const std::string& defaultMessage = {});

  /// Returns the oldest open screen of that type, even if it is closing. Null if not found.
  Ref<BaseScreen> GetScreenByType(ScreenType type) const;
  bool IsScreenOpen(ScreenType type) const;
  Ref<BaseScreen> GetScreenOnLayer(ScreenLayer layer) const;
  /// Returns the top screen of the lowest occupied layer. During a match this is the HUD, even if popups are open above
  /// it.
  ScreenType GetTopMostScreenType() const;

  /// Raised for the screens of all layers. MainScreenClosed is raised when a screen is destroyed.
  Event<ScreenType> MainScreenOpened, MainScreenClosed;
  ScreenManagerMonitor& Monitor() { return m_Monitor; }
  /// Set by the menu flow while it exists, otherwise null.
  IMenuNavigation* m_menuNavigation = nullptr;

  // Popups. Callbacks may be empty. Bind them to their owner, because it may be destroyed before the popup closes.

  void ShowPopupGeneric(PopupType popupType);
  void ShowPopupGeneric(Ref<PopupGenericTemplate> popupTemplate, Callback<void(bool)> onPopupClose = {},
                        Callback<void()> onPopupActionPressed = {});
  /// Writes the texts into the template, which keeps them.
  void ShowPopupDynamic(Ref<PopupGenericTemplate> basePopupTemplate, std::string title, std::string message);
  void ShowPopupDynamicDefaultTemplate(std::string title, std::string message);
  void ShowPopupGenericList(std::vector<std::string> dataList, std::string title, Callback<void(bool)> onPopupClose,
                            Callback<void(int)> onPopupActionPressed);
  /// Only one can be open at a time: further calls log an error and do nothing.
  void ShowModalConfirmation(int32_t titleTevraId, int32_t contentTevraId, int32_t acceptTevraId,
                             int32_t declineTevraId, Callback<void()> onAcceptButton,
                             Callback<void()> onCancelButton = {});
  void ShowPopupZanterResultError(const ZanterResult& result, Callback<void()> onPopupClose);

  // Focus and interaction

  /// These two have an effect only while a gamepad or the on-screen controls are in use.
  void SelectFirstSelectableOnTopScreen();
  void SelectFirstSelectableOnLayer(ScreenLayer layer);
  bool IsLayerInteractable(ScreenLayer layer) const;
  bool IsInteractionEnabled() const;
  void EnableInteraction(bool interactable);

  // Presentation

  void EnableMouse(bool enable);
  /// Sets the camera for screens that are opened from now on. Null restores the UI camera.
  void OverrideCamera(Ref<Camera> camera);
  Ref<Camera> MainCameraUI() const { return m_uiCamera; }
  void ShowUbiquitousBackground();
  void HideUbiquitousBackground();
  /// Does nothing unless the build's version stamp asks for a watermark. If `profileid` is empty, the watermark shows a
  /// random id.
  void GenerateWatermark(std::string_view profileid);
  /// Generates the watermark again with the id of the signed-in player, if there is one.
  void RegenWatermark();

  static void Describe(Schema<ScreenManager>& schema);

private:
  static constexpr int LayerCount = int(ScreenLayer::Loading) + 1;

  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;
  void WhenQuitting() override;
  void OnDestroying() override;
  void CreateLayers();

  void OnScreenOpened(BaseScreen* screen);
  void OnScreenClosed(BaseScreen* screen);
  void OnPlayerModuleRunningChanged(OnlineModule& module, bool running);
  void OnPopupEvent(const PopupGameModeEffect* effect);
  void OnAnimatedPopupEvent(const AnimatedPopupGameModeEffect* effect);

  void ChangeScreenInternal(Ref<BaseScreen> previous, ScreenType nextScreenType, const std::any& info);
  void OpenNextScreen(ScreenType previous);
  void DestroyScreen(Ref<BaseScreen> screen);
  /// Destroys a screen immediately. Unlocks the UI and cancels ChangeScreen if they wait for this screen's transition.
  void DiscardScreen(Ref<BaseScreen> screen);
  void LockFor(Ref<BaseScreen> screen);
  ScreenData DataOf(ScreenType type) const;
  Ref<BaseScreen> LastScreenOn(int layer) const;
  ScreenType LowestScreenTypeUpTo(ScreenLayer highest) const;
  void ReportScreen(ScreenType type);
  bool GivesFocus() const;

  Ref<BaseScreen> ScreenInFocus() const;
  /// Returns whether something other than a screen handles the press of the back input.
  bool TakeBackPress();
  void CheckForBackInput();
  void OnInputUICancel();

  Ref<Camera> m_uiCamera, m_uiCameraOverride;
  Ref<Group> m_canvasGroup;  // disabled while the UI is locked
  Ref<WatermarkTextureGenerator> m_WatermarkGenerator;
  Ref<Node> m_WatermarkShower;
  Ref<Label> m_WatermarkPreAlpha;
  Ref<Node> m_UbiquitousBackground;  // template
  Ref<Node> m_BackgroundLayer;
  std::array<Ref<Node>, LayerCount> m_layers;

  std::vector<Ref<BaseScreen>> m_currentScreens;  // in the order in which they were opened
  Ref<BaseScreen> m_lockedFor;                    // the UI is locked until this screen's transition ends
  ScreenType m_nextScreenType{};
  std::any m_nextScreenInfo;
  Ref<BaseScreen> m_nextScreenWaitsFor;
  // The screen that had the focus when the back input was pressed. Only this one may react to the release.
  Ref<BaseScreen> m_backPressedOn;
  ScreenManagerMonitor m_Monitor;
};

}  // namespace Zanter

#pragma once
#include "client/ui/flow/screens/ScreenManagerMonitor.h"
#include "client/ui/flow/screens/ScreenMaps.h"
#include "client/ui/widgets/UIBehaviour.h"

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

/// What back buttons and the navigation bar ask of the menu flow.
class IMenuNavigation {
public:
  virtual ~IMenuNavigation() = default;
  virtual bool CanGoToScreen(ScreenType type) const = 0;
  virtual void GoToScreen(ScreenType type) = 0;
  virtual void Back() = 0;
};

/// Owns all screens and popups: it opens and closes them by type, keeps them on five layers, and routes the back input
/// and the pad's focus. While a screen opens or closes, no control on any layer reacts. Which screens to show is for
/// the UI manager and the flows to say.
class ScreenManager : public UIBehaviour {
public:
  /// Main's; none without a Main.
  static Ref<ScreenManager> Get();

  void Initialize();
  /// Shows the background of the menus, and switches the UI camera on.
  void Activate();

  // Screens. `info` goes to the screen's Initialize -------------------------------------------------------------------

  /// Nothing happens when it is open already.
  void OpenScreen(ScreenType screenType, const std::any& info = {});
  void CloseScreen(ScreenType screenType);
  /// Replaces the top screen of that type's layer, once it has closed. The last wish wins.
  void ChangeScreen(ScreenType nextScreenType, const std::any& info = {});
  /// At once, without transitions. The notifications and error popups stay.
  void DestroyAllScreens(bool exceptLoadingScreen, bool exceptSubtitlesScreen);
  void DestroyAllScreensOnLayer(ScreenLayer layer);
  void ShowLoadingScreen(bool shouldShow, const std::string& defaultMessage = {});

  /// The oldest of that type, even if it is closing.
  Ref<BaseScreen> GetScreenByType(ScreenType type) const;
  bool IsScreenOpen(ScreenType type) const;
  Ref<BaseScreen> GetScreenOnLayer(ScreenLayer layer) const;
  /// The top screen of the lowest occupied layer: the HUD, whatever popups stand above it.
  ScreenType GetTopMostScreenType() const;

  /// For screens of all layers; the second when one is destroyed.
  Event<ScreenType> MainScreenOpened, MainScreenClosed;
  ScreenManagerMonitor& Monitor() { return m_Monitor; }
  /// Set by the menu flow for as long as it lives.
  IMenuNavigation* m_menuNavigation = nullptr;

  // Popups. Callbacks may be empty; bind them to their owner, which may go first --------------------------------------

  void ShowPopupGeneric(PopupType popupType);
  void ShowPopupGeneric(Ref<PopupGenericTemplate> popupTemplate, Call<void(bool)> onPopupClose = {},
                        Call<void()> onPopupActionPressed = {});
  /// The template keeps these texts.
  void ShowPopupDynamic(Ref<PopupGenericTemplate> basePopupTemplate, std::string title, std::string message);
  void ShowPopupDynamicDefaultTemplate(std::string title, std::string message);
  void ShowPopupGenericList(std::vector<std::string> dataList, std::string title, Call<void(bool)> onPopupClose,
                            Call<void(int)> onPopupActionPressed);
  /// One at a time: a second is dropped with an error line.
  void ShowModalConfirmation(int32_t titleTevraId, int32_t contentTevraId, int32_t acceptTevraId,
                             int32_t declineTevraId, Call<void()> onAcceptButton, Call<void()> onCancelButton = {});
  void ShowPopupZanterResultError(const ZanterResult& result, Call<void()> onPopupClose);

  // Focus and interaction ---------------------------------------------------------------------------------------------

  /// These two act only while a pad or the on-screen controls are in use.
  void SelectFirstSelectableOnTopScreen();
  void SelectFirstSelectableOnLayer(ScreenLayer layer);
  bool IsLayerInteractable(ScreenLayer layer) const;
  bool IsInteractionEnabled() const;
  void EnableInteraction(bool interactable);

  // Presentation ------------------------------------------------------------------------------------------------------

  void EnableMouse(bool enable);
  /// For the screens that are opened from now on; none gives them the UI camera again.
  void OverrideCamera(Ref<Camera> camera);
  Ref<Camera> MainCameraUI() const { return m_uiCamera; }
  void ShowUbiquitousBackground();
  void HideUbiquitousBackground();
  /// Only in builds whose version stamp asks for a watermark. An empty text gives a random id.
  void GenerateWatermark(std::string_view profileid);
  /// Names the player, if there is one.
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
  void OpenNextScreen();
  void DestroyScreen(Ref<BaseScreen> screen);
  /// Destroys a screen that won't report the end of its transition any more.
  void DiscardScreen(Ref<BaseScreen> screen);
  void LockFor(Ref<BaseScreen> screen);
  ScreenData DataOf(ScreenType type) const;
  Ref<BaseScreen> LastScreenOn(int layer) const;
  ScreenType LowestScreenTypeUpTo(ScreenLayer highest) const;
  void ReportScreen(ScreenType type);
  bool GivesFocus() const;

  Ref<BaseScreen> ScreenInFocus() const;
  /// Whether something other than a screen makes use of the press.
  bool TakeBackPress();
  void CheckForBackInput();
  void OnInputUICancel();

  Ref<Camera> m_uiCamera, m_uiCameraOverride;
  Ref<Group> m_canvasGroup;  // takes no input while the UI is locked
  Ref<WatermarkTextureGenerator> m_WatermarkGenerator;
  Ref<Node> m_WatermarkShower;
  Ref<Label> m_WatermarkPreAlpha;
  Ref<Node> m_UbiquitousBackground;  // a template
  Ref<Node> m_BackgroundLayer;
  std::array<Ref<Node>, LayerCount> m_layers;

  std::vector<Ref<BaseScreen>> m_currentScreens;  // in the order of opening
  Ref<BaseScreen> m_lockedFor;                    // whose transition the lock waits for
  ScreenType m_nextScreenType = ScreenType::None;
  std::any m_nextScreenInfo;
  Ref<BaseScreen> m_nextScreenWaitsFor;
  Ref<BaseScreen> m_backPressedOn;  // the only screen that the release may leave
  ScreenManagerMonitor m_Monitor;
};

}  // namespace Zanter

#pragma once
#include "engine/content/Content.h"

namespace Engine {
class Sprite;
}

namespace Zanter {

using namespace Engine;
class BaseScreen;
enum class ScreenType : int32_t;

/// Higher layers cover lower ones.
enum class ScreenLayer : int32_t { Main, Overlay, Popup, Notification, Loading };

struct ScreenData {
  ScreenLayer Layer = ScreenLayer::Main;
  Ref<BaseScreen> Screen;  // template; if null, the file named after the type in ScreenTypeMap::Folder is used

  static void Describe(Schema<ScreenData>& schema);
};

/// The layer and template of each screen type.
class ScreenTypeMap : public Asset {
public:
  static constexpr std::string_view File = "EnumMapper/Generated/ScreenTypeMap";
  static constexpr std::string_view Folder = "Templates/Screens/";

  /// The result has no template if none is found for the type.
  static ScreenData GetValue(Content& content, ScreenType type);
  static void Describe(Schema<ScreenTypeMap>& schema);

private:
  std::map<ScreenType, ScreenData> m_data;
};

/// Returns the text for the localization key, or `text` if the key is LocalizationDB::InvalidID.
std::string PopupText(const std::string& text, int32_t localizationKey);

struct PopupGenericButtonData {
  std::string m_text;
  int32_t m_textTevraId = -1;
  Ref<Sprite> m_icon;

  static void Describe(Schema<PopupGenericButtonData>& schema);
};

/// Texts and buttons of a generic popup. The buttons are, in this order: confirm, refuse, and a third action.
class PopupGenericTemplate : public Asset {
public:
  std::string m_title, m_description;
  int32_t m_titleTevraId = -1, m_descriptionTevraId = -1;
  std::vector<PopupGenericButtonData> m_buttons;

  static void Describe(Schema<PopupGenericTemplate>& schema);
};

enum class PopupType : int32_t {
  None,
  ErrorDisconnection,
  ErrorConnectionTimeout,
  ErrorCustomMatchPlayerDuplicate,
  ErrorMatchmakingFailed,
  InfoMatchmakingCancelled,
  InfoNotAvailable,
  ErrorUnconnectableIssue,
  UserKickedOutBecauseAFK,
  UserLoggedOutForMaintenance,
  QuitTheGame,
  DynamicPopup,  // its texts are set at run time
};

struct PopupTypeData {
  Ref<PopupGenericTemplate> PopupTemplate;

  static void Describe(Schema<PopupTypeData>& schema);
};

class PopupTypeMap : public Asset {
public:
  static constexpr std::string_view File = "EnumMapper/Generated/PopupTypeMap";

  /// Returns null if the type has no template.
  static Ref<PopupGenericTemplate> GetValue(Content& content, PopupType type);
  static void Describe(Schema<PopupTypeMap>& schema);

private:
  std::map<PopupType, PopupTypeData> m_data;
};

}  // namespace Zanter

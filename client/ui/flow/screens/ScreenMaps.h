#pragma once
#include "engine/content/Content.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Engine {
class Sprite;
}

namespace Zanter {

using namespace Engine;
class BaseScreen;

struct ScreenData {
  ScreenLayer Layer = ScreenLayer::Main;
  Ref<BaseScreen> Screen;  // a template; none: the one of the type's name in ScreenTypeMap::Folder

  static void Describe(Schema<ScreenData>& schema);
};

/// The layer and template of each screen type.
class ScreenTypeMap : public Asset {
public:
  static constexpr std::string_view File = "EnumMapper/Generated/ScreenTypeMap";
  static constexpr std::string_view Folder = "Templates/Screens/";

  /// Without a template when there is none.
  static ScreenData GetValue(Content& content, ScreenType type);
  static void Describe(Schema<ScreenTypeMap>& schema);

private:
  std::map<ScreenType, ScreenData> m_data;
};

/// A text of a generic popup: shown as it stands, unless there is a line for it.
std::string PopupText(const std::string& text, int32_t line);

struct PopupGenericButtonData {
  std::string m_text;
  int32_t m_textTevraId = -1;
  Ref<Sprite> m_icon;

  static void Describe(Schema<PopupGenericButtonData>& schema);
};

/// What a generic popup says. Its buttons are: confirm, refuse, a third action.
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
  DynamicPopup,  // gets its texts at run time
};

struct PopupTypeData {
  Ref<PopupGenericTemplate> PopupTemplate;

  static void Describe(Schema<PopupTypeData>& schema);
};

class PopupTypeMap : public Asset {
public:
  static constexpr std::string_view File = "EnumMapper/Generated/PopupTypeMap";

  /// None for a type without a template.
  static Ref<PopupGenericTemplate> GetValue(Content& content, PopupType type);
  static void Describe(Schema<PopupTypeMap>& schema);

private:
  std::map<PopupType, PopupTypeData> m_data;
};

}  // namespace Zanter

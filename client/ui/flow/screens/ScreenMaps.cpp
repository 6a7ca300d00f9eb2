#include "client/ui/flow/screens/ScreenMaps.h"

#include "client/ui/flow/screens/BaseScreen.h"
#include "engine/canvas/drawing/Sprite.h"
#include "engine/type/Schema.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

namespace Zanter {

ScreenData ScreenTypeMap::GetValue(Content& content, ScreenType type) {
  const Ref<ScreenTypeMap> map = content.Load<ScreenTypeMap>(File);
  if (!map || !map->m_data.contains(type)) return {};
  ScreenData data = map->m_data.at(type);
  const std::string path = Format("{0}{1}", Folder, type);
  if (!data.Screen && content.Has(path)) data.Screen = content.Load<BaseScreen>(path);
  return data;
}

Ref<PopupGenericTemplate> PopupTypeMap::GetValue(Content& content, PopupType type) {
  const Ref<PopupTypeMap> map = content.Load<PopupTypeMap>(File);
  return map && map->m_data.contains(type) ? map->m_data.at(type).PopupTemplate : nullptr;
}

std::string PopupText(const std::string& text, int32_t localizationKey) {
  return localizationKey == LocalizationDB::InvalidID ? text : LocalizationDB::Localize(localizationKey);
}

void ScreenData::Describe(Schema<ScreenData>& schema) { schema.Fields<&ScreenData::Layer, &ScreenData::Screen>(); }
void ScreenTypeMap::Describe(Schema<ScreenTypeMap>& schema) { schema.Fields<&ScreenTypeMap::m_data>(); }
void PopupTypeData::Describe(Schema<PopupTypeData>& schema) { schema.Fields<&PopupTypeData::PopupTemplate>(); }
void PopupTypeMap::Describe(Schema<PopupTypeMap>& schema) { schema.Fields<&PopupTypeMap::m_data>(); }

void PopupGenericButtonData::Describe(Schema<PopupGenericButtonData>& schema) {
  using T = PopupGenericButtonData;
  schema.Fields<&T::m_text, &T::m_textTevraId, &T::m_icon>();
}

void PopupGenericTemplate::Describe(Schema<PopupGenericTemplate>& schema) {
  using T = PopupGenericTemplate;
  schema.Fields<&T::m_title, &T::m_description, &T::m_titleTevraId, &T::m_descriptionTevraId, &T::m_buttons>();
}

}  // namespace Zanter

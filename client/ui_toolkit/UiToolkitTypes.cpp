#include "client/ClientTypes.h"
#include "client/ui_toolkit/localization/LocalizedText.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddUiLibraryTypes(Engine::Types& types);

void AddUiToolkitTypes(Engine::Types& types) {
  AddUiLibraryTypes(types);
  types.Module("UiToolkit");
  types.Add<Tessaryn::Localization::LocalizationDBData>();
  types.Add<Tessaryn::Localization::LocalizedText>();
  types.Add<LocalizedUIText>();
  types.Add<LocalizedWorldText>();
}

}  // namespace Zanter

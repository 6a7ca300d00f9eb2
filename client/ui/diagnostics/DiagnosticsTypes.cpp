#include "client/ui/UiTypes.h"

#include "client/ui/diagnostics/DeveloperFocus.h"
#include "client/ui/diagnostics/ExceptionHandler.h"
#include "client/ui/diagnostics/LogConsoleUI.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddUiDiagnosticsTypes(Engine::Types& types) {
  types.Module("Startup");
  types.Add<DeveloperFocus, NotInRetail>();
  types.Add<ExceptionDialogUI, ExceptionHandler>();
  types.Add<LogConsoleUI, LogConsoleUILine>();
}

}  // namespace Zanter

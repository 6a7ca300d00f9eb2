#include "client/game/flow/client/ClientFlowCommands.h"

#include "base/debug/ZanterConsole.h"
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/startup/boot/Main.h"
#include "engine/text/Format.h"

namespace Zanter {
namespace {

using Console = ZanterDevConsole::ZanterConsole;

void TestErrors(int firstError, int maxValue, bool signout) {
  if (!Main::Instance) return Console::Log("ClientFlow is not currently available.");
  const auto code = ClientFlow::GetResultCode(firstError, maxValue, true);
  if (!code) {
    return Console::Log("No error code found matching requirements, including having an TevraId associated with it.");
  }
  Main::Instance->ClientFlow().SetTestError(*code, maxValue, signout);
  Console::Log(firstError == maxValue
                   ? Format("When in Idle, the ClientFlow will test error '{0}'.", *code)
                   : Format("When in Idle, the ClientFlow will test errors whose value is less than {0}, starting with "
                            "'{1}'.",
                            maxValue, *code));
}

void TestError(int error, bool signout) { TestErrors(error, error, signout); }
void TestErrorsInTurn(int firstError, int lastError) { TestErrors(firstError, lastError, false); }

}  // namespace

void AddClientFlowCommands() {
  Console::Add("ClientFlow_TestError", TestError);
  Console::Add("ClientFlow_TestErrors", TestErrorsInTurn);
}

}  // namespace Zanter

#include "base/debug/DebugState.h"

#include "base/json/JsonValue.h"
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/startup/boot/Boot.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/diagnostics/LogConsoleUI.h"
#include "engine/data/Crypto.h"
#include "engine/world/World.h"

#include <unistd.h>

namespace Zanter {

const std::string& DebugState::InstanceId() {
  static const std::string id = NewGuid();
  return id;
}

Quillon::JsonValue DebugState::GetJson(const World& world) {
  using Quillon::JsonValue;
  const Main* main = Main::Instance && Main::Instance->IsInitialized() ? Main::Instance.Get() : nullptr;
  JsonValue json;
  json["ProcessId"] = getpid();
  json["InstandId"] = InstanceId();
  json["Scenes"] = JsonValue::Array();
  for (const auto& top : world.Roots()) {
    if (const Ref<Scene> scene = world.SceneOf(*top)) json["Scenes"].Add(scene->Name());
  }
  if (main) {
    json["ClientFlowState"] = main->ClientFlow().CurrentStateName();
    json["NetworkManager"] = main->NetworkManager().CurrentStateName();
  }
  json["ServerIpAddress"] = ServerIpAddress.empty() ? JsonValue() : JsonValue(ServerIpAddress);
  json["ServerPort"] = ServerPort;
  if (!main) return json;

  json["BuildVersion"] = Boot::Instance->VersionStampData().BuildVersion();
  json["ServerBuildVersion"] = main->ServerBuildVersion();
  json["PortID"] = ZanterNetworkManager::PortId();
  json["ServerPortID"] = main->NetworkManager().m_serverPort;
  if (const Ref<LogConsoleUI> console = main->LogConsole()) {
    json["Logs"] = JsonValue::Array();
    for (const std::string& line : console->GetLogs(64)) json["Logs"].Add(line);
  }
  return json;
}

}  // namespace Zanter

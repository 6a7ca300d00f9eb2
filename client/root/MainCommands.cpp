#include "client/root/MainCommands.h"

#include "base/debug/ZanterConsole.h"
#include "base/logging/Logs.h"
#include "base/utils/Utils.h"
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/match/ending/PostMatchManager.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/online/config/GeolocationModule.h"
#include "client/game/online/core/OnlineUtils.h"
#include "client/game/startup/boot/Boot.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/boot/Main.h"
#include "client/game/vfx/options/GraphicsOptionsManager.h"
#include "client/ui/flow/manager/MenuFlow.h"
#include "client/ui/flow/manager/UIManager.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {
namespace {

using Console = ZanterDevConsole::ZanterConsole;

void GetQualitySettings() {
  Console::Log(Format("Quality level is now at {0}", Main::Instance->GraphicsOptionsManager()->QualityLevel()));
}
void SetQualitySettings(int level) {
  Main::Instance->GraphicsOptionsManager()->SetQualityLevel(level);
  GetQualitySettings();
}

void Info() {
  const VersionStampData& stamp = Boot::Instance->VersionStampData();
  Console::Log(Format("Command Line = {0}", Boot::Instance->LaunchCommandLineParams().MaskedArgs()));
  Console::Log(Format("Defines = {0}", Utils::GetDefineString()));
  Console::Log(Format("BuildId = {0}", stamp.BuildId()));
  Console::Log(Format("BuildVersion = {0}", stamp.BuildVersion()));
  Console::Log(Format("BranchName = {0}", stamp.BranchName()));
  Console::Log(Format("Watermark = {0}", stamp.NeedVisualWatermark()));
  Console::Log(Format("Namespace = {0}", OnlineUtils::Namespace()));
  Console::Log(Format("Sku = {0}", OnlineUtils::Sku()));
  Console::Log(Format("Staging = {0}", OnlineUtils::Staging()));
  Console::Log(Format("Location = {0}", GeolocationModule::Location()));
  GetQualitySettings();
  Console::Log(Format("Current server version: {0}", Main::Instance->ServerBuildVersion()));
}

// Logs

/// Returns the category or level with that name or number. If not found, lists all valid values in the console.
template <class E> std::optional<E> Find(std::string_view text, std::string_view command, std::string_view kind) {
  const std::optional<E> value = ParseEnum<E>(text);
  if (value && !NameOf(*value).empty()) return value;
  Console::LogError(Format("{0} invalid {1}! Please use one of the following: ", command, kind));
  for (const auto& entry : EnumNamesOf<E>()) Console::LogError(Format(" * {0}", entry.m_name));
  return {};
}

/// Returns whether the category is active after the call.
bool Toggle(Logs::Cat category) {
  Logs::ToggleLogCatActive(category);
  return Logs::IsLogCatActive(category);
}

void DebugCCC() { Console::Log(Toggle(Logs::Cat::CCC) ? "DebugCCC Activated." : "DebugCCC DeActivated."); }
void DebugGameStateMachine() {
  Console::Log(Toggle(Logs::Cat::GS) ? "StateMachineDebug Activated." : "StateMachineDebug DeActivated.");
}
void ToggleLogCat(std::string name) {
  const auto category = Find<Logs::Cat>(name, "ToggleLogCat", "category");
  if (!category) return;
  Console::Log(Format("ToggleLogCat {0} category: {1}", Toggle(*category) ? "Activated" : "Deactivated", *category));
}
void SetLogCatLevel(std::string categoryName, std::string levelName) {
  const auto category = Find<Logs::Cat>(categoryName, "SetLogCatLevel", "category");
  if (!category) return;
  const auto level = Find<Logs::Level>(levelName, "SetLogCatLevel", "level");
  if (!level) return;
  Logs::SetLogLevel(*category, *level);
  Console::Log(Format("SetLogCatLevel: {0}={1}", *category, *level));
}

// The player

void Login(std::string email, std::string password) {
  if (Main::Local()) return Console::Log("Failed: A local client cannot log in.");
  const bool isTaken = Main::Instance->ClientFlow().RequestLogin(email, password);
  Console::Log(isTaken
                   ? "Success: The client should now log in."
                   : "Failed: The client is not in a state where it can currently log in. Is it already logged in?");
}
void Logout() {
  if (Main::Local()) return Console::Log("Failed: A local client cannot log out.");
  const bool isTaken = Main::Instance->ClientFlow().RequestLogout();
  Console::Log(isTaken
                   ? "Success: The client should now log out."
                   : "Failed: The client is not in a state where it can currently log out. Is it already logged out?");
}

template <ScreenType Screen> void GoToScreen() {
  MenuFlow& menus = Main::Instance->UIManager().MenuFlow();
  if (!menus.CanGoToScreen(Screen)) return Console::Log("You need to be in MainMenu to execute this command.");
  menus.GoToScreen(Screen);
}

void AudioOutput(int output) {
  if (output < 0 || output > 4) return Console::LogInfo("Value should be between 0 and 4");
  Main::Instance->DataManager().m_gameOptionsConfig.m_Audio.m_AudioOutput = output;
}
void ResetGameOptionsAll() { Main::Instance->DataManager().m_gameOptionsConfig.Reset(); }

// The match

void Ghost() {
  const Ref<GameManager> match = Main::Instance->GameManager();
  if (!match) return Console::Log("Ghost cannot be set, wait for the game to begin. ");
  match->m_GhostActivated = !match->m_GhostActivated;
  Console::Log(match->m_GhostActivated ? "GhostActivated. Press both thumbstick." : "Ghost DeActivated. ");
}
void SpawnDummy(uint8_t team, int aiType, std::string name) {
  if (const Ref<GameManager> match = Main::Instance->GameManager()) {
    match->SpawnNpcFromClient(team, uint8_t(aiType + 1), std::move(name));
  }
}
void DummyRed(int aiType, std::string name) { SpawnDummy(0, aiType, std::move(name)); }
void DummyBlue(int aiType, std::string name) { SpawnDummy(1, aiType, std::move(name)); }
void SetScore(int redScore, int blueScore) {
  if (const auto match = Main::Instance->GameManager()) match->SetScore(uint8_t(redScore), uint8_t(blueScore));
}
void ForcePlayerModel(int model) {
  if (model < 0 || model > 5) return Console::LogError("You must provide a playerModel number between 0 and 5");
  Main::Instance->m_debugForcePlayerModel = model;
  Console::Log(Format("DebugForcePlayerModel activated for {0}", model));
}

void GiveHonorReward(int index, HonorRewardType type) {
  PostMatchManager* postMatch = Main::Instance->PostMatchManager();
  if (!postMatch) return Console::LogError("You must be in EndMatch state to send reward.");
  const auto& players = Main::Instance->DataManager().m_lastServerArenaStartConfig.m_playerSpawnInfos;
  if (size_t(index) >= players.size()) return;
  const SpawnInfoMessageData& player = *players[size_t(index)];
  if (!player.m_isReplacementBot) return void(postMatch->GiveHonorReward(player, type));
  Console::LogError(Format("Cannot send honnor reward o a replacement BOT! (index {0})", index));
}
void VoteContinueAsGroup(bool vote) {
  PostMatchManager* postMatch = Main::Instance->PostMatchManager();
  if (!postMatch) return Console::LogError("You must be in EndMatch state to vote to continue as group!");
  (void)postMatch->VoteContinueAsGroup(vote);
}

// Program

void RequestShutdown() { Boot::Instance->RequestShutdown(); }

}  // namespace

void AddMainCommands() {
  Console::Add("Info", Info);
  Console::Add("GetQualitySettings", GetQualitySettings);
  Console::Add("SetQualitySettings", SetQualitySettings);
  Console::Add("DebugCCC", DebugCCC);
  Console::Add("DebugGameStateMachine", DebugGameStateMachine);
  Console::Add("ToggleLogCat", ToggleLogCat);
  Console::Add("SetLogCatLevel", SetLogCatLevel);
  Console::Add("Ghost", Ghost);
  Console::Add("GoToCustomMatchScreen", GoToScreen<ScreenType::CustomMatch>);
  Console::Add("GoToShopScreen", GoToScreen<ScreenType::Shop>);
  Console::Add("SetScore", SetScore);
  Console::Add("DummyRed", DummyRed);
  Console::Add("DummyBlue", DummyBlue);
  Console::Add("GiveHonorReward", GiveHonorReward);
  Console::Add("VoteContinueAsGroup", VoteContinueAsGroup);
  Console::Add("AudioOutput", AudioOutput);
  Console::Add("Login", Login, 1);  // the console doesn't display the password
  Console::Add("Logout", Logout);
  Console::Add("ForcePlayerModel", ForcePlayerModel);
  Console::Add("ResetGameOptionsAll", ResetGameOptionsAll);
  Console::Add("Boot_RequestShutdown", RequestShutdown);
  Console::Add("DebugCrash", Utils::DebugCrash);
}

}  // namespace Zanter

#include "base/debug/DebugPanel.h"
#include "base/debug/ZanterConsole.h"
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/services/QorservicesModule.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/reports/QuenridgeEngineClient.h"
#include "client/game/startup/reports/QuenridgeEngineConfiguration.h"
#include "client/root/devtools/profiling/ProfilingCaptureHelper.h"
#include "client/ui/diagnostics/LogConsoleUI.h"
#include "engine/app/Dump.h"
#include "engine/log/Profiler.h"
#include "engine/text/Strings.h"
#include "shared/pawn/core/PawnScrutelData.h"
#include "tests/common/LogCapture.h"
#include "tests/scenarios/devtools/Desk.h"
#include "tests/scenarios/duel/Duel.h"

#include <fstream>
#include <nlohmann/json.hpp>

using namespace Zanter;
using testing::AllOf, testing::Contains, testing::HasSubstr, testing::IsSupersetOf, testing::Not;
using ZanterDevConsole::ZanterConsole;

namespace {

TEST(ToolsInAMatchTest, TypingDoesNotControlTheSkater) {
  NOT_IN_RETAIL();
  Duel duel({});
  duel.TameFoe();
  duel.Wait(0.5);
  const auto play = [&](std::initializer_list<std::string_view> lines) {
    Play(duel.m_client, lines, [&] { duel.Wait(0.01); });
  };
  const Vec3 start = duel.Player().Pawn().GetNode().Position();
  const auto distance = [&] { return Distance(start, duel.Player().Pawn().GetNode().Position()); };
  duel.TakeAbilities();

  duel.m_client.GetDevice().SetCursor(Cursor::Locked);
  play({"Backquote tap", "W down", "text w", "Enter tap", "E tap", "Space tap", "LeftShift tap", "Digit1 tap", "W up"});
  EXPECT_EQ(duel.m_client.GetDevice().GetCursor(), Cursor::Free);
  play({"Escape down", "Escape up"});
  duel.Wait(0.3);
  EXPECT_LT(distance(), 0.01);
  EXPECT_THAT(duel.TakeAbilities(), testing::IsEmpty());
  EXPECT_EQ(duel.m_client.GetDevice().GetCursor(), Cursor::Locked);

  duel.Hold(Controls::Button("W"), 0.7);
  EXPECT_GT(distance(), 0.5);
}

TEST(ToolsInAMatchTest, TabAloneOpensTheScoreboard) {
  NOT_IN_RETAIL();
  Duel duel({});
  const bool wasShown = DebugPanel::Enabled();
  duel.Tap(Controls::Button("Tab"), 0.2);
  EXPECT_EQ(DebugPanel::Enabled(), wasShown);
  duel.Tap({{"LeftControl down", "Tab down"}, {"LeftControl up", "Tab up"}}, 0.2);
  EXPECT_NE(DebugPanel::Enabled(), wasShown);

  // The match ends while the player looks at the scoreboard.
  duel.Begin(Controls::Button("Tab"));
  duel.Wait(0.2);
  Main::Instance->ClientFlow().LeaveMatch(ClientFlow::MatchEndReason::MenuPopupQuit);
  ASSERT_TRUE(duel.RunUntil([] { return !Main::Instance->GameManager(); }));
  duel.End(Controls::Button("Tab"));
  duel.Run(0.2);
  EXPECT_NE(DebugPanel::Enabled(), wasShown);
}

TEST(ToolsInAMatchTest, ThePanelAndACaptureDescribeTheRunningGame) {
  Duel duel({});
  ZanterConsole::Execute("ToggleDebugPanel");
  ZanterConsole::Execute("Profile_Seconds 1");
  const LogCapture log;
  EXPECT_FALSE(ProfilingCaptureHelper::Instance->StartTimedProfilingCapture(1));
  EXPECT_THAT(log.Lines(), HasSubstr("already in progress"));
  duel.Tap(Controls::Button("E"), 1.2);
  for (const auto& [category, name, value] : {std::tuple("NetworkManager", "_Connected", ":Yes"),
                                              {"NetworkManager", "# Pawns", ":2"},
                                              {"PlayerLocal", "Ping", ":0."},
                                              {"ZanterInputManager", "Afk Controller Type", ":Keyboard"},
                                              {"ClientFlow", "Current State", "Match"}}) {
    const DebugPanel::Field* field = DebugPanel::GetField(category, name);
    EXPECT_THAT(field ? field->GetValue() : "", HasSubstr(value)) << name;
  }

  ASSERT_FALSE(Profiler::IsEnabled());
  std::map<std::string, int> counts;
  const auto trace = nlohmann::json::parse(std::ifstream(Profiler::LogFile()));
  for (const auto& event : trace["traceEvents"]) counts[event["name"]] += event["ph"] == "X" && event["dur"] >= 0;
  EXPECT_NEAR(counts["Frame"], 60, 2);
  for (const char* name :
       {"Frame.Input", "Frame.EachFrame", "Frame.Drawing", "AbilitySystemHandler.StartRequest",
        "GameStateHolder.TryAndApplyState", "GameManagerClient.PredictNewWorldState", "PawnProto.LoadRemoteProtoState",
        "ControlZoneClient.ApplyState", "ControlZone", "ScreenHud"}) {
    EXPECT_GT(counts[name], 0) << name;
  }
  const std::string name = std::filesystem::path(Profiler::LogFile()).stem();
  EXPECT_THAT(name, testing::MatchesRegex("ProfileCapture_2024_01_0[12](_[0-9]{2}){3}"));
  EXPECT_THAT(duel.m_client.GetFiles().Read(name + ".info.txt").m_bytes,
              AllOf(HasSubstr("\nRAM: 4096 MB\n"), HasSubstr("\nCommand Line: -local ")));
}

TEST(ToolsInAMatchTest, TheServersArenaNameStaysInsideASnapshotsFileName) {
  Client client;
  const std::filesystem::path folder = ProfilingCaptureHelper::Instance->GetCaptureLocation();
  EXPECT_EQ(ZanterMemorySnapshot::GetUniqueFileName(folder, "mem", 7), folder / "mem_Undefined_7.snap");
  Main::Instance->DataManager().m_lastServerArenaStartConfig.m_arenaSceneName = "/../A-1";
  for (const char* taken : {"mem_____A-1_7.snap", "mem_____A-1_7_1.snap"}) client.GetFiles().WriteAtomically(taken, "");
  EXPECT_EQ(ZanterMemorySnapshot::GetUniqueFileName(folder, "mem", 7), folder / "mem_____A-1_7_2.snap");
}

/// Replaces the native recorder library, and collects the names of states and properties.
struct Recorder {
  static inline std::set<std::string> s_names;

  static void* Find(const char* wanted) {
    const auto address = [](auto function) { return reinterpret_cast<void*>(+function); };
    const std::string_view name = wanted;
    if (name.starts_with("ScrutelC_AddGlobal")) {
      return address([](const char* track, const char* state, uint64_t) {
        return uint64_t(s_names.insert(Format("{0}/{1}", track, state)).first->size());
      });
    }
    if (name.starts_with("ScrutelC_PropertyVector_Add")) {
      return address([](uint64_t, const char* property) { s_names.insert(property); });
    }
    return address([] { return uint64_t(1); });
  }
};

TEST(ToolsInAMatchTest, ARunningRecorderReceivesPawnsAndConnection) {
  Scrutel::API::s_find = Recorder::Find;
  Scrutel::ScrutelManager recorder;
  recorder.Initialize(Scrutel::ScrutelManager::ConnectionMode::Tcpip);
  LocalMatch match;
  ASSERT_TRUE(match.Join());
  match.Run(0.1);
  PawnProto& localPawn = *match.LocalPawn();
  localPawn.m_ControlInput.m_ButtonStateArray = 1 | 1 << 11;
  localPawn.Recording().RecordInputs();
  const std::string track = Format("Player_{0}({1})::", localPawn.NetworkID(), localPawn.GetName());
  EXPECT_THAT(Recorder::s_names,
              IsSupersetOf<std::string>({track + "Pawn/Pawn", track + "Inputs/Inputs", "NetworkManager/ConnectionStats",
                                         "Ping(ms)", "Position_Z", "Precise Animation EndPoint Y", "Camera Up Z",
                                         "zz Button Attack", "zz Button Sprint"}));
  EXPECT_THAT(Recorder::s_names, Not(Contains("zz Button Block")));
}

TEST(SecretsTest, NoPasswordOrTicketIsInAnythingThatTheToolsWrite) {
  Quenridge::QuenridgeEngineConfiguration config;
  config.m_transmissionMode = Quenridge::QuenridgeTransmissionMode::SaveToFile;
  Quenridge::QuenridgeVersionInfo version;
  version.m_perforceChangelist = 7;
  LocalMatch match({.m_arguments = {"-local", "-clientautostartmatch", "-skiponboarding", "-proxypassword", "hunter1",
                                    "-username", "ann@home.net", "-userpassword", "hunter2"}});
  Client& client = match.m_client;
  const Ref<Node> reporter = client.GetWorld().Create("Reporter");
  reporter->KeepAcrossScenes();
  reporter->Add<Quenridge::QuenridgeEngineClient>(config, version);
  for (int i = 0; i <= int(Logs::Cat::CAMERA); ++i) Logs::SetLogLevel(Logs::Cat(i), Logs::Level::VERBOSE);
  ASSERT_TRUE(match.RunUntil([] { return Main::Instance->ClientFlow().IsInMatch(); }));
  const std::string ticket = OnlineManager::Current()->QorservicesModule()->SessionTicket();
  ASSERT_GT(ticket.size(), 8u);

  std::string all;
  ZanterConsole::Written.Add(Bind(&all, [&](const ZanterConsole::Entry& entry) { all += entry.m_text; }));
  for (const char* line : {"Login ann@home.net hunter3", "\"Login ann@home.net hunter4\"", "Info", "Profile_Start",
                           "ToggleDebugPanel", "ToggleConsole", "DebugCrash", "DebugState", "Profile_Stop"}) {
    ZanterConsole::Execute(line);
    match.Run(0.05);
  }
  ZanterConsole::Written.RemoveAllOf(&all);
  Main::Instance->LogConsole()->ButtonDumpInTextFile();
  reporter->Find<Quenridge::QuenridgeEngineClient>()->SendFlag({}, "a flag", "", 1);
  DestroyNow(reporter);  // waits until the reporter has written its files
  match.Run(20);         // lets the client send its events
  Logs::Flush();

  all += Dump(client.GetWorld()) + Join(ZanterConsole::History(), "\n");
  for (const auto& file :
       std::filesystem::recursive_directory_iterator(ProfilingCaptureHelper::Instance->GetCaptureLocation())) {
    std::ifstream in(file.path());
    if (file.is_regular_file()) all += file.path().string() + (std::ostringstream() << in.rdbuf()).str();
  }
  for (const char* source : {"reason=\"a flag\"", "Command Line: ", "LogConsole.txt", "\"game.start\"", "InstandId"}) {
    EXPECT_NE(all.find(source), all.npos) << source;
  }
  for (const std::string& secret : {std::string("hunter"), ticket}) {
    const size_t at = all.find(secret);
    EXPECT_EQ(at, all.npos) << all.substr(at - 200, 300);
  }
}

}  // namespace

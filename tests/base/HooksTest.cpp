#include "base/debug/DebugPanel.h"
#include "base/debug/Scrutel.h"
#include "engine/text/Format.h"

#include <gmock/gmock.h>

namespace {

TEST(DebugPanelValues, CountUpdatesWhileLoggingIsOn) {
  using Zanter::DebugPanel;
  DebugPanel::Clear();
  DebugPanel::s_frame = 1234;
  DebugPanel::LogInt("Ping", "Network", 1);
  EXPECT_EQ(DebugPanel::GetField("Network", "Ping"), nullptr);

  DebugPanel::ToggleLogging();
  DebugPanel::LogInt("Ping", "Network", 30);
  DebugPanel::Log("Ping", "Other", "{0}");
  DebugPanel::LogInt("Ping", "Network", -31);
  EXPECT_EQ(DebugPanel::GetField("Network", "Ping")->GetValue(), "[2][1234]:-31");
  EXPECT_EQ(DebugPanel::GetField("Other", "Ping")->GetValue(), "[1][1234]:{0}");
  DebugPanel::ToggleLogging();
  DebugPanel::Clear();
}

/// Replaces the native library, and records the calls that it receives.
struct FakeRecorder {
  static inline std::vector<std::string> s_calls;

  static void* Find(const char* wanted) {
    using namespace Scrutel;
    const auto address = [](auto function) { return reinterpret_cast<void*>(+function); };
    const std::map<std::string_view, void*> functions = {
        {"ScrutelC_InitializeTcpip", address([](int32_t port) { return Note(Engine::Format("connect {0}", port)); })},
        {"ScrutelC_Shutdown", address([] { return Note("shut down"); })},
        {"ScrutelC_PropertyVector_Create", address([] { return PropertyVectorHandle{7}; })},
        {"ScrutelC_PropertyVector_Destroy", address([](PropertyVectorHandle) { Note("free vector"); })},
        {"ScrutelC_PropertyVector_Add_String", address([](PropertyVectorHandle, const char* name, const char* text) {
           Note(Engine::Format("{0}={1}", name, text));
         })},
        {"ScrutelC_AddGlobalPersistentState", address([](const char*, const char* name, PropertyVectorHandle vector) {
           return PersistentStateHandle{uint64_t(Note(Engine::Format("state {0} {1}", name, vector.handle)))};
         })},
        {"ScrutelC_DestroyPersistentState", address([](PersistentStateHandle) { Note("end state"); })},
    };
    return functions.at(wanted);
  }
  static int32_t Note(std::string call) {
    s_calls.push_back(std::move(call));
    return 1;
  }
};

TEST(StateRecorder, CallsItsLibraryOnlyWhileInitialized) {
  using namespace Scrutel;
  API::s_find = FakeRecorder::Find;
  ScrutelManager manager, second;
  ObjectInstanceTrack(1, "too early").AddEvent("Pawn", "Jump", nullptr);

  manager.Initialize(ScrutelManager::ConnectionMode::Tcpip);
  second.Initialize(ScrutelManager::ConnectionMode::Tcpip);
  PersistentState outliving("Pawn", "Long", nullptr);
  {
    const PropertyVector properties = ScrutelManager::GetTempPropertyVector();
    properties.AddProperty("Attack", "Pressed");
    const PersistentState state("Pawn", "Short", &properties);
  }
  manager.Shutdown();
  outliving.Destroy();

  EXPECT_THAT(std::exchange(FakeRecorder::s_calls, {}),
              testing::ElementsAre("connect 6060", "state Long 0", "Attack=Pressed", "state Short 7", "end state",
                                   "free vector", "shut down"));
}

}  // namespace

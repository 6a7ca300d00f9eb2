#include "client/game/startup/config/LocalPersistentDataManager.h"
#include "engine/content/Files.h"
#include "tests/common/LogCapture.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

using namespace Zanter;

namespace {

using Data = LocalPersistentDataManager::LocalPersistentData;

class LocalStateTest : public testing::Test {
protected:
  void TearDown() override { std::filesystem::remove_all(m_folder); }
  std::string m_folder = testing::TempDir() + "local-state-" + std::to_string(getpid());
  Files m_files{m_folder};
};

TEST_F(LocalStateTest, AChangeIsWrittenOnceAndReadBack) {
  LocalPersistentDataManager state(m_files);
  state.ReadFromDisk();
  state.SetClickCount(0);
  state.Update();
  EXPECT_FALSE(state.WasLoadedFromFile() || m_files.Has("localstate.yaml"));
  state.SetClickCount(-5);
  state.SetFTUEComplete(true);
  state.Update();
  EXPECT_EQ(m_files.Read("localstate.yaml").m_bytes, "TamskLocalPersistent: 1\nFTUEComplete: True\nclickcount: -5\n");
  m_files.Remove("localstate.yaml");
  state.Update();
  EXPECT_FALSE(m_files.Has("localstate.yaml"));

  state.WriteToDisk();
  LocalPersistentDataManager next(m_files);
  next.ReadFromDisk();
  EXPECT_TRUE(next.WasLoadedFromFile() && next.FTUEComplete());
  EXPECT_EQ(next.ClickCount(), -5);
}

TEST_F(LocalStateTest, InvalidLinesAreReportedAndChangeNothing) {
  const Data before{.m_FTUEComplete = true, .m_clickcount = 3};
  const struct {
    std::string m_text;
    bool m_isRead;
    Data m_data;
    std::string m_log;
  } table[] = {
      {"TamskLocalPersistent: 7\r\nclickcount: %2B4\r\n\r\nFTUEComplete: false\r\nftuecomplete: x\r\n",
       true,
       {false, 3},
       "failed to parse key clickcount - value +4 - it is no integer"},
      {"TamskLocalPersistent\nclickcount:4\n: 5\nclickcount: %35",
       true,
       {true, 5},
       "malformed yaml: clickcount:4\nSYSTEM - malformed yaml: : 5"},
      {"TamskLocalPersistent: 1\nclickcount: 4: 5\n", true, before,
       "failed to parse key clickcount - value 4: 5 - it is no integer"},
      {"TamskLocalPersistent: 1\nclickcount: 4\nclickcount: 4\n", false, before,
       "failed to load local persistent data"},
      {"", false, before, "failed to load local persistent data"},
      {"another file\nclickcount: 4\n", false, before, ""},
  };
  for (const auto& [text, isRead, expected, log] : table) {
    const LogCapture captured;
    Data data = before;
    EXPECT_EQ(LocalPersistentDataManager::ReadText(text, data), isRead) << text;
    EXPECT_EQ(data, expected) << text;
    EXPECT_EQ(captured.Lines(), log.empty() ? "" : "SYSTEM - " + log + "\n");
  }
}

TEST_F(LocalStateTest, AFileThatCannotBeReadIsKept) {
  m_files.WriteAtomically("localstate.yaml", "another file");
  LocalPersistentDataManager state(m_files);
  state.ReadFromDisk();
  state.SetClickCount(1);
  state.Update();
  EXPECT_EQ(m_files.Read("localstate.yaml.bad").m_bytes, "another file");
}

}  // namespace

#include "engine/content/Files.h"
#include "engine/content/FolderLock.h"
#include "engine/content/Preferences.h"
#include "tests/common/ErrorStreamCapture.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <random>
#include <thread>

using namespace Engine;

namespace {

struct FilesTest : testing::Test {
  ~FilesTest() override { std::filesystem::remove_all(m_folder); }
  void Write(const std::string& name, std::string_view text) {
    std::filesystem::create_directories((m_folder / name).parent_path());
    std::ofstream(m_folder / name) << text;
  }

  const std::filesystem::path m_folder =
      std::filesystem::temp_directory_path() /
      ("files-" + std::to_string(getpid()) + "-" + testing::UnitTest::GetInstance()->current_test_info()->name());
  const Files m_files{m_folder};
};

/// Returns the content of a save that differs from all other versions. A truncated save can be recognized too.
std::string Version(size_t number) {
  return std::to_string(number) + std::string(50'000 + number * 977 % 50'000, '.') + "end";
}
bool IsWhole(const std::string& save) { return save == Version(size_t(std::atoi(save.c_str()))); }

TEST_F(FilesTest, KilledWriterLeavesACompleteFile) {
  ASSERT_TRUE(m_files.WriteAtomically("local/save", Version(0)));
  std::mt19937 random(1);
  for (int kill = 0; kill < 200; ++kill) {
    const pid_t writer = fork();
    if (writer == 0) {
      for (size_t number = 1;; ++number) m_files.WriteAtomically("local/save", Version(number));
    }
    usleep(random() % 8000);
    ::kill(writer, SIGKILL);
    waitpid(writer, nullptr, 0);
    ASSERT_TRUE(IsWhole(m_files.Read("local/save").m_bytes)) << "after " << kill << " kills";
  }
}

TEST_F(FilesTest, ThreadsThatWriteOneFileDoNotMixTheirContents) {
  const auto save = [&](size_t first) {
    for (size_t i = 0; i < 50; ++i) EXPECT_TRUE(m_files.WriteAtomically("save", Version(first + i)));
  };
  std::jthread first(save, 1), second(save, 100);
  for (int i = 0; i < 200; ++i) {
    const Files::Contents contents = m_files.Read("save");
    EXPECT_TRUE(contents.m_isMissing || IsWhole(contents.m_bytes));
  }
}

TEST_F(FilesTest, FailedWriteKeepsTheOldFile) {
  ASSERT_TRUE(m_files.WriteAtomically("save", "old"));
  rlimit before;
  getrlimit(RLIMIT_FSIZE, &before);
  const auto handler = std::signal(SIGXFSZ, SIG_IGN);
  const rlimit small{1000, before.rlim_max};
  setrlimit(RLIMIT_FSIZE, &small);
  const Files::Result result = m_files.WriteAtomically("save", Version(1));
  setrlimit(RLIMIT_FSIZE, &before);
  std::signal(SIGXFSZ, handler);
  EXPECT_EQ(result.m_error, "File too large");
  EXPECT_EQ(m_files.Read("save").m_bytes, "old");
  EXPECT_EQ(m_files.List(""), std::vector<std::string>{"save"});
}

TEST_F(FilesTest, ReadDoesNotBlockOnPipesOrDevices) {
  const auto path = [&](const char* name) { return (m_folder / name).string(); };
  Write("huge", "");
  std::filesystem::resize_file(path("huge"), uintmax_t(1) << 40);
  std::filesystem::create_directory(path("folder"));
  std::filesystem::create_symlink("/dev/zero", path("device"));
  ASSERT_EQ(::mkfifo(path("pipe").c_str(), 0600), 0);
  for (const char* name : {"huge", "folder", "device", "pipe"}) {
    const Files::Contents contents = m_files.Read(name);
    EXPECT_TRUE(contents.m_isUnsupported && !contents && contents.m_bytes.empty()) << name;
    EXPECT_TRUE(m_files.PrepareOverwrite(name, contents) && m_files.WriteAtomically(name, "new")) << name;
    EXPECT_EQ(m_files.Read(name).m_bytes, "new");
  }
  Files::Contents unopened{{"Permission denied"}};
  EXPECT_FALSE(m_files.PrepareOverwrite("huge", unopened));
  EXPECT_EQ(m_files.Read("huge").m_bytes, "new") << "it may be sound";
}

TEST_F(FilesTest, FolderLockExcludesOthers) {
  using Seconds = FolderLock::Seconds;
  std::optional<FolderLock> lock(std::in_place, m_folder / "new", Seconds(0));
  EXPECT_FALSE(lock->IsTaken());
  EXPECT_TRUE(FolderLock(m_folder / "new", Seconds(0.02)).IsTaken());
  const std::jthread ending([&] { lock.reset(); });
  EXPECT_FALSE(FolderLock(m_folder / "new", Seconds(60)).IsTaken());
}

TEST_F(FilesTest, NamesStayWithinTheFolder) {
  Write("inside/save", "kept");
  const Files inside(m_folder / "inside"), readOnly(m_folder, Files::Access::ReadOnly);
  const std::string absolute = (m_folder / "inside/save").string();
  for (const std::string_view name :
       {std::string_view(absolute), std::string_view("../inside/save"), std::string_view("a/../../x"),
        std::string_view("save\0.txt", 9), std::string_view("")}) {
    EXPECT_FALSE(inside.Read(name) || inside.Has(name) || inside.WriteAtomically(name, "x") || inside.SetAside(name) ||
                 inside.Remove(name) || !inside.PathOf(name).empty())
        << name;
  }
  EXPECT_FALSE(readOnly.WriteAtomically("inside/save", "x") || readOnly.SetAside("inside/save") ||
               readOnly.Remove("inside/save"));
  EXPECT_EQ(readOnly.Read("inside/save").m_bytes, "kept");
  EXPECT_TRUE(readOnly.Read("inside/other").m_isMissing);
  EXPECT_FALSE(readOnly.Read("inside").m_isMissing);  // a folder can't be read as a file, but it isn't missing
}

TEST_F(FilesTest, PreferencesKeepTheirTypes) {
  {
    Preferences preferences(m_files);
    preferences.Set("Language", 7);
    preferences.Set("Volume", 0.1f);
    preferences.Set("Scale", 2.f);
    preferences.Set("Name", "Änn \"the\" \n");
    preferences.Set("Gone", 1);
    preferences.Remove("Gone");
  }
  const Preferences preferences(m_files);
  EXPECT_EQ(preferences.Get("Language", 0), 7);
  EXPECT_EQ(preferences.Get("Volume", 1.f), 0.1f);
  EXPECT_EQ(preferences.Get("Scale", 1.f), 2.f);
  EXPECT_EQ(preferences.Get("Name", ""), "Änn \"the\" \n");
  EXPECT_EQ(preferences.Get("Name", 3), 3);  // the stored value has another type
  EXPECT_EQ(preferences.Get("Gone", "default"), "default");
  EXPECT_FALSE(preferences.Has("Gone"));
}

TEST_F(FilesTest, PreferencesOutOfRangeAreIgnored) {
  Write("preferences.json", R"({"Scale": 1e300, "Volume": 0.5})");
  const Preferences preferences(m_files);
  EXPECT_EQ(preferences.Get("Scale", 1.f), 1.f);
  EXPECT_EQ(preferences.Get("Volume", 1.f), 0.5f);
}

TEST_F(FilesTest, UnreadablePreferencesAreSetAside) {
  for (const char* damaged : {"{\"Language\":", "[1, 2]"}) {
    Write("preferences.json", damaged);
    ErrorStreamCapture errors;
    Preferences preferences(m_files);
    EXPECT_THAT(errors.Take(), testing::HasSubstr("is set aside"));
    preferences.Set("Language", 7);
    EXPECT_TRUE(preferences.Save());
  }
  EXPECT_EQ(m_files.Read("preferences.json.bad").m_bytes, "{\"Language\":");
  EXPECT_EQ(m_files.Read("preferences.json.bad2").m_bytes, "[1, 2]");
}

}  // namespace

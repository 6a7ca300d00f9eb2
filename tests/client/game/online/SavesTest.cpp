#include "client/game/online/profile/PlayerModule.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "client/game/online/services/QorservicesModule.h"
#include "client/game/online/store/StoreRecords.h"
#include "tests/client/game/online/StandInTest.h"
#include "tests/common/LogCapture.h"
#include "tests/common/NoThreads.h"

#include <gmock/gmock.h>
#include <sys/mman.h>
#include <sys/resource.h>
#include <sys/wait.h>

#include <csignal>
#include <random>

using namespace Zanter;
using testing::HasSubstr;

namespace {

/// During its lifetime, this process can't write more than a few bytes to any file.
class FullDisk {
public:
  FullDisk() {
    ::getrlimit(RLIMIT_FSIZE, &m_before);
    const rlimit tiny{10, m_before.rlim_max};
    ::setrlimit(RLIMIT_FSIZE, &tiny);
  }
  ~FullDisk() {
    ::setrlimit(RLIMIT_FSIZE, &m_before);
    std::signal(SIGXFSZ, m_handler);
  }

private:
  rlimit m_before;
  const sighandler_t m_handler = std::signal(SIGXFSZ, SIG_IGN);
};

class SavesTest : public StandInTest {
protected:
  PlayerSlotModule& Slots() { return *m_manager.PlayerSlotModule(); }
  PlayerModule& Player() { return *m_manager.PlayerModule(); }
  std::string Text(std::string_view file) { return m_app.GetFiles().Read(file).m_bytes; }
  void SavePoints(int64_t points) {
    Slots().Progression().m_CurrentTrophyPoints = points;
    Slots().Save(SlotName::Progression);
  }
  /// Returns -1 if the file is invalid.
  int64_t SavedPoints() {
    PlayerSlot slot;
    const bool isSound = ReadJson(Text(PlayerSlotModule::ProgressionFile), slot).empty() && slot.m_Progression;
    return isSound ? slot.m_Progression->m_CurrentTrophyPoints : -1;
  }
};

TEST_F(SavesTest, AFirstStartWritesTheDefaults) {
  ASSERT_TRUE(SignIn());
  m_app.RunFrames(1);
  EXPECT_EQ(Text(PlayerSlotModule::ProgressionFile),
            R"({"Progression":{"OnboardingCurrentState":0,"NewCharacters":[true,true,true,true],)"
            R"("UnlockedSkins":[false,false,false,false],"CurrentTrophyPoints":0,"CurrentTier":1,"CurrentLevel":1,)"
            R"("CurrentLadder":0,"PreviousTrophyPoints":0},"Stats":null,"Preferences":null,"ResumeGame":null})");
  EXPECT_THAT(Text(PlayerSlotModule::PrefsFile),
              HasSubstr(R"("SelectedWeaponClass":"SwordAndShield","SelectedWeaponSkin":"","Name":null,)"));
  EXPECT_NE(Slots().Preferences().m_SelectedLanguage, LanguageID::Invalid);
  EXPECT_THAT(Text(PlayerModule::ProfileFile), HasSubstr(m_manager.QorservicesModule()->ProfileId()));
  EXPECT_THAT(Text(PlayerModule::ProfileFile), HasSubstr(R"("PhysicalAspect":{"BodyType":0})"));
}

TEST_F(SavesTest, ValuesOutOfRangeAreCorrectedAtLoad) {
  m_app.GetFiles().WriteAtomically(PlayerSlotModule::ProgressionFile, R"({"Progression": {"OnboardingCurrentState": 2,
      "NewCharacters": [false, false], "CurrentTrophyPoints": -5, "CurrentTier": 0, "unheard of": 1}})");
  m_app.GetFiles().WriteAtomically(PlayerSlotModule::StatsFile, R"({"Stats": {"KillsPerWeaponClass": {"Archer": 5}}})");
  m_app.GetFiles().WriteAtomically(PlayerSlotModule::PrefsFile, "{}");
  ASSERT_TRUE(SignIn());
  const PlayerSlot::ProgressionData& progression = Slots().Progression();
  EXPECT_EQ(progression.m_OnboardingCurrentState, PlayerOnboardingSteps::TermsAndConditions);
  EXPECT_THAT(progression.m_NewCharacters, testing::ElementsAre(false, false, true, true));
  EXPECT_EQ(progression.m_CurrentTrophyPoints, 0);
  EXPECT_EQ(progression.m_CurrentTier, 1);
  EXPECT_EQ(Slots().Stats().KillDeathRatio(), 5);
  EXPECT_TRUE(Slots().Preferences().m_CanShowSurveyAgain);
}

TEST_F(SavesTest, NamesOfANewerVersionAreIgnored) {
  m_app.GetFiles().WriteAtomically(
      PlayerSlotModule::StatsFile,
      R"({"Stats": {"KillsPerWeaponClass": {"Archer": 5, "Lancer": 1}, "WinningStreak": 7}})");
  m_app.GetFiles().WriteAtomically(PlayerSlotModule::PrefsFile,
                                   R"({"Preferences": {"SelectedWeaponClass": "Lancer", "Name": "Ann"}})");
  ASSERT_TRUE(SignIn());
  EXPECT_EQ(Slots().Stats().Kills(), 5);
  EXPECT_EQ(Slots().Stats().m_WinningStreak, 7);
  EXPECT_EQ(Slots().Preferences().m_Name, "Ann");
  EXPECT_EQ(Slots().Preferences().m_SelectedWeaponClass, WeaponClass::SwordAndShield);
}

TEST_F(SavesTest, TheSaveIsWrittenEvenWithoutAThread) {
  ASSERT_TRUE(SignIn());
  const NoThreads noThreads;
  SavePoints(45);
  SignOut();
  EXPECT_EQ(SavedPoints(), 45);
}

TEST_F(SavesTest, ADamagedFileIsRenamedAndAffectsNoOther) {
  const std::string damages[] = {"",   R"({"Stats":{"Kills)",         std::string("\xFF\0\x93{[", 5), "null",
                                 "[]", R"({"Stats": 7, "Custom": 7})"};
  ASSERT_TRUE(SignIn());
  SavePoints(45);
  for (const std::string& damage : damages) {
    SignOut();
    const std::string files[] = {std::string(PlayerSlotModule::StatsFile), std::string(PlayerModule::ProfileFile)};
    for (const std::string& file : files) m_app.GetFiles().WriteAtomically(file, damage);
    const LogCapture log;
    ASSERT_TRUE(SignIn());
    ASSERT_TRUE(m_manager.PlayerSlotModule() && m_manager.PlayerModule());
    EXPECT_EQ(Slots().Progression().m_CurrentTrophyPoints, 45);
    EXPECT_EQ(Slots().Stats().MatchesPlayed(), 0);
    for (const std::string& file : files) {
      EXPECT_THAT(log.Lines(), HasSubstr(file + " can't be read, and is set aside"));
      EXPECT_EQ(Text(file + ".bad"), damage);
      EXPECT_TRUE(m_app.GetFiles().Remove(file + ".bad"));
    }
  }
}

TEST_F(SavesTest, AFileThatCannotBeOpenedIsNotOverwritten) {
  const std::filesystem::path path = m_app.GetFiles().PathOf(PlayerSlotModule::ProgressionFile);
  std::filesystem::create_directories(path.parent_path());
  std::filesystem::create_symlink(path, path);  // a link to itself can't be opened, even by root
  ASSERT_TRUE(SignIn());
  SavePoints(30);
  SignOut();
  EXPECT_TRUE(std::filesystem::is_symlink(path));
}

TEST_F(SavesTest, ChangesInTheLastFrameOfASessionAreWritten) {
  ASSERT_TRUE(SignIn());
  SavePoints(30);
  SignOut();
  EXPECT_EQ(SavedPoints(), 30);
  ASSERT_TRUE(SignIn());
  SavePoints(60);
  m_manager.StopImmediately();
  EXPECT_EQ(SavedPoints(), 60);
}

TEST_F(SavesTest, OfSeveralBackgroundSavesTheLastOneWins) {
  ASSERT_TRUE(SignIn());
  PlayerSlotCache& cache = *Slots().GetCache(SlotName::Progression);
  cache.SetWaitsForDisk(false);
  const auto save = [&](int64_t points) { SavePoints(points), m_app.RunFrames(1); };
  for (int points = 1; points <= 20; ++points) save(points);
  cache.SaveChanges();
  EXPECT_EQ(SavedPoints(), 20);

  const LogCapture log;
  {
    const FullDisk full;
    save(21);
    cache.SaveChanges();
  }
  EXPECT_THAT(log.Lines(), HasSubstr("Failed to write file"));
  EXPECT_EQ(SavedPoints(), 20);
  cache.SaveChanges();
  EXPECT_EQ(SavedPoints(), 21);
}

TEST_F(SavesTest, AFullDiskLosesNothingEvenAcrossASignIn) {
  ASSERT_TRUE(SignIn());
  SavePoints(30);
  m_app.RunFrames(1);
  {
    const FullDisk full;
    SavePoints(60);
    m_app.RunFrames(1);
    SignOut();
    SignIn();
  }
  EXPECT_EQ(SavedPoints(), 30);
  EXPECT_EQ(Slots().Progression().m_CurrentTrophyPoints, 60);
  m_app.RunFrames(11 * 60);
  EXPECT_EQ(SavedPoints(), 60);
}

/// The child process counts the saves that it has finished. It is killed at an arbitrary moment.
TEST_F(SavesTest, KillingTheProcessLosesNoCompletedSave) {
  ASSERT_TRUE(SignIn());
  m_app.RunFrames(1);
  void* memory = ::mmap(nullptr, sizeof(int64_t), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
  auto& confirmed = *new (memory) std::atomic<int64_t>(0);
  std::minstd_rand random(1);
  for (int kill = 0; kill < 200; ++kill) {
    const int64_t before = confirmed;
    const pid_t child = ::fork();
    ASSERT_GE(child, 0);
    for (; child == 0; ++confirmed) {
      SavePoints(confirmed + 1);
      m_manager.Update();
    }
    while (confirmed == before && ::waitpid(child, nullptr, WNOHANG) == 0) ::usleep(100);
    ::usleep(random() % 2000);
    ::kill(child, SIGKILL);
    ::waitpid(child, nullptr, 0);
    ASSERT_GT(confirmed, before);
    ASSERT_THAT(SavedPoints(), testing::AnyOf(int64_t(confirmed), confirmed + 1));
  }
  SignOut();
  ASSERT_TRUE(SignIn());
  EXPECT_GE(Slots().Progression().m_CurrentTrophyPoints, confirmed);
  ::munmap(memory, sizeof(int64_t));
}

TEST_F(SavesTest, AnAppliedOutfitIsSaved) {
  ASSERT_TRUE(SignIn());
  m_app.RunFrames(1);
  EXPECT_EQ(Player().ApplyCustomisation().ResultCode(), ZanterResult::Code::Custo_No_Changes);
  const InventoryItem gloves{.m_itemId = "gloves",
                             .m_ShopItem = FromQSItem({.Type = "Hands", .Obj = R"({"bundles": ["PS_Red"]})"})};
  PlayerPresets presets = Player().GetPresets();
  presets.Equip(gloves);
  EXPECT_TRUE(Player().SetPresets(presets).IsSuccess());
  EXPECT_TRUE(Player().ApplyCustomisation().IsSuccess());
  m_manager.RunDeauthenticated();
  EXPECT_LT(Settle(), 1);

  ASSERT_TRUE(SignIn());
  EXPECT_TRUE(Player().GetPresets().IsEquiped(gloves));
  EXPECT_EQ(Player().GetPresets().m_Hands.m_BundleId, "PS_Red");
  EXPECT_EQ(Player().GetPresets().m_Head.m_BundleId, PlayerPresets::DefaultHeadBundleId);
  EXPECT_TRUE(Player().UpdatePhysicalAspect({BodyType::SkinnyMale}).IsSuccess());
  SignOut();
  ASSERT_TRUE(SignIn());
  EXPECT_EQ(Player().GetPhysicalAspect().m_BodyType, BodyType::AverageFemale);
}

TEST(OnlineCacheTest, AnExpiredRecordIsFetchedAgainUntilTheRetriesAreUsedUp) {
  std::vector<int> fetchTimes;
  int now = 0;
  std::optional<OnlineCacheManager<ProfileData>> cache;
  const auto fetch = [&] {
    fetchTimes.push_back(now);
    cache->OnDataReceived(now == 0 ? ZanterResult() : ZanterResult::Code::Http_Error, R"({"fan": 3})");
  };
  cache.emplace(OnlineCacheOption{.m_Timeout = 30, .m_RetryCount = 2, .m_RetryDelay = 5, .m_GetData = fetch});
  cache->Init();
  while (++now < 100) cache->Update(1);
  EXPECT_THAT(fetchTimes, testing::ElementsAre(0, 30, 36));
  EXPECT_EQ(cache->Read()->m_Fan, 3);
}

}  // namespace

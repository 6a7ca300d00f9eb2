#include "shared/match/arena/TriggerZone.h"

#include "base/core/ZanterBehaviourManager.h"
#include "client/game/audio/core/SoundController.h"
#include "client/game/audio/core/SoundEmitter.h"
#include "engine/object/Node.h"
#include "engine/sound/Sounds.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"
#include "tests/common/ContentCopy.h"
#include "tests/common/GameContent.h"
#include "tests/common/LogCapture.h"

#include <gmock/gmock.h>

using namespace Zanter;

namespace {

struct TriggerZoneViewTest : testing::Test {
  ContentCopy m_files;
  GameContent m_content{m_files.Folder()};
  SteppedClock m_clock;
  World m_world{m_clock};
  ZanterBehaviourManager m_loop;
  std::shared_ptr<Sounds> m_sounds = std::make_shared<Sounds>(m_world, Sounds::Kind::CallLog);

  void SetUp() override {
    m_world.Provide(m_sounds);
    m_loop.Initialize();
    m_world.Create("Sound")->Add<SoundController>()->Initialize();
    m_sounds->TakeCallLog();
  }
  void TearDown() override { m_loop.Teardown(); }

  Ref<TriggerZone> Make(bool hasEmitter) {
    const std::string path = hasEmitter ? "Heart" : "SilentHeart";
    m_files.Write(
        path + ".json",
        Format(
            R"({{"name": "Heart", "components": [{0} {{"type": "TriggerZoneView", "SoundSet": "Set"}}, {{"type": "TriggerZone"}}]}})",
            hasEmitter ? R"({"type": "SoundEmitter"},)" : ""));
    m_files.Write("Set.json", R"({"type": "TriggerZoneSoundSet",
                             "OnPickUp": {"ID": "take"}, "OnSpawn": {"ID": "come"}, "OnIdle": {"ID": "hum"}})");
    return m_world.Adopt(m_content.Build(path))->Find<TriggerZone>();
  }
  /// Returns the sounds that the zone played since the last call.
  std::string PlayedSounds() {
    std::string played;
    const std::string record = m_sounds->TakeCallLog();
    for (const char* sound : {"take", "come", "hum"}) {
      // The log shows ids instead of names, because no sound bank contains these sounds.
      const std::string line = "Post " + std::to_string(SoundId(sound).Value());
      if (record.find(line) != std::string::npos) played += std::string(sound) + " ";
    }
    return played;
  }
};

TEST_F(TriggerZoneViewTest, ItHasSoundsForAppearingAndDisappearing) {
  const Ref<TriggerZone> zone = Make(true);
  EXPECT_EQ(PlayedSounds(), "hum ");
  const auto& state = zone->NetworkedProperties();
  state.m_StateActivatedEvent.Raise(state);  // the first state from the server changes nothing
  state.m_StateReceivedEvent.Raise(state);
  EXPECT_EQ(PlayedSounds(), "hum ");
  state.m_StateDeactivatedEvent.Raise();
  EXPECT_EQ(PlayedSounds(), "take ");
  EXPECT_FALSE(zone->IsActive());
  state.m_StateActivatedEvent.Raise(state);
  EXPECT_EQ(PlayedSounds(), "come hum ");
  EXPECT_TRUE(zone->IsActive());
}

TEST_F(TriggerZoneViewTest, PlayersWhoJoinLateDoNotSeeOrHearWhatIsTaken) {
  const Ref<TriggerZone> zone = Make(true);
  TriggerZoneMessageData taken;
  ZanterPacketWriter writer(1);
  taken.Serialize(writer);
  ZanterPacketReader reader(1);
  reader.Unpack(writer.Pack());
  zone->NetworkedProperties().CreateStateSerializer()->Serialize(reader, 1);
  EXPECT_FALSE(zone->IsActive());
  EXPECT_EQ(PlayedSounds(), "take hum ") << "without the first sound, the second one would never end";
}

TEST_F(TriggerZoneViewTest, WithoutAnEmitterItIsSilent) {
  const LogCapture log;
  Make(false);
  EXPECT_EQ(PlayedSounds(), "");
  EXPECT_THAT(log.Lines(), testing::HasSubstr("No sound emitter was found for trigger zone Heart"));
}

}  // namespace

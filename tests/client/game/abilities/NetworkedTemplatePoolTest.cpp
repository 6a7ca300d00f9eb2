#include "client/game/abilities/projectiles/NetworkedTemplatePoolManager.h"
#include "client/game/abilities/view/BaseProjectileAudioVisualComponent.h"
#include "client/root/ClientTypes.h"
#include "engine/app/TestApp.h"
#include "engine/type/Types.h"
#include "tests/common/ContentCopy.h"
#include "tests/common/LogCapture.h"

#include <gmock/gmock.h>

using namespace Zanter;
using testing::HasSubstr;

namespace {

constexpr auto Flask = NetworkedTemplatePoolID::Flask;

TEST(NetworkedTemplatePoolTest, VisualsAreBorrowedAndReturned) {
  ContentCopy content;
  content.Write("Templates/Flask.json", R"({"components": [{"type": "BaseProjectileAudioVisualComponent"}]})");
  TestApp app({.m_content = content.Folder()});
  AddClientTypes(g_types);
  RuntimeNetworkedTemplatePoolSettings settings;
  settings.m_RuntimePoolDefinitions[size_t(Flask)] = {
      Flask, {}, app.GetContent().Load<Node>("Templates/Flask"), {2, 1}};
  NetworkedTemplatePoolManager manager;
  manager.InitializePools(app.GetWorld(), settings);

  Ref<BaseProjectileAudioVisualComponent> visual, other;
  const auto handle = manager.RequestNetworkedTemplate(Flask, visual);
  ASSERT_TRUE(visual);
  EXPECT_FALSE(visual->GetNode().IsActive());
  EXPECT_EQ(visual->GetNode().Parent()->Name(), "Projectile Container");
  EXPECT_EQ(manager.GetNetworkedTemplate<BaseProjectileAudioVisualComponent>(handle), visual);
  visual->GetNode().SetActive(true);
  manager.ReturnToPool(handle);
  EXPECT_FALSE(visual->GetNode().IsActive());
  EXPECT_FALSE(manager.TryGetNetworkedTemplate<BaseProjectileAudioVisualComponent>(handle));

  const LogCapture log;
  for (const int id : {-1, 21}) {
    EXPECT_EQ(manager.RequestNetworkedTemplate(NetworkedTemplatePoolID(id), other),
              NetworkedTemplatePoolManager::Handle());
    EXPECT_THAT(log.Lines(), HasSubstr(Format("pool id {0}", id)));
  }
  EXPECT_FALSE(
      manager.GetNetworkedTemplate<Component>(NetworkedTemplatePoolManager::Handle(NetworkedTemplatePoolID::Warp, 0)));
  EXPECT_THAT(log.Lines(), HasSubstr("no Warp Visual pool"));
}

}  // namespace

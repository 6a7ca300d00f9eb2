#include "client/ClientTypes.h"
#include "client/online/progression/ProgressionConfiguration.h"
#include "client/online/ui/QuestWidgets.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddOnlineTypes(Engine::Types& types) {
  types.Module("Online");
  types.Add<Progression::ProgressionConfiguration>();
  types.Add<UnlockCelebrationTemplate>();
  types.Add<UiQuestNotification>();
  types.Add<UiSponsorCard>();
}

}  // namespace Zanter

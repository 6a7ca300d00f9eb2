/*
 * Announces the arena as soon as it starts, unless a preload is under way: then it reports to the
 * preload manager instead, and the event isn't fired from here.
 */
#include "client/match/Arena.h"

#include "client/foundation/events/GameplayEvents.h"
#include "client/startup/boot/ArenaPreloadManager.h"
#include "client/startup/boot/Main.h"
#include "engine/type/Schema.h"

namespace Zanter {

void Arena::Describe(Schema<Arena>& schema) { schema.Fields<&Arena::m_friendlyName>(); }

void Arena::OnStart() {
  if (Main::Instance && Main::Instance->ArenaPreloadManager().IsPreloading()) {
    Main::Instance->ArenaPreloadManager().ArenaPreloadComplete(this);  // announces it when the match wants it
  } else {
    EventsContainer::Gameplay::FireArenaInitialized(this);
  }
}

}  // namespace Zanter

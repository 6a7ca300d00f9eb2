#pragma once
#include "client/ui/flow/manager/BaseUIController.h"
#include "engine/event/Event.h"

#include <string>

namespace Zanter {

/// Requests rankings and announces them to the menus. The services have no rankings, so its events are never raised.
class UIControllerLeaderBoard : public BaseUIController {
public:
  using LeaderBoardReady = Engine::Event<>;
  using LeaderBoardUpdated = Engine::Event<>;
  LeaderBoardReady onLeaderBoardReady;
  LeaderBoardUpdated onLeaderBoardUpdated;

  void RequestLeaderBoard(uint32_t /*page*/) {}
  void OnLeaderBoardReady() {}
  void OnLeaderBoardUpdated() {}
  /// Returns an empty id until the player's profile has been loaded.
  std::string GetCurrentPlayerProfileId() const;
};

}  // namespace Zanter

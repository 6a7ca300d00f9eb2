#pragma once
#include "client/ui/flow/manager/BaseUIController.h"
#include "engine/event/Event.h"

#include <string>

namespace Zanter {

/// Where rankings are asked for and announced. The services keep none, so its events never come.
class UIControllerLeaderBoard : public BaseUIController {
public:
  using LeaderBoardReady = Engine::Event<>;
  using LeaderBoardUpdated = Engine::Event<>;
  LeaderBoardReady onLeaderBoardReady;
  LeaderBoardUpdated onLeaderBoardUpdated;

  void RequestLeaderBoard(uint32_t /*page*/) {}
  void OnLeaderBoardReady() {}
  void OnLeaderBoardUpdated() {}
  /// Empty until the player's profile has been read.
  std::string GetCurrentPlayerProfileId() const;
};

}  // namespace Zanter

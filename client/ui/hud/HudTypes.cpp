#include "client/ui/UiTypes.h"

#include "client/ui/hud/feed/NewBallCountdown.h"
#include "client/ui/hud/feed/ScreenSubtitles.h"
#include "client/ui/hud/feed/StartMatchCountdown.h"
#include "client/ui/hud/feed/UiHudEventLog.h"
#include "client/ui/hud/feed/UiHudQuickChat.h"
#include "client/ui/hud/feed/UiPanelHudIntroCard.h"
#include "client/ui/hud/feed/UiPlayerEntrance.h"
#include "client/ui/hud/map/IndicatorSpacing.h"
#include "client/ui/hud/map/Minimap.h"
#include "client/ui/hud/map/MinimapMarkers.h"
#include "client/ui/hud/map/PlayerRadar.h"
#include "client/ui/hud/map/UIControlZoneStatusWidget.h"
#include "client/ui/hud/map/UIObjectiveWidget.h"
#include "client/ui/hud/map/UIOffScreenIndicator.h"
#include "client/ui/hud/models/GameModeDataManager.h"
#include "client/ui/hud/models/HudDataManager.h"
#include "client/ui/hud/models/HudMocks.h"
#include "client/ui/hud/modes/GameModePanels.h"
#include "client/ui/hud/modes/ScoreDisplays.h"
#include "client/ui/hud/modes/Scoreboard.h"
#include "client/ui/hud/modes/TutorialPanel.h"
#include "client/ui/hud/modes/UiHudGameModeClassic.h"
#include "client/ui/hud/modes/UiHudGameModeDrone.h"
#include "client/ui/hud/modes/UiHudGameModeEmpty.h"
#include "client/ui/hud/modes/UiHudGameModeTimeAttack.h"
#include "client/ui/hud/modes/UiHudPlayerTime.h"
#include "client/ui/hud/modes/UiScoreboard.h"
#include "client/ui/hud/player/SpectatorPanel.h"
#include "client/ui/hud/player/UIPawnStatusWidget.h"
#include "client/ui/hud/player/UiHudAbilityButton.h"
#include "client/ui/hud/root/Hud.h"
#include "client/ui/hud/root/ScreenHud.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddUiHudTypes(Engine::Types& types) {
  types.Module("Hud");
  types.Add<IHudDataManager>();
  types.Add<HudDataManager>();
  types.Add<IGameModeDataManager>();
  types.Add<GameModeDataManager>();
  types.Add<Hud>();
  types.Add<ScreenHud>();
  types.Add<UiPanelHudConnectionIssue>();
  types.Add<UiHudAbilityButton>();
  types.Add<CancelAbilitiesButton>();
  types.Add<UIPawnStatusWidget>();
  types.Add<SpectatorPanel>();
  types.Add<UiHudEventLog>();
  types.Add<ScreenSubtitles>();
  types.Add<UiSubtitle>();
  types.Add<UIOffScreenIndicator>();
  types.Add<UIIndicatorElement>();
  types.Add<IndicatorObstacle>();
  types.Add<UIObjectiveWidget>();
  types.Add<UIControlZoneStatusWidget>();
  types.Add<Minimap>();
  types.Add<MinimapBackground>();
  types.Add<PlayerRadar>();
  types.Add<MinimapControlZone>();
  types.Add<MinimapPawnMarker>();
  types.Add<MinimapLocalPlayer>();
  types.Add<MinimapOtherPlayer>();
  types.Add<UiHudGameModeBase>();
  types.Add<UIGameModeDomination>();
  types.Add<DominationScoreRecapWidget>();
  types.Add<UIGameModeStoryHud>();
  types.Add<GameModeStoryVisualSettings>();
  types.Add<UiHudGameModeClassic>();
  types.Add<UiHudGameModeTimeAttack>();
  types.Add<UiHudPlayerTime>();
  types.Add<UiHudGameModeDrone>();
  types.Add<UiHudGameModeEmpty>();
  types.Add<UiHudGameModeTutorial>();
  types.Add<UIObjectiveLog>();
  types.Add<UiHudQuickChat>();
  types.Add<UiPanelHudIntroCard>();
  types.Add<UiPlayerEntrance>();
  types.Add<StartMatchCountdown>();
  types.Add<NewBallCountdown>();
  types.Add<HudDataManagerMock>();
  types.Add<GameModeDataManagerMock>();
  types.Add<UiScoreboard>();
  types.Add<ScreenScoreboard>();
  types.Add<TeamScoreDisplay>();
  types.Add<PlayerScoreDisplay>();
  types.Add<SingleScoreDisplay>();
  types.Add<ScoreboardTitle>();
}

}  // namespace Zanter

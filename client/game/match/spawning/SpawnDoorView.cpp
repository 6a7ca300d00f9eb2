#include "client/game/match/spawning/SpawnDoorView.h"

#include "base/events/GameplayEvents.h"
#include "client/game/audio/core/SoundEmitter.h"
#include "client/game/customization/dressing/CustomizationUtilities.h"
#include "client/game/match/modes/GameModeUtils.h"
#include "engine/object/Node.h"
#include "engine/render/Drawable.h"
#include "engine/type/Schema.h"
#include "shared/match/spawning/SpawnDoor.h"

namespace Zanter {

void SpawnDoorView::Describe(Schema<SpawnDoorView>& schema) {
  using T = SpawnDoorView;
  schema.Fields<&T::m_Renderers, &T::m_RenderersWithSecondaryColor>().Optional<&T::m_SoundSet>();
}

void SpawnDoorView::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  m_Emitter = GetNode().Find<SoundEmitter>();
  m_door = GetNode().Find<SpawnDoor>();
  m_door->m_switched.Add(Bind<&SpawnDoorView::OnSwitched>(this));
  Listen<&SpawnDoorView::OnWarmupStarted>(EventsContainer::Gameplay::WarmupStarted);
  Listen<&SpawnDoorView::OnMatchStarted>(EventsContainer::Gameplay::MatchStarted);
}

void SpawnDoorView::OnSwitched(bool isActivated) {
  if (isActivated) return OnWarmupStarted();
  if (m_Emitter) m_Emitter->StopAll();
}

void SpawnDoorView::OnWarmupStarted() {
  ShowTeamColors();
  Play(&SpawnDoorSoundSet::m_DoorIdle);
}

void SpawnDoorView::OnMatchStarted() {
  ShowTeamColors();  // for players who have joined after the warm-up
  if (GameModeUtils::GetLocalTeamID() == m_door->TeamId()) Play(&SpawnDoorSoundSet::m_DoorUnlocked);
}

void SpawnDoorView::ShowTeamColors() {
  const auto show = [this](const std::vector<Ref<Drawable>>& renderers, bool secondary) {
    const Colour colour = CustomizationUtilities::RetrieveTeamColor(m_door->TeamId(), secondary);
    for (const Ref<Drawable>& renderer : renderers) {
      if (renderer) renderer->SetValue("colour", colour);
    }
  };
  show(m_Renderers, false);
  show(m_RenderersWithSecondaryColor, true);
}

void SpawnDoorView::Play(SoundEvent SpawnDoorSoundSet::*sound) const {
  if (m_SoundSet && m_Emitter) ((*m_SoundSet).*sound).Play(m_Emitter);
}

}  // namespace Zanter

#include "client/game/startup/boot/LoadingCover.h"

#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void LoadingCover::EachFrame() {
  if (m_Complete || !HasShownMinimum()) return;
  m_Complete = true;
  OnComplete.Raise();
}

void LoadingCover_Basic::Describe(Schema<LoadingCover_Basic>& schema) {
  schema.Fields<&LoadingCover_Basic::m_MinimumShowTime>();
}

void LoadingCover_Basic::EachFrame() {
  m_ElapsedSeconds += GetWorld().GetTime().RealDelta();
  LoadingCover::EachFrame();
}

}  // namespace Zanter

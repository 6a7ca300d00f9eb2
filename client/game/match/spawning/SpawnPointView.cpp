#include "client/game/match/spawning/SpawnPointView.h"

#include "client/game/match/arena/CameraSpline.h"
#include "engine/type/Schema.h"

namespace Zanter {

void SpawnPointView::Describe(Schema<SpawnPointView>& schema) { schema.Fields<&SpawnPointView::m_SpawnCameraSpline>(); }

}  // namespace Zanter

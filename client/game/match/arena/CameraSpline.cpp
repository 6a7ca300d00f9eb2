#include "client/game/match/arena/CameraSpline.h"

#include "engine/object/Node.h"
#include "engine/shots/Spline.h"
#include "engine/type/Schema.h"

namespace Zanter {

void CameraSpline::Describe(Schema<CameraSpline>& schema) { schema.Fields<&CameraSpline::m_TravelSound>(); }

void CameraSpline::OnAwake(ZanterBehaviourRegister& rbr) {
  BaseMapIngredient::OnAwake(rbr);
  m_Spline = GetNode().Find<Engine::Spline>();
}

}  // namespace Zanter

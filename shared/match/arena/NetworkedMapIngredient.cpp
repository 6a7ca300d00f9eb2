#include "shared/match/arena/NetworkedMapIngredient.h"

#include "engine/object/Node.h"
#include "engine/text/Format.h"

namespace Zanter {

TypeSafeID<INetworkedState> BaseNetworkedMapIngredient::MakeNetworkId() const {
  const Vec3 position = GetNode().Position();
  return TypeSafeID<INetworkedState>(
      Format("{0}({1:F1}, {2:F1}, {3:F1}){4}", GetNode().Name(), position.x, position.y, position.z, ClassName(*this)));
}

}  // namespace Zanter

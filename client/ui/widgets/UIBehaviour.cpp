#include "client/ui/widgets/UIBehaviour.h"

#include "engine/canvas/core/Canvases.h"
#include "engine/input/Input.h"
#include "engine/world/World.h"

namespace Zanter {

Input& UIBehaviour::GetInput() const { return *GetWorld().Get<Input>(); }

Selection& UIBehaviour::GetSelection() const { return Canvases::Of(GetWorld()).m_selection; }

}  // namespace Zanter

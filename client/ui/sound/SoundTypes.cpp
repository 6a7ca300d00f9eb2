#include "client/ui/UiTypes.h"

#include "client/ui/sound/MenuSoundHandlers.h"
#include "client/ui/sound/SoundManager.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddUiSoundTypes(Engine::Types& types) { types.Module("Sound").Add<MenuSound, SoundManager>(); }

}  // namespace Zanter

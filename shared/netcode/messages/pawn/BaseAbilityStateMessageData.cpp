#include "shared/netcode/messages/pawn/BaseAbilityStateMessageData.h"

#include "base/logging/Logs.h"

namespace Zanter {

void BaseAbilityStateMessageData::LogDifferentKinds(std::string_view kind) {
  Logs::LogError(Logs::Cat::ABILITIES, "{0} - trying to copy to a different MessageData.", kind);
}

}  // namespace Zanter

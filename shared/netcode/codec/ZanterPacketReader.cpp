#include "shared/netcode/codec/ZanterPacketReader.h"

#include "base/logging/Logs.h"

namespace Zanter {

void ZanterPacketReader::LogUnknown(std::string_view enumeration, int32_t value) {
  Logs::LogError(Logs::Cat::NETWORK, "ZanterPacketReader - {0} is no value of {1}", value, enumeration);
}

}  // namespace Zanter

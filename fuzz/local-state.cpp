// Reads arbitrary bytes as the local state file, which the player may have edited or replaced.
#include "client/game/startup/config/LocalPersistentDataManager.h"

using Zanter::LocalPersistentDataManager;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  LocalPersistentDataManager::LocalPersistentData read, again;
  LocalPersistentDataManager::ReadText({reinterpret_cast<const char*>(data), size}, read);
  if (!LocalPersistentDataManager::ReadText(LocalPersistentDataManager::WriteText(read), again)) __builtin_trap();
  if (read != again) __builtin_trap();
  return 0;
}

// Reads arbitrary frames as each type of message. The seeds are in fuzz/seeds/messages.
#include "fuzz/Messages.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  static MessageTrial trial;
  trial.Run({data, size});
  return 0;
}

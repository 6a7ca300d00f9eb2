// Plays arbitrary files as replays. The seeds are in fuzz/seeds/replay.
#include "shared/match/data/ArenaStartConfig.h"
#include "shared/match/replay/ReplayFile.h"
#include "shared/netcode/codec/CodecContext.h"

using namespace Zanter;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  static const TableSizes tables{.m_PawnDescriptors = 12, .m_PawnSettings = 30};
  ArenaStartConfig match, again;
  if (!ReadReplayFile({data, size}, tables, match)) return 0;
  const Buffer file = WriteReplayFile(match);
  if (!ReadReplayFile(file, tables, again) || WriteReplayFile(again) != file) __builtin_trap();
  return 0;
}

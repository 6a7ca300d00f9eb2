#include "generator/common/Output.h"

#include <cstdio>

int main(int count, char** arguments) {
  if (count != 3) {
    std::fprintf(stderr, "usage: %s FOLDER STEP\n", arguments[0]);
    return 2;
  }
  try {
    Generator::Output out(arguments[1], arguments[2]);
    Generator::Generate(out);
    out.Finish();
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s: %s\n", arguments[2], error.what());
    return 1;
  }
}

#include "engine/app/App.h"

#include <cstdio>

int main(int count, char** arguments) {
  const auto options = Engine::AppOptions::Parse({arguments + 1, arguments + count});
  if (!options.m_error.empty()) {
    std::fprintf(stderr, "%s\n", options.m_error.c_str());
    return 2;
  }
  Engine::App app(options);
  return app.Run("Boot");
}

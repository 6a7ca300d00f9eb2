// Checks the content files, and exits with code 1 if any of them has errors.
//
//     build/dev/check                        checks the game's own content
//     build/dev/check --content FOLDER
#include "apps/common/Usage.h"
#include "client/root/ClientTypes.h"
#include "client/root/devtools/checks/ContentCheck.h"
#include "engine/app/EngineTypes.h"
#include "engine/type/Types.h"

#include <cstdio>

int main(int count, char** arguments) {
  const auto options = Engine::AppOptions::Parse({arguments + 1, arguments + count});
  if (const auto code = PrintUsage(options, "check")) return *code;
  AddEngineTypes(Engine::g_types);
  Zanter::AddClientTypes(Engine::g_types);

  const Zanter::ContentCheck check(options.m_content, options.m_generated);
  for (const std::string& fault : check.Faults()) std::printf("%s\n", fault.c_str());
  std::printf("%s\n", check.Summary().c_str());
  return check.Faults().empty() ? 0 : 1;
}

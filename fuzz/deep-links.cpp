// Opens arbitrary texts as deep links. They may only reach the states in one folder, and no name in the link may get
// lost.
#include "client/root/ClientTypes.h"
#include "client/ui/online/DeepLinker.h"
#include "engine/app/TestApp.h"
#include "engine/type/Types.h"

#include <unistd.h>

#include <fstream>

using namespace Engine;
using namespace Velk::Corvale;

namespace {

struct LinkedState : Orvix::StateConfiguration {
  int32_t GetID() const override { return Name().front(); }
  std::vector<std::string> GetScenesToLoad() const override { return {}; }
  std::string GetRootSceneName() const override { return {}; }
};

/// Creates states with the names A and B, which links can open, and S, which they must not open.
struct Menus {
  Menus() {
    Zanter::AddClientTypes(g_types);
    g_types.Add<LinkedState>();
    for (const char* file : {"Links/A.json", "Links/B.json", "Secret/S.json"}) {
      std::filesystem::create_directories((m_folder / file).parent_path());
      std::ofstream(m_folder / file) << R"({ "type": "LinkedState" })";
    }
    m_app.GetContent().AddFolder(m_folder);
    Loomark::Initalisation::CreateLoomarkController(m_app.GetWorld());
  }

  const std::filesystem::path m_folder = std::filesystem::temp_directory_path() / ("links-" + std::to_string(getpid()));
  TestApp m_app;
};

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  static const Menus* const menus = new Menus;  // exists until the process ends
  (void)menus;
  const std::string_view link(reinterpret_cast<const char*>(data), size);
  Orvix::DeepLinker linker;
  linker.SetStateConfigurationFilePath("Links/");
  linker.SetOfflineLinkPath(link);
  linker.InitaliseLinkData();

  for (const auto& state : linker.statesInJump()) {
    if (state->Name() != "A" && state->Name() != "B") __builtin_trap();
  }
  const size_t names = linker.statesInJump().size() + linker.additionalConfigurationData().size();
  const bool isPlain = linker.hasLink() && !linker.showStateTransitions() && link.find(':') == link.npos;
  if (isPlain && names != size_t(std::ranges::count(link, '/')) + 1) __builtin_trap();
  return 0;
}

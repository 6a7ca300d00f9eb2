/*
 * Asks the loader each frame whether there is an arena, so the stages follow without being told;
 * until Main exists they stay hidden.
 */
#include "client/flow/Menu.h"

#include "client/startup/boot/Loader.h"
#include "client/startup/boot/Main.h"
#include "engine/object/Node.h"

namespace Zanter {

void Menu::EachFrame() {
  const bool isShown = Main::Instance && !Main::Instance->Loader()->Arena();
  for (const auto& stage : GetNode().Children()) stage->SetActive(isShown);
}

}  // namespace Zanter

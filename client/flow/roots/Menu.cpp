/*
 * Keeps the stage active only while the loader has neither an arena nor an end-of-match root,
 * asking anew each frame.
 */
#include "client/flow/roots/Menu.h"

#include "client/startup/boot/Main.h"
#include "client/startup/scenes/Loader.h"
#include "engine/type/Schema.h"

namespace Zanter {

void Menu::Describe(Schema<Menu>& schema) { schema.Fields<&Menu::m_Stage>(); }

void Menu::EachFrame() {
  if (Main::Instance && m_Stage)
    m_Stage->SetActive(!Main::Instance->Loader()->Arena() && !Main::Instance->Loader()->EndMatch());
}

}  // namespace Zanter

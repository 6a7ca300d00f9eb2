#pragma once
#include "client/root/ClientTypes.h"
#include "engine/app/AppOptions.h"
#include "engine/app/EngineTypes.h"
#include "engine/content/Content.h"
#include "engine/type/Types.h"

/// The game's own files, including the generated ones, for tests that don't need the whole client.
class GameContent : public Engine::Content {
public:
  explicit GameContent(const std::string& folder = "content") : Content(WithTypes(folder)) {
    AddFolder(Engine::AppOptions::Parse({}).m_generated);
  }

private:
  /// Adds the types before the first file is read, because files refer to them by name.
  static const std::string& WithTypes(const std::string& folder) {
    Engine::AddEngineTypes(Engine::g_types);
    Zanter::AddClientTypes(Engine::g_types);
    return folder;
  }
};

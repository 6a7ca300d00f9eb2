#pragma once
#include "engine/app/AppOptions.h"
#include "engine/app/EngineTypes.h"
#include "engine/content/Content.h"
#include "engine/type/Types.h"
#include "shared/SharedTypes.h"

/// The game's own files, including the generated ones, as the game server reads them: without the client's classes.
class ServerContent : public Engine::Content {
public:
  explicit ServerContent(const std::string& folder = "content") : Content(WithTypes(folder)) {
    AddFolder(Engine::AppOptions::Parse({}).m_generated);
  }

private:
  /// Adds the types before the first file is read, because files refer to them by name.
  static const std::string& WithTypes(const std::string& folder) {
    Engine::AddEngineTypes(Engine::g_types);
    Zanter::AddSharedTypes(Engine::g_types);
    Engine::g_types.Skip(Zanter::ClientTypeNames());
    return folder;
  }
};

#pragma once
#include "client/root/ClientTypes.h"
#include "engine/app/AppOptions.h"
#include "engine/app/EngineTypes.h"
#include "engine/content/Content.h"
#include "engine/type/Types.h"

/// The game's own files, with those that the build makes. For tests that need no whole client.
class GameContent : public Engine::Content {
public:
  explicit GameContent(const std::string& folder = "content") : Content(WithTypes(folder)) {
    AddFolder(Engine::AppOptions::Parse({}).m_made);
  }

private:
  /// Files name types, so these are known before the first file is read.
  static const std::string& WithTypes(const std::string& folder) {
    Engine::AddEngineTypes(Engine::g_types);
    Zanter::AddClientTypes(Engine::g_types);
    return folder;
  }
};

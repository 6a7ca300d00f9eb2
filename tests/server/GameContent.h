#pragma once
#include "client/ClientTypes.h"
#include "client/netcode/ContentTables.h"
#include "engine/app/AppOptions.h"
#include "engine/app/EngineTypes.h"
#include "engine/content/Content.h"
#include "engine/type/Types.h"

/// The game's own files, for servers without a client.
struct GameContent {
  GameContent() {
    Engine::AddEngineTypes(Engine::g_types);
    Zanter::AddClientTypes(Engine::g_types);
    m_content.emplace("content");
    m_content->AddFolder(Engine::AppOptions::Parse({}).m_made);
    m_tables = Zanter::ContentTables(*m_content);
  }
  std::optional<Engine::Content> m_content;
  Zanter::ContentTables m_tables;
};

#pragma once
#include "engine/content/Content.h"
#include "engine/text/Format.h"

#include <unistd.h>

#include <filesystem>
#include <fstream>

/// Content files that are defined in a test, in addition to the game's own. They are called "File1", "File2" and so on.
class WrittenContent {
public:
  explicit WrittenContent(Engine::Content& content) : m_content(content) {
    std::filesystem::create_directories(m_folder);
    content.AddFolder(m_folder);
  }
  WrittenContent(const WrittenContent&) = delete;
  ~WrittenContent() { std::filesystem::remove_all(m_folder); }

  template <class T> Engine::Ref<T> Write(const std::string& json) {
    const std::string path = Engine::Format("File{0}", ++m_files);
    std::ofstream(m_folder / (path + ".json")) << json;
    return m_content.Load<T>(path);
  }

private:
  Engine::Content& m_content;
  const std::filesystem::path m_folder =
      std::filesystem::temp_directory_path() / ("written-content-" + std::to_string(::getpid()));
  int m_files = 0;
};

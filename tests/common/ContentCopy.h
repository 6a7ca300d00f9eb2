#pragma once
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <string>

/// A copy of the game's content, for tests that change it.
class ContentCopy {
public:
  ContentCopy() { std::filesystem::copy("content", m_folder, std::filesystem::copy_options::recursive); }
  ContentCopy(const ContentCopy&) = delete;
  ~ContentCopy() { std::filesystem::remove_all(m_folder); }

  const std::filesystem::path& Folder() const { return m_folder; }
  void Remove(const std::string& file) { std::filesystem::remove(m_folder / file); }
  void Write(const std::string& file, const std::string& text) {
    std::filesystem::create_directories((m_folder / file).parent_path());
    std::ofstream(m_folder / file) << text;
  }

private:
  const std::filesystem::path m_folder =
      std::filesystem::temp_directory_path() / ("content-copy-" + std::to_string(::getpid()));
};

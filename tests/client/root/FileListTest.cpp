#include "client/root/FileList.h"

#include "engine/content/Files.h"

#include <gtest/gtest.h>
#include <unistd.h>

using namespace Zanter;

namespace {

TEST(FileListTest, NamesTheFirstFileThatACopyLacks) {
  const std::string path = testing::TempDir() + "file-list-" + std::to_string(::getpid());
  const Engine::Files folder(path);
  folder.WriteAtomically("content/[a b].json", "{}");
  EXPECT_EQ(FileList::FindMissing(path), "files.txt");
  for (const char* cut : {"", "2 content/[a b].json\n", "2 content/[a b].json\n0"}) {
    folder.WriteAtomically("files.txt", cut);
    EXPECT_EQ(FileList::FindMissing(path), "files.txt") << cut;
  }
  folder.WriteAtomically("files.txt", "2 content/[a b].json\n0 empty.txt\n0 files.txt\n");
  EXPECT_EQ(FileList::FindMissing(path), "empty.txt");
  folder.WriteAtomically("empty.txt", "");
  EXPECT_EQ(FileList::FindMissing(path), "");
  folder.WriteAtomically("content/[a b].json", "{");
  EXPECT_EQ(FileList::FindMissing(path), "content/[a b].json");
  std::filesystem::remove_all(path);
}

}  // namespace

#include "engine/world/Workers.h"
#include "tests/common/NoThreads.h"

#include <gtest/gtest.h>

using namespace Engine;

namespace {

TEST(WorkersTest, WithoutThreadsTheCallerDoesTheWork) {
  const NoThreads noThreads;
  bool isDone = false;
  Workers(2).Do([&] { isDone = true; });
  EXPECT_TRUE(isDone);
}

}  // namespace

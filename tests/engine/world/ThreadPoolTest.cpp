#include "engine/world/ThreadPool.h"
#include "tests/common/NoThreads.h"

#include <gtest/gtest.h>

using namespace Engine;

namespace {

TEST(ThreadPoolTest, ThreadlessPoolRunsWorkOnTheCaller) {
  const NoThreads noThreads;
  bool isDone = false;
  ThreadPool(2).Enqueue([&] { isDone = true; });
  EXPECT_TRUE(isDone);
}

}  // namespace

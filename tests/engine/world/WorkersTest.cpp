#include "engine/world/Workers.h"

#include <gtest/gtest.h>
#include <pthread.h>

using namespace Engine;

namespace {

TEST(WorkersTest, WithoutThreadsTheCallerDoesTheWork) {
  pthread_attr_t usual, tooLarge;
  pthread_getattr_default_np(&usual);
  pthread_attr_init(&tooLarge);
  pthread_attr_setstacksize(&tooLarge, size_t(1) << 46);  // no machine has room for such a stack
  pthread_setattr_default_np(&tooLarge);
  bool isDone = false;
  Workers(2).Do([&] { isDone = true; });
  pthread_setattr_default_np(&usual);
  EXPECT_TRUE(isDone);
}

}  // namespace

#include "base/pools/ObjectPool.h"
#include "base/pools/PoolSize.h"

#include <gtest/gtest.h>

#include <set>
#include <thread>

using namespace Zanter;

namespace {

TEST(ObjectPoolTest, GrowsByItsStepAndReusesTheFirstReturned) {
  int made = 0;
  ObjectPool<int> pool("Test", 2, [&] { return std::make_unique<int>(made++); });
  auto a = pool.GetFromPool(), b = pool.GetFromPool(), c = pool.GetFromPool();
  EXPECT_EQ(std::tuple(*a, *b, *c, pool.Size()), std::tuple(0, 1, 2, 12));
  pool.ReturnToPool(std::move(b));
  pool.ReturnToPool(std::move(a));
  std::string order;
  for (int i = 0; i < 11; ++i) order += std::to_string(*pool.GetFromPool()) + " ";
  EXPECT_EQ(order, "3 4 5 6 7 8 9 10 11 1 0 ");
  EXPECT_EQ(pool.Size(), 12);
  pool.Dispose();
  EXPECT_EQ(*pool.GetFromPool(), 12);
  EXPECT_EQ(pool.Size(), 22);
  EXPECT_THROW(ObjectPool<int>("Test", 0), std::out_of_range);
}

TEST(ObjectPoolTest, ThreadsShareIt) {
  // If two threads got the same object, the counters would be too low.
  ObjectPool<int> pool("Test", 3);
  const auto work = [&](int rounds) {
    for (int i = 0; i < rounds; ++i) {
      auto object = pool.GetFromPool();
      ++*object;
      pool.ReturnToPool(std::move(object));
    }
  };
  {
    std::jthread first(work, 3000), second(work, 3000);
    work(100000);
  }
  int sum = 0;
  for (int i = pool.Size(); i > 0; --i) sum += *pool.GetFromPool();
  EXPECT_EQ(sum, 106000);
}

TEST(ObjectPoolTest, SizesAddUp) {
  PoolSize size{10, 5};
  size.IncrementByPoolSize({4, 8});
  EXPECT_EQ(std::pair(size.InitialSize(), size.ReallocAmount()), std::pair(14, 8));
}

}  // namespace

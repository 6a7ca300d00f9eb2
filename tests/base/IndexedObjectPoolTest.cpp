#include "base/pools/IndexedObjectPool.h"
#include "base/pools/IndexedPoolHandle.h"
#include "tests/common/LogCapture.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <random>
#include <thread>

using namespace Zanter;
using testing::HasSubstr;

namespace {

struct Effect {
  int m_slot = 0, m_resets = 0;
};
using EffectPool = IndexedObjectPool<Effect>;

EffectPool MakePool(int size, int growth = 10) {
  return EffectPool(
      size, [](int index) { return std::make_unique<Effect>(Effect{index}); },
      [](Effect& effect) { ++effect.m_resets; }, growth, "Effects");
}

template <class F> std::string LoggedBy(F work) {
  const LogCapture log;
  work();
  return log.Lines();
}

TEST(IndexedObjectPoolTest, ReusesSlotsButNotIds) {
  EffectPool pool = MakePool(3);
  Effect* effect = nullptr;
  for (int i = 0; i < 3; ++i) {
    EXPECT_EQ(pool.CreateElement(effect), i);
    EXPECT_EQ(effect->m_slot, i);
  }
  pool.ReturnToPool(1);
  EXPECT_EQ(pool.UsedObjectCount(), 2);
  EXPECT_EQ(pool.CreateElement(effect), 3);
  EXPECT_EQ(std::pair(effect->m_slot, effect->m_resets), std::pair(1, 1));
  EXPECT_EQ(pool.GetElement(3), effect);

  const std::string log = LoggedBy([&] {
    EXPECT_EQ(pool.GetElement(1, false), nullptr);
    EXPECT_EQ(pool.GetElement(-1), nullptr);
    pool.ReturnToPool(1);
  });
  EXPECT_THAT(log, HasSubstr("Error in Effects Pool, you tried to get an element with an index larger than the pool's "
                             "size!"));
  EXPECT_THAT(log, HasSubstr("Error in Effects Pool, you tried to return to the pool an element that's not in the "
                             "pool!"));
  EXPECT_EQ(effect->m_resets, 1);
}

TEST(IndexedObjectPoolTest, LogsAnErrorWhenItGrowsTheFifthTime) {
  EffectPool pool = MakePool(2);
  Effect* effect = nullptr;
  const std::string log = LoggedBy([&] {
    for (int i = 0; i < 43; ++i) pool.CreateElement(effect);
  });
  EXPECT_THAT(log, HasSubstr("Warning Pool Effects was expanded from  From: 2 To: 12"));
  EXPECT_THAT(log, HasSubstr("Error in Effects Pool. Initial size: 2. Resized from 42 to 52"));
  EXPECT_EQ(std::tuple(pool.Size(), effect->m_slot), std::tuple(52, 42));

  EffectPool fixed = MakePool(1, 0);
  fixed.CreateElement(effect);
  LoggedBy([&] { EXPECT_EQ(fixed.CreateElement(effect), EffectPool::InvalidIndex); });
  EXPECT_EQ(effect, nullptr);
}

TEST(IndexedObjectPoolTest, FindsIdsAfterManyAllocations) {
  // Some objects exist for a long time while thousands of others are created and returned, so that ids collide in the
  // table.
  EffectPool pool = MakePool(7, 3);
  std::map<int, Effect*> live;
  std::mt19937 random(5);
  LoggedBy([&] {
    for (int i = 0; i < 20000; ++i) {
      if (live.size() < random() % 40) {
        Effect* effect = nullptr;
        const int id = pool.CreateElement(effect);
        ASSERT_TRUE(live.emplace(id, effect).second);
      } else if (!live.empty()) {
        const auto any = std::next(live.begin(), long(random() % live.size()));
        pool.ReturnToPool(any->first);
        ASSERT_EQ(pool.GetElement(any->first, false), nullptr);
        live.erase(any);
      }
      for (const auto& [id, effect] : live) ASSERT_EQ(pool.GetElement(id), effect);
      ASSERT_EQ(pool.UsedObjectCount(), int(live.size()));
    }
  });
}

TEST(IndexedObjectPoolTest, ThreadsShareIt) {
  EffectPool pool = MakePool(4);
  const auto work = [&] {
    for (int i = 0; i < 3000; ++i) {
      Effect* effect = nullptr;
      const int id = pool.CreateElement(effect);
      effect->m_slot = id;  // no other object has this id
      EXPECT_EQ(pool.GetElement(id)->m_slot, id);
      pool.ReturnToPool(id);
    }
  };
  {
    std::jthread first(work), second(work);
    work();
  }
  EXPECT_EQ(pool.UsedObjectCount(), 0);
}

TEST(IndexedObjectPoolTest, CreatesObjectsFromAnExample) {
  Effect example{70};
  Node door("Door");
  EffectPool copies(
      2, [](int index, Effect* data) { return std::make_unique<Effect>(Effect{data->m_slot + index}); }, &example,
      [](Effect&) {});
  EffectPool named(
      1, [](int, Node* node) { return std::make_unique<Effect>(Effect{int(node->Name().size())}); }, &door,
      [](Effect&) {});
  Effect *second = nullptr, *fromNode = nullptr;
  copies.CreateElement(second);
  copies.CreateElement(second);
  named.CreateElement(fromNode);
  EXPECT_EQ(std::pair(second->m_slot, fromNode->m_slot), std::pair(71, 4));

  const std::string log = LoggedBy([] { EffectPool(0, EffectPool::InitObjectInstance(), {}, 10, "Empty"); });
  EXPECT_THAT(log,
              HasSubstr("Error in Empty Pool: You initialized your pool with erroneous values. You missed the init "
                        "callback delegate."));
  EXPECT_THAT(log, HasSubstr("Size was 0, or you missed the reset callback delegate."));
}

TEST(IndexedObjectPoolTest, HandlesNeedPoolAndEntry) {
  enum class PoolID { Invalid = -1, Arrow, Wall };
  IndexedPoolHandle handle(PoolID::Arrow, 0);
  EXPECT_TRUE(handle.IsValid());
  EXPECT_FALSE(IndexedPoolHandle(PoolID::Wall).IsValid());
  EXPECT_FALSE(handle.IsValid(PoolID::Arrow));
  handle.Reset(PoolID::Invalid);
  EXPECT_FALSE(handle.IsValid(PoolID::Arrow));
  EXPECT_EQ(handle, IndexedPoolHandle<PoolID>());
}

}  // namespace

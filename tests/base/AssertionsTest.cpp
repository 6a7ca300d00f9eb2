#include "base/results/Assertions.h"

#include "engine/object/Node.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace AssertionsTests {
using namespace Tessaryn::Core::Assertions;

TEST(AssertionsTest, FailureMessageContainsExpectedValue) {
  const std::pair<void (*)(), std::string> table[] = {
      {[] { Assert::IsTrue(false, "m"); }, "m\nAssertion failed. Value was False\nExpected: True\nm"},
      {[] { Assert::AreEqual(3, 5); }, "Assertion failed. Values are not equal.\nExpected: 5 == 3"},
      {[] { Assert::AreNotEqual<Engine::Ref<Engine::Node>>({}, {}); },
       "Assertion failed. Values are equal.\nExpected: null != null"},
      {[] { Assert::IsNotNull(Engine::Ref<Engine::Node>()); },
       "Assertion failed. Value was Null\nExpected: Value was not Null"},
  };
  for (const auto& [check, message] : table) EXPECT_THAT(check, testing::ThrowsMessage<AssertionException>(message));
  Assert::IsFalse(false, "m");
}

}  // namespace AssertionsTests

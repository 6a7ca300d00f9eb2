#pragma once
#include "engine/object/Object.h"
#include "engine/text/Format.h"
#include "engine/type/Names.h"

#include <functional>
#include <optional>
#include <stdexcept>

namespace Tessaryn::Core::Assertions {

using UserMessage = std::optional<std::string_view>;

class AssertionException : public std::runtime_error {
public:
  AssertionException(const std::string& message, UserMessage userMessage)
      : std::runtime_error(userMessage ? Engine::Format("{0}\n{1}", message, *userMessage) : message) {}
  std::string Message() const { return what(); }
};

class AssertionMessageUtil {
public:
  static constexpr std::string_view k_AssertionFailed = "Assertion failed.", k_Expected = "Expected:";

  static std::string GetMessage(std::string_view failure) {
    return Engine::Format("{0} {1}", k_AssertionFailed, failure);
  }
  static std::string GetMessage(std::string_view failure, std::string_view expectation) {
    return GetMessage(Engine::Format("{0}{1}{2} {3}", failure, '\n', k_Expected, expectation));
  }
  template <class T> static std::string GetEqualityMessage(const T& actual, const T& expected, bool expectEqual) {
    return GetMessage(Engine::Format("Values are {0}equal.", expectEqual ? "not " : ""),
                      Engine::Format("{0} {2} {1}", Shown(actual), Shown(expected), expectEqual ? "==" : "!="));
  }
  template <class T> static std::string NullFailureMessage(const T& /*value*/, bool expectNull) {
    const auto describe = [](bool isNull) { return Engine::Format("Value was {0}Null", isNull ? "" : "not "); };
    return GetMessage(describe(!expectNull), describe(expectNull));
  }
  static std::string BooleanFailureMessage(bool expected) {
    return GetMessage(Engine::Format("Value was {0}", !expected), Engine::Format("{0}", expected));
  }

private:
  template <class T> static const T& Shown(const T& value) { return value; }
  template <class T> static std::string Shown(const Engine::Ref<T>& object) {
    return object ? Engine::ClassName(*object) : "null";
  }
};

/// Checks that throw an AssertionException if they fail. References to destroyed objects count as null.
class Assert {
public:
  /// Controls the text of the exception. If false, it begins with the caller's message.
  static inline bool raiseExceptions = false;

  static void IsTrue(bool condition, UserMessage message = {}) {
    if (!condition) Fail(AssertionMessageUtil::BooleanFailureMessage(true), message);
  }
  static void IsFalse(bool condition, UserMessage message = {}) {
    if (condition) Fail(AssertionMessageUtil::BooleanFailureMessage(false), message);
  }
  template <class T, class Comparer = std::equal_to<>>
  static void AreEqual(const T& expected, const T& actual, UserMessage message = {}, Comparer comparer = {}) {
    if (!comparer(actual, expected)) Fail(AssertionMessageUtil::GetEqualityMessage(actual, expected, true), message);
  }
  template <class T, class Comparer = std::equal_to<>>
  static void AreNotEqual(const T& expected, const T& actual, UserMessage message = {}, Comparer comparer = {}) {
    if (comparer(actual, expected)) Fail(AssertionMessageUtil::GetEqualityMessage(actual, expected, false), message);
  }
  template <class T> static void IsNull(const T& value, UserMessage message = {}) {
    if (value) Fail(AssertionMessageUtil::NullFailureMessage(value, true), message);
  }
  template <class T> static void IsNotNull(const T& value, UserMessage message = {}) {
    if (!value) Fail(AssertionMessageUtil::NullFailureMessage(value, false), message);
  }

  [[noreturn]] static void Fail(std::optional<std::string> message, UserMessage userMessage) {
    std::string text = message.value_or(raiseExceptions ? "" : "Assertion has failed\n");
    if (!raiseExceptions && userMessage) text = Engine::Format("{0}\n{1}", *userMessage, text);
    throw AssertionException(text, userMessage);
  }
};

}  // namespace Tessaryn::Core::Assertions

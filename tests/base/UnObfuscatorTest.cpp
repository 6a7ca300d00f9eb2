#include "base/logging/UnObfuscator.h"

#include <gtest/gtest.h>

#include <stdexcept>

using namespace Zanter;

namespace {

std::string Translated(std::string_view text) {
  std::string translated;
  UnObfuscator::Translate(text, translated);
  return translated;
}

TEST(UnObfuscatorTest, TranslatesOnlyCompleteTokens) {
  UnObfuscator::Init("no such file");
  EXPECT_EQ(Translated("^ABCDEFGHIJK^"), "^ABCDEFGHIJK^");
  EXPECT_THROW(UnObfuscator::InitFromText("^ABCDEFGHIJK^⇨a\n^ABCDEFGHIJK^⇨b"), std::runtime_error);
  EXPECT_FALSE(UnObfuscator::Initialized());

  UnObfuscator::InitFromText("^ABCDEFGHIJK^⇨Door\r\n\r\nno entry\r^PPPPPPPPPPP^⇨a⇨b\n^ABC^⇨short\n");
  const std::pair<std::string, std::string> table[] = {
      {"the ^ABCDEFGHIJK^ opens", "the Door opens"},
      {"^ABCDEFGHIJK^^PPPPPPPPPPP^", "Doora⇨b"},
      {"^AAAAAAAAAAA^ ^ABC^ ^ABCDEFGHIJQ^ ^ABCDEFGHIJk^", "^AAAAAAAAAAA^ ^ABC^ ^ABCDEFGHIJQ^ ^ABCDEFGHIJk^"},
      {"^ABCDEFGHIJKL^", "^ABCDEFGHIJKL^"},
      {"^ABC^ABCDEFGHIJK^", "^ABC^ABCDEFGHIJK^"},  // the second delimiter ends a token, so it doesn't start another one
      {"^ABC^^ABCDEFGHIJK^", "^ABC^Door"},
      {"ends with ^ABC", "ends with ^ABC"},
      {"^", "^"},
  };
  for (const auto& [text, translated] : table) EXPECT_EQ(Translated(text), translated);
  UnObfuscator::InitFromText("");
}

}  // namespace

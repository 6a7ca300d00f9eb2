#pragma once
#include <string>
#include <string_view>

namespace Zanter {

/// Returns the launch text without passwords, for logs, the console, reports and statistics. Every copy that leaves the
/// launch options must pass through this function, because people start the client with their passwords.
///
/// Everything after a word that contains "password" is hidden, up to the next known option. So the password isn't
/// revealed by a typing error in the option's name, or by spaces, quotes or a leading `-` in the password.
std::string MaskCredentials(std::string_view launchText);

/// Returns the position after "password" in a word, ignoring case, or npos if the word doesn't contain it.
size_t EndOfPasswordWord(std::string_view word);

}  // namespace Zanter

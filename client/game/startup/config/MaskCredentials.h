#pragma once
#include <string>
#include <string_view>

namespace Zanter {

/// The launch text as others may see it: in logs, on the console, in reports and statistics. Every copy that leaves the
/// launch options goes through here, as people start the client with their passwords.
///
/// What follows a word with "password" in it is hidden, whatever it looks like, up to the next option that we know. So
/// neither a typing error in an option's name nor a password with spaces, quotes or a `-` in front gives it away.
std::string MaskCredentials(std::string_view launchText);

/// Where "password" ends in a word, in capitals or not; npos without one.
size_t EndOfPasswordWord(std::string_view word);

}  // namespace Zanter

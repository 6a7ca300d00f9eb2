#pragma once
#include "shared/streaming/TwitchCommand.h"

#include <optional>

namespace Zanter {

/// Parses chat messages. For example, "!chant go team" is the command "!chant" with the message "go team".
struct TwitchCommandParser {
  static bool IsInTwitchCommandFormat(std::string_view text) { return text.starts_with('!'); }
  static std::optional<TwitchCommand> Parse(std::string_view text);
};

/// Account of a chat bot. Currently unused by the client, which doesn't connect to a chat and has no built-in account.
struct TwitchLoginInfos {
  std::string nickName, oauth, channelName;
};

}  // namespace Zanter

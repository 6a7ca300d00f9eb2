#pragma once
#include "shared/streaming/TwitchCommand.h"

#include <optional>

namespace Zanter {

/// Reads lines of a chat: "!chant go team" is the command "!chant" with the message "go team".
struct TwitchCommandParser {
  static bool IsInTwitchCommandFormat(std::string_view text) { return text.starts_with('!'); }
  static std::optional<TwitchCommand> Parse(std::string_view text);
};

/// The account of a chat bot. The client has no chat connection of its own, and no account is built in.
struct TwitchLoginInfos {
  std::string nickName, oauth, channelName;
};

}  // namespace Zanter

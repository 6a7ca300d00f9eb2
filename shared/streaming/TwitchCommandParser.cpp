#include "shared/streaming/TwitchCommandParser.h"

namespace Zanter {

std::optional<TwitchCommand> TwitchCommandParser::Parse(std::string_view text) {
  if (!IsInTwitchCommandFormat(text)) return {};
  text = text.substr(0, text.find_last_not_of(" \t\r\n") + 1);
  const size_t space = text.find(' ');
  TwitchCommand command;
  command.m_Command = text.substr(0, space);
  if (space != text.npos) command.m_Message = text.substr(space + 1);
  return command;
}

}  // namespace Zanter

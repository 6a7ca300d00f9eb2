#pragma once

namespace Zanter {

struct ClientAuthenticationMessageData;

/// Tells a game server about the player's account: id, matches played and looks. Without online services the fields
/// keep their defaults.
void IntroducePlayer(ClientAuthenticationMessageData& introduction);

}  // namespace Zanter

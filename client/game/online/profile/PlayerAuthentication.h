#pragma once

namespace Zanter {

struct ClientAuthenticationMessageData;

/// Fills in the data about the player's account that a game server needs: id, number of matches played, and
/// appearance. Without online services the fields keep their defaults.
void FillAuthentication(ClientAuthenticationMessageData& message);

}  // namespace Zanter

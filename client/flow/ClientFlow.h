#pragma once
#include <string>

namespace Zanter {

/// Leads the player from the start of the client through signing in to the menus, into matches and back.
class ClientFlow {
public:
  /// The client has just started.
  void Initialize();
  void Update() {}
  void Shutdown() {}

  /// Answer whether the wish was taken: only who is signed out can sign in, and the other way round.
  bool RequestLogin(const std::string& /*email*/, const std::string& /*password*/) { return false; }
  bool RequestLogout() { return false; }
  bool IsInMatch() const { return false; }
};

}  // namespace Zanter

#pragma once
#include <cstdint>
#include <string>
#include <vector>

/// The data that a hosted game server receives from the SDK of its hosting service.
namespace Corbelin::Server {

struct GameProperty {
  std::string Key, Value;
};

struct GameSession {
  std::string IpAddress;
  uint32_t Port = 0;
  std::string SessionData;  // JSON
  std::vector<GameProperty> GameProperties;
};

}  // namespace Corbelin::Server

#pragma once
#include <cstdint>
#include <string>
#include <vector>

/// What the SDK of the service that hosts game servers hands to one of them.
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

#pragma once
#include "services/IFacade.h"

#include <memory>

namespace Engine {
struct PhoneServices;
}

namespace QorServices {

/// The data with which the game identifies itself to the services.
struct GameConfig {
  std::string ApplicationId, BuildId;
  std::string GameVersion, Sku;
  std::string GameStartData;  // JSON that is sent with the event for the start of the game
};

/// The entry point to the online services. The program provides an implementation to the world:
/// `world.Provide<ISdk>(standIn)`. A return value of 0 means success.
class ISdk {
public:
  virtual ~ISdk() = default;
  /// Must be called before all other functions, and again after each UninitializeSdk.
  virtual int Initialize() = 0;
  /// Gives the SDK access to platform information, such as the type of network connection.
  virtual int InjectActivity(const Engine::PhoneServices& activity) = 0;
  virtual int ConfigureSdk(const GameConfig& config) = 0;
  /// Returns a value other than 0 while it isn't done yet. Call it again until it returns 0.
  virtual int UninitializeSdk() = 0;
  virtual void SetLogging(bool multiLine, bool verbose) = 0;
  virtual std::unique_ptr<IFacade> CreateFacade() = 0;
};

}  // namespace QorServices

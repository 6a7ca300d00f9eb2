#pragma once
#include "services/IFacade.h"

#include <memory>

namespace Engine {
struct PhoneServices;
}

namespace QorServices {

/// How the game introduces itself.
struct GameConfig {
  std::string ApplicationId, BuildId;
  std::string GameVersion, Sku;
  std::string GameStartData;  // JSON that goes with the event of the game's start
};

/// The way into the online services. The program provides the world with one: `world.Provide<ISdk>(standIn)`. An answer
/// of 0 means success.
class ISdk {
public:
  virtual ~ISdk() = default;
  /// First of all, and again after each UninitializeSdk.
  virtual int Initialize() = 0;
  /// Hands over what the SDK may ask the platform for, such as the kind of its connection.
  virtual int InjectActivity(const Engine::PhoneServices& activity) = 0;
  virtual int ConfigureSdk(const GameConfig& config) = 0;
  /// Anything but 0: not yet, ask again.
  virtual int UninitializeSdk() = 0;
  virtual void SetLogging(bool multiLine, bool verbose) = 0;
  virtual std::unique_ptr<IFacade> CreateFacade() = 0;
};

}  // namespace QorServices

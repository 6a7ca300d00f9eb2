#pragma once
#include <cstdint>
#include <functional>
#include <string>

/// Interface of the platform's performance tuning library. The library measures frame times itself, and uploads them
/// grouped by annotation.
namespace PerformanceTuner {

enum class LoadingState : int32_t { Invalid, NotLoading, Loading };
enum class InMatchState : int32_t { Invalid, InMatch, NotInMatch };
enum class Scene : int32_t {
  Invalid,
  AssetsScenesofficialboot,
  AssetsScenesofficialmain,
  AssetsScenesofficialmenu,
  AssetsScenesofficialhud,
  AssetsScenesofficialendmatch,
  AssetsScenesofficialarenasmapFortress,
  AssetsScenesofficialarenasmapFortressmapFortressGameplay,
  AssetsScenesofficialarenasmapFortressmapFortressGeometry,
  AssetsScenesofficialarenasmapFortressmapFortressLighting,
  AssetsScenesofficialarenasmapFortressmapFortressTutorial,
  AssetsScenesofficialarenasmapFortressmapFortressSound
};

/// The current state of the game. The library numbers the fields from 1, in this order.
struct Annotation {
  LoadingState loadingState = {};
  Scene scene = {};
  InMatchState inMatchState = {};
};

enum class ErrorCode : int32_t { Ok, AlreadyStarted };

/// The program can provide an implementation to the world.
class ITuner {
public:
  virtual ~ITuner() = default;
  virtual ErrorCode Start() = 0;
  virtual void AddUploadCallback(std::function<void(const std::string& requestName)> callback) = 0;
  virtual void SetCurrentAnnotation(const Annotation& annotation) = 0;
};

}  // namespace PerformanceTuner

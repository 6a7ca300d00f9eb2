#pragma once
#include "engine/math/Quat.h"
#include "engine/math/Random.h"
#include "engine/math/Vec2.h"
#include "engine/math/Vec3.h"
#include "engine/object/Object.h"

#include <algorithm>
#include <array>
#include <filesystem>
#include <span>
#include <string>
#include <string_view>

namespace Engine {
class Body;
class Camera;
class Image;
class Material;
class Node;
struct DeviceInfo;
struct HttpAnswer;
struct RayHit;
}  // namespace Engine
namespace Quillon {
class JsonValue;
}

namespace Zanter {

using namespace Engine;

enum class CollisionSurfaceType : int32_t;
enum class GameBuildTarget { Debug, Release, Retail, Editor };

class PawnBase;
class PlayerInfo;

/// What this build is, and small helpers for everybody.
class Utils {
public:
  // Only a legacy player has one, so none for skaters. Defined beside PlayerInfo, for the game layer and above.
  static Ref<PlayerInfo> GetPlayerInfo(const Ref<Node>& object);
  static Ref<PlayerInfo> GetPlayerInfo(const PawnBase* pawn);

#ifdef RETAIL
  static constexpr bool IsInRetail = true;
#else
  static constexpr bool IsInRetail = false;
#endif
  static constexpr bool IsClient = true, IsServer = false, IsInEditor = false, IsInPlayer = false;
  static constexpr bool IsOnLinux = true, IsOnWindow = false;
  static constexpr GameBuildTarget GetTarget() { return IsInRetail ? GameBuildTarget::Retail : GameBuildTarget::Debug; }
  /// Game servers compare these texts, so they are the same in all builds.
  static constexpr std::array<std::string_view, 4> Defines = {"MORVANE_RETAIL", "VEZIZ_NO_ALLOC", "ENABLE_VANTREL",
                                                              "LOOMARK_PERFORMANCEMODE"};
  static std::string GetDefineString(std::string_view separator = ";");
  static constexpr std::span<const std::string_view> GetDefines() { return Defines; }

  /// The folder two levels above the game's data, and what its "branch.txt" says.
  static std::filesystem::path GetBranchPath(const std::filesystem::path& dataFolder) {
    return ParentDir(dataFolder, 2);
  }
  static std::string GetBranchName(const std::filesystem::path& dataFolder);
  static std::filesystem::path ParentDir(std::filesystem::path path, int numparent);
  /// The bytes of this process that are in memory; -1 when the system doesn't tell.
  static int64_t GetProcessMemory();
  /// An object for reports, with a member for each fact.
  static Quillon::JsonValue GetSystemInfo(const DeviceInfo& device);

  // These two ask Main, so they are defined beside it.
  /// The arena's current camera; outside an arena, the one whose picture is on top. None without either.
  static Ref<Camera> MainZanterCamera();
  /// Tries out what happens to an error that nobody catches.
  static void DebugCrash();

  /// Whether the node belongs to a template rather than to a world.
  static bool IsTemplate(const Node& node);
  /// Nothing happens without a body. Bodies have one way of finding collisions, so there is no mode to keep meanwhile;
  /// a kinematic one looks for none.
  static void SetKinematic(const Ref<Body>& body, bool kinematic);
  /// "Arena | Hinge | Gate"; empty for none.
  static std::string GetCompleteHierarchyName(const Node* node);
  /// The last part of a path, without its ending. A name that is no path stays whole.
  static std::string_view GetSceneNameFromPath(std::string_view scenePath);
  /// Shows a downloaded PNG or JPEG. The image's node owns it from then on.
  static void ApplyWWWImage(const HttpAnswer& answer, std::string_view url, const Ref<Image>& image);
  /// What the triangle that a ray has hit is drawn with, and its part of the mesh. None and -1 when that isn't known.
  static Ref<Material> GetMaterialAtCol(const RayHit& hit, int& subMeshId);
  /// Default when the collider doesn't tell. Defined beside the component that does.
  static CollisionSurfaceType GetCollisionSurfaceTypeAtCol(const RayHit& hit);

  /// Where a stick points on the ground, (x, z) in the world, as seen through a camera. Its length is at most 1.
  static Vec2 CamRelativeStickDirection(Vec2 stickInput, Vec3 camForward, Vec3 camRight);

  /// The same as the player is turned. While he faces the camera, left and right are those of the screen.
  static Vec2 PlayerMovementRelativeStickDirection(Vec2 stickInput, Vec3 camForward, Quat playerRotation);

  /// Also when it will be within the next frame.
  static constexpr bool IsTimerOver(float currentTime, float endTime, float deltaTime) {
    return endTime <= currentTime + deltaTime;
  }
  /// Gives the nearest point of the endless line, and whether that lies between the two ends.
  static bool GetPointOnLineSegmentClosestToPoint(Vec3 lineStart, Vec3 lineEnd, Vec3 otherPoint, Vec3& closestPoint);
  /// Its surface belongs to it.
  static bool IsPointInCapsule(Vec3 start, Vec3 end, float radius, Vec3 otherPoint);

  static bool IsIn(std::span<const std::string> toIgnore, std::string_view test) {
    return std::ranges::find(toIgnore, test) != toIgnore.end();
  }
  // A default value for an empty dictionary.
  template <class Map> static auto DictionaryGetFirstKey(const Map& dictionary) {
    return dictionary.empty() ? typename Map::key_type() : dictionary.begin()->first;
  }
  template <class Map> static auto DictionaryGetFirstValue(const Map& dictionary) {
    return dictionary.empty() ? typename Map::mapped_type() : dictionary.begin()->second;
  }
  /// Some orders come up more often than others. Where that matters, there is ListExtensions::Shuffle.
  template <class List> static void ShuffleArray(List& arr, Random& random) {
    for (size_t i = std::size(arr); i-- > 1;) std::swap(arr[i], arr[size_t(random.Int(0, int(std::size(arr))))]);
  }

  /// Reads one member of an object; `message` tells what went wrong. A null, and with `acceptValueNotFound` a missing
  /// member, leave the output empty and count as read. T is a text, which anything converts to, or a JsonValue, which
  /// takes lists and objects.
  template <class T>
  static bool ReadJsonData(std::string_view valueName, const Quillon::JsonValue& jsonData, T& outputValue,
                           std::string& message, bool acceptValueNotFound = false);

  /// Steps through a list; at its end to the other end, or nowhere.
  static constexpr int GetNextIndexInlist(int listCount, int currentIndex, bool looping = true) {
    if (currentIndex < listCount - 1) return currentIndex + 1;
    return looping ? 0 : listCount - 1;
  }
  static constexpr int GetPreviousIndexInlist(int listCount, int currentIndex, bool looping = true) {
    if (currentIndex > 0) return currentIndex - 1;
    return looping ? listCount - 1 : 0;
  }

  /// Letters from A to Z, or a to z. Not for secrets.
  static std::string CreateRandomString(int size, bool lowerCase);

  /// Of the whole tree.
  static void UpdateLayerRecursively(Node& node, int layer);
};

}  // namespace Zanter

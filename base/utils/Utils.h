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
struct HttpResponse;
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

/// Information about this build, and small general helpers.
class Utils {
public:
  // Only legacy players have a PlayerInfo, so these return null for skaters. They are defined in the same file as
  // PlayerInfo, so only the game layer and those above it can use them.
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
  /// The client sends these names to game servers, which may compare them. They are therefore the same in all builds.
  static constexpr std::array<std::string_view, 4> Defines = {"MORVANE_RETAIL", "VEZIZ_NO_ALLOC", "ENABLE_VANTREL",
                                                              "LOOMARK_PERFORMANCEMODE"};
  static std::string GetDefineString(std::string_view separator = ";");
  static constexpr std::span<const std::string_view> GetDefines() { return Defines; }

  /// Returns the folder two levels above the game's data, and the name in its "branch.txt".
  static std::filesystem::path GetBranchPath(const std::filesystem::path& dataFolder) {
    return ParentDir(dataFolder, 2);
  }
  static std::string GetBranchName(const std::filesystem::path& dataFolder);
  static std::filesystem::path ParentDir(std::filesystem::path path, int numparent);
  /// Memory of this process that is in RAM, in bytes. -1 if the system doesn't report it.
  static int64_t GetProcessMemory();
  /// Describes the device as a JSON object for reports.
  static Quillon::JsonValue GetSystemInfo(const DeviceInfo& device);

  // These two use Main, so they are defined in the client layer.
  /// Returns the current camera of the arena. Outside an arena, returns the camera that is drawn on top. Null if there
  /// is none.
  static Ref<Camera> MainZanterCamera();
  /// Causes an error that isn't caught, to test what happens then.
  static void DebugCrash();

  /// Returns whether the node belongs to a template and not to a world.
  static bool IsTemplate(const Node& node);
  /// Does nothing if the body is null.
  static void SetKinematic(const Ref<Body>& body, bool kinematic);
  /// Returns the names of the node and its parents, such as "Arena | Hinge | Gate". Empty if the node is null.
  static std::string GetCompleteHierarchyName(const Node* node);
  /// Returns the last part of a path without its extension. A text without slashes is returned whole.
  static std::string_view GetSceneNameFromPath(std::string_view scenePath);
  /// Shows a downloaded PNG or JPEG. The image's node then owns it.
  static void ApplyWWWImage(const HttpResponse& response, std::string_view url, const Ref<Image>& image);
  /// Returns the material of the triangle that a ray has hit, and the index of its part of the mesh. Null and -1 if
  /// unknown.
  static Ref<Material> GetMaterialAtCol(const RayHit& hit, int& subMeshId);
  /// Returns the default type if the collider has no other. Defined in the same file as the component that sets the
  /// type.
  static CollisionSurfaceType GetCollisionSurfaceTypeAtCol(const RayHit& hit);

  /// Converts the input of a stick to a direction on the ground, relative to the camera. Returns (x, z) in world space
  /// with a length of at most 1.
  static Vec2 CamRelativeStickDirection(Vec2 stickInput, Vec3 camForward, Vec3 camRight);

  /// Does the same relative to the player's rotation. While the player faces the camera, left and right are those of
  /// the screen.
  static Vec2 PlayerMovementRelativeStickDirection(Vec2 stickInput, Vec3 camForward, Quat playerRotation);

  /// Returns whether the end time has been reached, or will be reached within the next frame.
  static constexpr bool IsTimerOver(float currentTime, float endTime, float deltaTime) {
    return endTime <= currentTime + deltaTime;
  }
  /// Finds the nearest point of the infinite line through both ends. Returns true if it is between them.
  static bool GetPointOnLineSegmentClosestToPoint(Vec3 lineStart, Vec3 lineEnd, Vec3 otherPoint, Vec3& closestPoint);
  /// Returns whether the point is inside the capsule or on its surface.
  static bool IsPointInCapsule(Vec3 start, Vec3 end, float radius, Vec3 otherPoint);

  static bool IsIn(std::span<const std::string> toIgnore, std::string_view test) {
    return std::ranges::find(toIgnore, test) != toIgnore.end();
  }
  // These return a default value if the map is empty.
  template <class Map> static auto DictionaryGetFirstKey(const Map& dictionary) {
    return dictionary.empty() ? typename Map::key_type() : dictionary.begin()->first;
  }
  template <class Map> static auto DictionaryGetFirstValue(const Map& dictionary) {
    return dictionary.empty() ? typename Map::mapped_type() : dictionary.begin()->second;
  }
  /// Some orders are more likely than others. Where that matters, use ListExtensions::Shuffle.
  template <class List> static void ShuffleArray(List& arr, Random& random) {
    for (size_t i = std::size(arr); i-- > 1;) std::swap(arr[i], arr[size_t(random.Int(0, int(std::size(arr))))]);
  }

  /// Reads one member of a JSON object. If it fails, `message` describes the error. If the member is null, or is
  /// missing and `acceptValueNotFound` is true, the output is empty and the function succeeds. T is a text, to which
  /// all values can be converted, or a JsonValue, which accepts arrays and objects.
  template <class T>
  static bool ReadJsonData(std::string_view valueName, const Quillon::JsonValue& jsonData, T& outputValue,
                           std::string& message, bool acceptValueNotFound = false);

  /// These return the next or previous index. At the end of the list they continue at the other end, or stay there if
  /// `looping` is false.
  static constexpr int GetNextIndexInlist(int listCount, int currentIndex, bool looping = true) {
    if (currentIndex < listCount - 1) return currentIndex + 1;
    return looping ? 0 : listCount - 1;
  }
  static constexpr int GetPreviousIndexInlist(int listCount, int currentIndex, bool looping = true) {
    if (currentIndex > 0) return currentIndex - 1;
    return looping ? listCount - 1 : 0;
  }

  /// Returns random letters from A to Z, or from a to z. Not for secrets.
  static std::string CreateRandomString(int size, bool lowerCase);

  /// Sets the layer of the node and of all nodes below it.
  static void UpdateLayerRecursively(Node& node, int layer);
};

}  // namespace Zanter

#include "base/utils/Utils.h"

#include "base/json/Json.h"
#include "base/logging/Logs.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/device/DeviceInfo.h"
#include "engine/geometry/Mesh.h"
#include "engine/math/Random.h"
#include "engine/net/Http.h"
#include "engine/object/Node.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/render/Material.h"
#include "engine/render/Model.h"
#include "engine/render/Texture.h"

#include <unistd.h>
#include <fstream>
#include <random>

namespace Zanter {

namespace {

/// Owns the texture and the sprite that an image shows after a download.
struct DownloadedPicture : Component {
  explicit DownloadedPicture(Picture picture) : m_texture(std::move(picture)) { m_sprite.m_texture = &m_texture; }
  Texture m_texture;
  Sprite m_sprite;
};

Ref<Material> ReportBadSurface(const Node& node, std::string_view fault) {
  Logs::LogError(Logs::Cat::CCC, fault, node.Name());
  return {};
}

bool ConvertJson(const Quillon::JsonValue& value, std::string& text) {
  const bool isText = value.GetKind() == Quillon::JsonValue::Kind::String;
  text = isText ? std::string(value.AsString()) : Quillon::Json::SerializeJsonObject(value);
  return true;
}

bool ConvertJson(const Quillon::JsonValue& value, Quillon::JsonValue& tree) {
  using enum Quillon::JsonValue::Kind;
  if (value.GetKind() != Array && value.GetKind() != Object) return false;
  tree = value;
  return true;
}

}  // namespace

// Build and machine

std::string Utils::GetDefineString(std::string_view separator) {
  std::string text;
  for (const std::string_view define : Defines) {
    if (!text.empty()) text += separator;
    text += define;
  }
  return text;
}

std::string Utils::GetBranchName(const std::filesystem::path& dataFolder) {
  std::ifstream file(GetBranchPath(dataFolder) / "branch.txt");
  std::string name;
  return std::getline(file, name, '\0') ? name : "Unknown";
}

std::filesystem::path Utils::ParentDir(std::filesystem::path path, int numparent) {
  if (numparent <= 0) return path;
  for (int i = 0; i < numparent; ++i) path /= "..";
  return std::filesystem::absolute(path).lexically_normal().parent_path();  // removes the slash at the end
}

int64_t Utils::GetProcessMemory() {
  int64_t mapped = 0, resident = 0;  // in pages
  return std::ifstream("/proc/self/statm") >> mapped >> resident ? resident * sysconf(_SC_PAGESIZE) : -1;
}

Quillon::JsonValue Utils::GetSystemInfo(const DeviceInfo& device) {
  Quillon::JsonValue info;
  info["deviceModel"] = device.m_model;
  info["deviceName"] = device.m_name;
  info["deviceType"] = device.m_type;
  info["deviceUniqueIdentifier"] = device.m_id;
  info["graphicsDeviceID"] = device.m_graphicsId;
  info["graphicsDeviceName"] = device.m_graphicsName;
  info["graphicsDeviceType"] = device.m_graphicsType;
  info["graphicsDeviceVendor"] = device.m_graphicsVendor;
  info["graphicsDeviceVendorID"] = device.m_graphicsVendorId;
  info["graphicsDeviceVersion"] = device.m_graphicsVersion;
  info["graphicsMemorySize"] = device.m_graphicsMegabytes;
  info["operatingSystem"] = device.m_system;
  info["operatingSystemFamily"] = device.m_systemFamily;
  info["processorCount"] = device.m_processorCount;
  info["processorFrequency"] = device.m_processorMegahertz;
  info["processorType"] = device.m_processor;
  info["systemMemorySize"] = device.m_memoryMegabytes;
  return info;
}

// Scenes

bool Utils::IsTemplate(const Node& node) { return !node.GetWorld(); }

void Utils::SetKinematic(const Ref<Body>& body, bool kinematic) {
  if (body) body->SetKinematic(kinematic);
}

std::string Utils::GetCompleteHierarchyName(const Node* node) {
  if (!node) return "";
  const bool isTop = !node->Parent() || (node->GetWorld() && !node->Parent()->Parent());  // only the scene is above it
  return isTop ? node->Name() : GetCompleteHierarchyName(node->Parent()) + " | " + node->Name();
}

std::string_view Utils::GetSceneNameFromPath(std::string_view scenePath) {
  const size_t slash = scenePath.find_last_of("/\\");
  if (slash == scenePath.npos) return scenePath;
  const std::string_view name = scenePath.substr(slash + 1);
  return name.substr(0, name.rfind('.'));
}

void Utils::ApplyWWWImage(const HttpResponse& response, std::string_view url, const Ref<Image>& image) {
  if (!response.Succeeded()) {
    return Logs::LogWarning(Logs::Cat::ONLINE,
                            "Error in ApplyWWWImage:DownloadAndApplyImage, http error or network error:{0}", url);
  }
  std::optional<Picture> picture = image ? ReadPicture(BytesOf(response.m_body), 4096 * 4096) : std::nullopt;
  if (!picture) return;
  DestroyNow(image->GetNode().Find<DownloadedPicture>());
  image->m_sprite = &image->GetNode().Add<DownloadedPicture>(std::move(*picture))->m_sprite;
}

Ref<Material> Utils::GetMaterialAtCol(const RayHit& hit, int& subMeshId) {
  subMeshId = -1;
  const auto* collider = dynamic_cast<const MeshCollider*>(hit.m_collider);
  if (!collider) return {};
  const Node& node = collider->GetNode();
  if (!collider->GetMesh()) return ReportBadSurface(node, "ERROR: {0} Have no mesh !");
  const Ref<Model> model = node.Find<Model>();
  if (!model) return ReportBadSurface(node, "ERROR: {0} Have no MeshRenderer but a meshfilter !");
  const std::vector<MeshData::Submesh>& submeshes = collider->GetMesh()->Data().m_submeshes;
  if (model->Materials().size() < submeshes.size()) {
    return ReportBadSurface(node, "ERROR: {0} Have not the same number of material than submesh");
  }
  for (size_t i = 0; i < submeshes.size(); ++i) {
    if (uint32_t(hit.m_triangle) * 3 - submeshes[i].m_first >= submeshes[i].m_count) continue;
    if (!model->Materials()[i]) return ReportBadSurface(node, "ERROR: {0} Have no MeshRenderer with a null material !");
    subMeshId = int(i);
    return model->Materials()[i];
  }
  return {};
}

// Geometry and texts

Vec2 Utils::CamRelativeStickDirection(Vec2 stickInput, Vec3 camForward, Vec3 camRight) {
  const Vec2 forward = Vec2{camForward.x, camForward.z}.Normalized();
  const Vec2 right = Vec2{camRight.x, camRight.z}.Normalized();
  return ClampLength(stickInput.x * right + stickInput.y * forward, 1);
}

Vec2 Utils::PlayerMovementRelativeStickDirection(Vec2 stickInput, Vec3 camForward, Quat playerRotation) {
  const Vec3 forward = playerRotation * Vec3::Forward;
  const Vec3 right = playerRotation * (Dot(forward, camForward) > 0 ? Vec3::Right : -Vec3::Right);
  const Vec3 direction = ClampLength(stickInput.x * right + stickInput.y * forward, 1);
  return {direction.x, direction.z};
}

bool Utils::GetPointOnLineSegmentClosestToPoint(Vec3 lineStart, Vec3 lineEnd, Vec3 otherPoint, Vec3& closestPoint) {
  const Vec3 direction = (lineEnd - lineStart).Normalized();
  const float along = Dot(otherPoint - lineStart, direction);
  closestPoint = lineStart + direction * along;
  return along >= 0 && along <= Distance(lineStart, lineEnd);
}

bool Utils::IsPointInCapsule(Vec3 start, Vec3 end, float radius, Vec3 otherPoint) {
  Vec3 closest;
  if (GetPointOnLineSegmentClosestToPoint(start, end, otherPoint, closest))
    return Distance(closest, otherPoint) <= radius;
  return Min(Distance(otherPoint, start), Distance(otherPoint, end)) <= radius;
}

template <class T>
bool Utils::ReadJsonData(std::string_view valueName, const Quillon::JsonValue& jsonData, T& outputValue,
                         std::string& message, bool acceptValueNotFound) {
  outputValue = {};
  message.clear();
  if (jsonData.GetKind() != Quillon::JsonValue::Kind::Object) {
    message = "Utils.ReadJsonString: invalid  'jsonData' argument";
    return false;
  }
  const Quillon::JsonValue* value = jsonData.Find(valueName);
  if (!value) {
    message = Format("Utils.ReadJsonString: could not find '{0}' param", valueName);
    return acceptValueNotFound;
  }
  if (value->IsNull() || ConvertJson(*value, outputValue)) return true;
  message =
      Format("Utils.ReadJsonString: unable to convert the data to type {0} for argument 'outputValue'", TypeName<T>());
  return false;
}
template bool Utils::ReadJsonData(std::string_view, const Quillon::JsonValue&, std::string&, std::string&, bool);
template bool Utils::ReadJsonData(std::string_view, const Quillon::JsonValue&, Quillon::JsonValue&, std::string&, bool);

std::string Utils::CreateRandomString(int size, bool lowerCase) {
  Random random(std::random_device{}());
  std::string text;
  for (int i = 0; i < size; ++i) text += char((lowerCase ? 'a' : 'A') + random.Int(0, 26));
  return text;
}

void Utils::UpdateLayerRecursively(Node& node, int layer) {
  node.SetLayer(layer);
  for (const auto& child : node.Children()) UpdateLayerRecursively(*child, layer);
}

}  // namespace Zanter

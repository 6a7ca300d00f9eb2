#include "client/root/devtools/checks/ContentCheck.h"

#include "base/binding/AssemblyManager.h"
#include "base/binding/BaseModelView.h"
#include "base/settings/ParseValue.h"
#include "base/utils/LayerInfo.h"
#include "client/root/devtools/checks/CharacterCheck.h"
#include "client/root/devtools/checks/TextsCheck.h"
#include "client/root/devtools/menu/DebugMenuBase.h"
#include "client/ui/flow/screens/BaseScreen.h"
#include "client/ui/flow/screens/ScreenMaps.h"
#include "client/ui/flow/social/UiNavGroup.h"
#include "engine/app/EngineTypes.h"
#include "engine/canvas/core/Canvas.h"
#include "engine/content/Content.h"
#include "engine/content/Layers.h"
#include "engine/content/Manifest.h"
#include "engine/content/Palette.h"
#include "engine/geometry/Mesh.h"
#include "engine/input/InputMap.h"
#include "engine/sound/SoundBank.h"
#include "engine/text/Format.h"
#include "engine/type/JsonDocument.h"
#include "engine/type/Types.h"
#include "shared/SharedTypes.h"
#include "shared/assets/AvailableScenesData.h"
#include "shared/customization/BundleManager.h"
#include "shared/customization/Preset.h"
#include "shared/match/arena/Arena.h"
#include "shared/match/arena/NetworkedMapIngredient.h"
#include "shared/match/data/TutorialWorkshop.h"
#include "shared/match/modes/GameModeBlueprintBase.h"
#include "shared/match/scripting/GameModeTutorialWorkshopHandler.h"
#include "shared/match/scripting/TutorialMonitors.h"
#include "shared/netcode/replication/ContentTables.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "shared/ui_toolkit/localization/TextFormat.h"

#include <set>

namespace Zanter {
namespace {

constexpr std::span<const std::string_view> WireFolders = ContentTables::WireFolders;
/// Folders whose files are numbered with one byte in the network protocol.
constexpr std::string_view SmallWireFolders[] = {"EffectLists/", "PawnDescriptors/"};
constexpr size_t MaxInSmallFolder = 255;

/// Files that no other file needs to refer to, because the code loads them by path or because they are a collection for
/// authors to choose from.
constexpr std::string_view Unreferred[] = {
    "AvailableScenesData/AvailableScenesData",
    BundleManager::File,
    Tessaryn::Utilities::Debugging::DebugMenuBase::ViewTemplate,
    "EnumMapper/Generated/CollisionSurfaceTypeMap",
    "EnumMapper/Generated/ResultErrorUIMap",
    "Gallery/",
    "Global/Font",
    "Global/layers",
    InputMap::File,
    "Localisation/",
    Loomark::AssemblyManager::filename,
    "Materials/",
    "Meshes/",
    "Mocks/",
    "Scenes/UITestbed",
    "Templates/Devtools/Billboards",
    "Templates/Devtools/ServerViewer",
    Palette::File,
    PopupTypeMap::File,
    NavGroupOptionMap::File,
    "VFXData/VFXControllerData",
    ScreenTypeMap::File,
    ScreenTypeMap::Folder,
    "Progression/ProgressionConfiguration",
    "Quenridge",
    "Scenes/Boot",
    "Scenes/EndMatch",
    "Global/PostMatchSequences",
    "Scenes/Gallery",
    "Scenes/Main",
    "Scenes/Menu",
    "Cosmetics/Inventory",
    "Sounds/",
    "Sprites/",
    "Templates/Kit/",
    "Templates/Wardrobe/PlayerModel",
    "Templates/Widgets/",
    "UI/HeroOverview/HeroOverviewConfiguration",
    "Texts/",
    "Textures/",
};

bool BeginsWithOneOf(std::string_view path, std::span<const std::string_view> beginnings) {
  return std::ranges::any_of(beginnings, [&](std::string_view beginning) { return path.starts_with(beginning); });
}

/// The data that all checks share, and the list of faults.
class Checking {
public:
  Checking(const std::string& folder, const std::string& generated, std::vector<std::string>& faults)
      : m_folder(folder), m_generated(generated), m_content(folder, Content::Mode::Strict), m_faults(faults) {
    m_content.AddFolder(generated);
    for (const std::string& path : m_content.PathsBelow("")) {
      m_files.try_emplace(path, m_content.LoadText(path + ".json").value_or(""));
    }
  }

  /// Adds a fault. `path` names a file, or a folder if it ends with a slash.
  template <class... A> void Fail(std::string_view path, std::string_view reason, const A&... arguments) {
    m_faults.push_back(Format("{0}{1}: {2}", path, path.ends_with('/') ? "" : ".json", Format(reason, arguments...)));
  }

  void Add(const std::vector<std::string>& faults) { m_faults.insert(m_faults.end(), faults.begin(), faults.end()); }

  const std::string m_folder, m_generated;
  Content m_content;
  std::map<std::string, JsonDocument> m_files;  // the key is the path

private:
  std::vector<std::string>& m_faults;
};

// Checks

/// The arguments of the members StringFormat... must match the format string.
void CheckFormat(Checking& checking, std::string_view path, const Loomark::BoundMember& member) {
  if (!member.variableName().starts_with("StringFormat") || member.parameters()[0].isBinderParameter()) return;
  const auto format = Loomark::Unbox<std::string>(member.parameters()[0].fixedType().GetValue());
  if (!Tessaryn::Localization::IsValidFormat(format, member.parameters().size() - 1))
    checking.Fail(path, "{0}: the format \"{1}\" doesn't fit its values", member.variableName(), format);
}

/// Bindings must name members of the right type. Bindings on a canvas also need a model view above them.
void CheckBindings(Checking& checking, std::string_view path, const Node& tree) {
  for (const Ref<Loomark::BaseBinder>& binder : tree.FindAll<Loomark::BaseBinder>()) {
    for (const std::string& fault : binder->Errors()) checking.Fail(path, "{0}", fault);
    binder->EachBoundMember([&](const Loomark::BoundMember& top) {
      top.Walk([&](const Loomark::BoundMember& member) { CheckFormat(checking, path, member); });
    });
    const Node& node = binder->GetNode();
    if (binder->NeedsModelView() && node.Find<Canvas>(In::Parents) && !Loomark::BaseModelView::Of(*binder)) {
      checking.Fail(path, "{0}:{1} has no model view above it", node.Path(), ClassName(*binder));
    }
  }
}

/// Fields and calls must exist, values must be valid, and references must lead to an object of the right class.
void CheckEachFile(Checking& checking) {
  for (const auto& [path, file] : checking.m_files) {
    if (path.starts_with("Texts/")) continue;
    if (file.Root().Find("type")) {
      const Ref<Asset> asset = checking.m_content.Load<Asset>(path);
      const auto* mesh = dynamic_cast<const Mesh*>(asset.Get());  // some meshes are loaded only when first used
      if (mesh && mesh->Data().m_positions.empty()) checking.Fail(path, "its .mesh file is missing or damaged");
    } else if (const std::unique_ptr<Node> tree = checking.m_content.Build(path)) {
      CheckBindings(checking, path, *tree);
    }
  }
}

void CollectTexts(const Json& json, std::set<std::string>& texts) {
  if (json.GetKind() == Json::String) texts.emplace(json.AsString().substr(0, json.AsString().find(':')));
  for (const Json& item : json.Items()) CollectTexts(item, texts);
  for (const auto [key, value] : json.Entries()) CollectTexts(value, texts);
}

/// Reports files that no other file refers to. They were forgotten, or their name is misspelt in another file.
void CheckEachFileIsUsed(Checking& checking) {
  std::set<std::string> mentioned;
  for (const auto& [path, file] : checking.m_files) CollectTexts(file.Root(), mentioned);
  for (const auto& [path, file] : checking.m_files) {
    if (BeginsWithOneOf(path, Unreferred) || BeginsWithOneOf(path, WireFolders) || mentioned.contains(path)) continue;
    checking.Fail(path, "nothing refers to this file");
  }
}

/// File names in these folders may contain only lower-case letters and digits, because the order of other names depends
/// on the sorting method.
void CheckWireFolders(Checking& checking) {
  for (const std::string_view folder : WireFolders) {
    const std::vector<std::string> paths = checking.m_content.PathsBelow(folder);
    if (paths.size() > MaxInSmallFolder && BeginsWithOneOf(folder, SmallWireFolders)) {
      checking.Fail(folder, "there are {0} files, more than {1}", paths.size(), MaxInSmallFolder);
    }
    std::set<std::string_view> names;
    for (const std::string& path : paths) {
      const std::string_view name = std::string_view(path).substr(path.rfind('/') + 1);
      if (name.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789") != name.npos) {
        checking.Fail(path, "file names in this folder may contain only lower-case letters and digits");
      }
      if (!names.insert(name).second) checking.Fail(path, "another file below {0} has the same name", folder);
    }
  }
}

/// The game server must be able to read the files that it shares with the client. It doesn't have the client's classes,
/// and skips those that ClientTypeNames lists.
void CheckForServer(Checking& checking) {
  Types serverTypes;
  AddEngineTypes(serverTypes);
  AddSharedTypes(serverTypes);
  serverTypes.Skip(ClientTypeNames());
  std::swap(g_types, serverTypes);
  Content content(checking.m_folder);
  content.AddFolder(checking.m_generated);
  for (const std::string& path : ContentTables::SharedPaths(content)) {
    checking.m_files.at(path).Root().Find("type") ? void(content.Load<Asset>(path)) : void(content.Build(path));
  }
  std::swap(g_types, serverTypes);
  for (const std::string& problem : content.Problems()) {
    if (std::ranges::count(checking.m_content.Problems(), problem)) continue;
    checking.Add({problem + " on the game server (classes of the client are listed in shared/ClientTypeNames.cpp)"});
  }
}

void CheckLayers(Checking& checking) {
  const Ref<Layers> layers = checking.m_content.Load<Layers>(Layers::File);
  for (size_t i = 0; layers && i < LayerInfo::Names.size(); ++i) {
    if (layers->Find(LayerInfo::Names[i]) != int(i)) {
      checking.Fail(Layers::File, "names: {0} must have index {1}", LayerInfo::Names[i], i);
    }
  }
}

/// Client and server both limit positions to the playable space, and identify zones by ids that are computed from their
/// names.
void CheckArena(Checking& checking, const ArenaSceneData& data, Node& scene) {
  if (!scene.Find<Arena>(In::Children)->PlayableSpace()) {
    checking.Fail(data.m_path, "GameplayArea must be a node with a disabled BoxCollider");
  }
  const auto blueprints = scene.FindAll<GameModeBlueprintBase>();
  for (const auto& listed : data.m_gameModeBluePrintDatas) {
    const GameModeType mode = listed.m_type;
    const auto isOfMode = [&](const auto& blueprint) { return blueprint->GetGameModeType() == mode; };
    if (std::ranges::none_of(blueprints, isOfMode)) checking.Fail(data.m_path, "there is no blueprint for {0}", mode);
  }
  std::set<uint32_t> ids;
  for (const auto& zone : scene.FindAll<BaseNetworkedMapIngredient>()) {
    const uint32_t id = zone->Identify().m_NetworkId.GetHashCode();
    if (id && ids.insert(id).second) continue;
    checking.Fail(data.m_path, "{0} needs another name, as its id is taken", zone->GetNode().Name());
  }
}

void CheckArenas(Checking& checking) {
  const Ref<AvailableScenesData> scenes = AvailableScenesData::GetOrLoadAsset(checking.m_content);
  if (!scenes) return;
  const auto fail = [&](std::string_view reason, std::string_view name) {
    checking.Fail(scenes->Path(), reason, name);
  };
  for (const ArenaSceneData& arena : scenes->ArenaScenesDatas()) {
    const std::unique_ptr<Node> scene = checking.m_content.Build(arena.m_path);
    if (scene && scene->Find<Arena>(In::Children)) {
      CheckArena(checking, arena, *scene);
    } else {
      fail("arenaScenesDatas: {0} is no scene with an Arena", arena.m_path);
    }
    for (const auto& subScene : arena.m_subSceneData) {
      if (!checking.m_content.Has(subScene.m_path)) fail("subSceneData: there is no scene {0}", subScene.m_path);
    }
  }
}

/// Every monitor needs an objective that belongs to a workshop, because the tutorial would never end otherwise.
void CheckTutorial(Checking& checking) {
  const auto workshops = checking.m_content.LoadAll<TutorialWorkshop>(GameModeTutorialWorkshopHandler::Folder);
  for (const Ref<BaseMonitor>& monitor : checking.m_content.LoadAll<BaseMonitor>("Tutorial")) {
    const auto* counting = dynamic_cast<const ObjectiveMonitor*>(monitor.Get());
    const auto hasIt = [&](const auto& workshop) {
      return std::ranges::count(workshop->m_Objectives, counting->m_ObjectiveData) > 0;
    };
    if (counting && std::ranges::none_of(workshops, hasIt)) {
      checking.Fail(monitor->Path(), "ObjectiveData is in no workshop");
    }
  }
}

void CheckTexts(Checking& checking) { checking.Add(CheckLines(checking.m_files)); }

/// The file of a screen must be named after its type. Parts of screens are in subfolders.
void CheckScreens(Checking& checking) {
  for (const std::string& path : checking.m_content.PathsBelow(ScreenTypeMap::Folder)) {
    const std::string_view name = std::string_view(path).substr(ScreenTypeMap::Folder.size());
    const bool isPart = name.find('/') != name.npos;
    if (isPart || !checking.m_content.Load<Node>(path)) continue;  // a file with errors has been reported already
    const std::optional<ScreenType> type = FromName<ScreenType>(name);
    if (!type || !ScreenTypeMap::GetValue(checking.m_content, *type).Screen) {
      checking.Fail(path, "a file here is named after a type in {0}, and has a screen on its root",
                    ScreenTypeMap::File);
    }
  }
}

void CheckCharacters(Checking& checking) { checking.Add(CheckCharactersAndAbilities(checking.m_content)); }

/// Every action must have a binding and a name that the player can read.
void CheckInput(Checking& checking) {
  if (!checking.m_content.Has(InputMap::File)) return;
  const Ref<InputMap> map = checking.m_content.Load<InputMap>(InputMap::File);
  if (!map) return;
  for (const InputAction& action : map->m_actions) {
    if (action.m_name.empty()) checking.Fail(InputMap::File, "action {0} has no name", action.m_id);
    if (!std::ranges::count(map->m_bindings, action.m_id, &InputBinding::m_action)) {
      checking.Fail(InputMap::File, "action {0} has no binding", action.m_id);
    }
  }
}

void CheckPart(Checking& checking, const Part& part, Presets slot) {
  if (!Part::IsPartCompatible(part.m_Parts, slot)) checking.Fail(part.Path(), "a preset for {0} has this part", slot);
  for (const auto& body : EnumNamesOf<BodyType>()) {
    if (!part.GetTemplate(BodyType(body.m_value)))
      checking.Fail(part.Path(), "it has no template for {0}", body.m_name);
  }
}

/// All parts of a preset must be valid, because a preset with one invalid part can't be worn at all.
void CheckPreset(Checking& checking, const Preset& preset) {
  int accessories = 0;
  for (const std::string& path : preset.m_PartsReference) {
    const Ref<Part> part = checking.m_content.Load<Part>(path);
    if (!part) {
      checking.Fail(preset.Path(), "{0} is no part", path);
      continue;
    }
    CheckPart(checking, *part, preset.m_PresetType);
    accessories += part->m_Parts == Parts::Accessories;
  }
  if (accessories > Preset::MaxAccessoriesByType(preset.m_PresetType)) {
    checking.Fail(preset.Path(), "it has {0} accessories, which are too many", accessories);
  }
}

void CheckCosmetics(Checking& checking) {
  const Ref<Manifest> bundles = checking.m_content.Load<Manifest>(BundleManager::File);
  if (!bundles) return;
  PlayerPresets defaults;
  defaults.Validate();
  for (const PlayerPreset* preset : {&defaults.m_Head, &defaults.m_Body, &defaults.m_Hands, &defaults.m_Feet}) {
    if (!bundles->PathOf(preset->m_BundleId).empty()) continue;
    checking.Fail(BundleManager::File, "everybody needs {0}", preset->m_BundleId);
  }
  for (const auto [id, path] : checking.m_files.at(std::string(BundleManager::File)).Root()["files"].Entries()) {
    if (!checking.m_content.Has(path.AsString())) checking.Fail(BundleManager::File, "{0} leads to no file", id);
  }
  for (const Ref<Preset>& preset : checking.m_content.LoadAll<Preset>("Cosmetics")) CheckPreset(checking, *preset);
}

/// Collects the names in sound handles. These are records with an "ID" and without any field that sound handles don't
/// have.
void CollectSoundNames(const Json& json, std::set<std::string>& names) {
  constexpr std::string_view Fields[] = {"ID", "groupID", "EventFlags", "MaxDistance", "IgnoreFlags"};
  bool isHandle = json["ID"].GetKind() == Json::String;
  for (const Json& item : json.Items()) CollectSoundNames(item, names);
  for (const auto [key, value] : json.Entries()) {
    CollectSoundNames(value, names);
    isHandle &= std::ranges::count(Fields, key) > 0;
  }
  if (isHandle && !json["ID"].AsString().empty()) names.emplace(json["ID"].AsString());
}

/// Sound banks must have their recordings, and must contain all sounds, parameters, buses and switch values that the
/// content names.
void CheckSounds(Checking& checking) {
  std::set<SoundId> provided;
  for (const Ref<SoundBank>& bank : checking.m_content.LoadAll<SoundBank>("Sounds")) {
    for (const SoundParameter& parameter : bank->m_parameters) provided.insert(parameter.m_name);
    for (const SoundBus& bus : bank->m_buses) provided.insert(bus.m_name);
    for (const SoundDefinition& sound : bank->m_sounds) {
      if (!provided.insert(sound.m_name).second) checking.Fail(bank->Path(), "the id of {0} is taken", sound.m_name);
      for (const SoundTake& take : sound.m_takes) {
        provided.insert(take.m_value);
        if (take.m_length > 0 && (take.m_file.empty() || checking.m_content.HasText(take.m_file + ".wav"))) continue;
        checking.Fail(bank->Path(), "a take of {0} lacks its length or its recording", sound.m_name);
      }
    }
  }
  for (const auto& [path, file] : checking.m_files) {
    std::set<std::string> names;
    CollectSoundNames(file.Root(), names);
    for (const std::string& name : names) {
      if (!provided.contains(name)) checking.Fail(path, "no sound bank has {0}", name);
    }
  }
}

constexpr void (*Checks[])(Checking&) = {
    CheckEachFile, CheckForServer, CheckEachFileIsUsed, CheckWireFolders, CheckLayers,     CheckArenas,   CheckTexts,
    CheckScreens,  CheckInput,     CheckCosmetics,      CheckSounds,      CheckCharacters, CheckTutorial,
};

}  // namespace

ContentCheck::ContentCheck(const std::string& folder, const std::string& generated) {
  Checking checking(folder, generated, m_faults);
  for (const auto check : Checks) check(checking);
  const auto& problems = checking.m_content.Problems();
  m_faults.insert(m_faults.begin(), problems.begin(), problems.end());

  m_summary = ContentTables(checking.m_content).ToString();
}

}  // namespace Zanter

#pragma once
#include "engine/content/Asset.h"
#include "engine/content/Files.h"
#include "engine/object/Node.h"
#include "engine/world/Routine.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace Engine {

struct ContentFile;
class NodePlan;
class Types;

/// Registers the asset classes of this folder.
void AddContentTypes(Types& types);

/// Loads the files that people author: assets, templates (prefabs), scenes and texts. A file is identified by its path
/// below the content folder, without extension: `content.Load<AbilityData>("Abilities/block")`. Paths must come from
/// the program or its files, never from the network or a player.
///
/// Loading the same path again returns the same object. For a missing or damaged file it returns null and logs file,
/// position and reason; other files are unaffected. Content must outlive the worlds that use it.
class Content {
public:
  /// Strict content rejects every file that has an error, and also reports required references that are empty. In
  /// tolerant content, a field with an error keeps its default.
  enum class Mode { Tolerant, Strict };
  explicit Content(std::string folder, Mode mode = Mode::Tolerant);
  ~Content();

  /// Adds a folder of generated files. If several folders contain a file with the same path, the file in the folder
  /// that was added first is used.
  void AddFolder(std::string folder);

  /// Loads an asset or a template. For a template, T is either Node or a component of its top node.
  template <class T> Ref<T> Load(std::string_view path) {
    Object* object = LoadObject(path);
    const Ref<T> found = Pick<T>(object);
    if (object && !found) ReportClass(path, typeid(T));
    return found;
  }

  /// Loads every T below a folder, in the order of PathsBelow. Client and server number assets in this order.
  template <class T> std::vector<Ref<T>> LoadAll(std::string_view folder) {
    std::vector<Ref<T>> all;
    for (const std::string& path : PathsOf(typeid(T), folder)) {
      if (Ref<T> found = Pick<T>(LoadObject(path))) all.push_back(found);
    }
    return all;
  }

  /// Reads an asset's file again and returns a new object, which the caller may change.
  template <class T> std::unique_ptr<T> Copy(const T& asset) {
    std::unique_ptr<Object> copy = LoadCopy(asset.Path());
    T* typed = dynamic_cast<T*>(copy.get());
    if (typed) static_cast<void>(copy.release());
    return std::unique_ptr<T>(typed);
  }

  /// Builds a new tree for a scene. Its callbacks run once it is added to a world. To build a template, use
  /// World::Instantiate.
  std::unique_ptr<Node> Build(std::string_view path);

  /// Reads and parses a file, and all files that it refers to, on another thread, so that loading it later doesn't
  /// delay a frame: `auto ready = content.Prepare(path); co_await ready;`
  Routine Prepare(std::string path);

  /// Returns the number of a layer that `Global/layers` defines, or nullopt if it isn't defined.
  std::optional<int> LayerOf(std::string_view name);

  /// Returns the unprocessed content of a file. Its name includes the extension: "Shaders/lit.glsl".
  std::optional<std::string> LoadText(std::string_view name) const;
  bool HasText(std::string_view name) const;
  /// Returns the location of such a file on disk, for reading it in parts. Empty if it isn't found.
  std::string Locate(std::string_view name) const;

  bool Has(std::string_view path) const;
  bool IsStrict() const { return m_mode == Mode::Strict; }
  /// Returns the paths of all JSON files below a folder, sorted by the bytes of their names, then of their paths.
  std::vector<std::string> PathsBelow(std::string_view folder) const;
  /// All errors so far, without repetitions: "Props/Door.json:3:12: Gate.delay: a number is expected, …".
  const std::vector<std::string>& Problems() const { return m_problems; }

private:
  friend class ContentReader;
  friend class NodePlan;
  friend class PlanReader;
  friend class TreeBuilder;

  template <class T> static Ref<T> Pick(Object* object) {
    auto* node = dynamic_cast<Node*>(object);
    if constexpr (std::same_as<T, Node>) {
      return node;
    } else {
      return node ? node->Find<T>() : Ref<T>(dynamic_cast<T*>(object));
    }
  }
  std::vector<std::string> PathsOf(const std::type_info& type, std::string_view folder);
  std::unique_ptr<Object> LoadCopy(std::string_view path);
  Object* LoadObject(std::string_view path);
  /// Stores the asset in `result` before its fields are read, as other files may refer back to it. Returns false if the
  /// file was rejected.
  bool MakeAsset(const ContentFile& file, std::unique_ptr<Object>& result);
  bool MakeTemplate(const ContentFile& file, std::unique_ptr<Object>& result);

  /// Returns null if there is no such file. Thread-safe.
  std::unique_ptr<ContentFile> Parse(std::string_view path) const;
  /// Returns null if there is no such file, or if it isn't valid JSON.
  ContentFile* Open(std::string_view path);
  const NodePlan* PlanOf(std::string_view path);
  /// Logs a problem, unless it was logged before.
  void Report(std::string problem);
  void ReportClass(std::string_view path, const std::type_info& wanted);
  /// Reports errors (one on each line). Returns false if the file must be rejected because of them.
  bool Accept(const ContentFile& file, const std::string& errors);

  /// Counts nested loads. When the outermost one ends, WhenLoaded is called for all objects that were loaded,
  /// referenced objects first.
  class Loading;

  /// Reads a file from the first folder that has it.
  Files::Contents Read(std::string_view name) const;

  std::vector<Files> m_folders;
  const Mode m_mode;
  std::map<std::string, std::unique_ptr<ContentFile>, std::less<>> m_files;
  std::vector<std::string> m_problems;
  int m_loading = 0;
  std::vector<Ref<Object>> m_loaded;
};

}  // namespace Engine

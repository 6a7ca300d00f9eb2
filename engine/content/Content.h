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

/// Registers the asset classes that come with content itself.
void AddContentTypes(Types& types);

/// Everything that people author: assets, templates, scenes and texts, one file each. A path leads to it from the
/// content folder, without ending: `content.Load<AbilityData>("Abilities/block")`. Only our own code and files choose
/// paths, never a text from outside.
///
/// The same path always gives the same object. What is missing or damaged gives none, and a log line that names file,
/// place and reason; it harms only itself. Content outlives the worlds that show it.
class Content {
public:
  /// Strict content refuses every file with an error in it, and also minds references that nobody filled. Otherwise a
  /// faulty field keeps its default.
  enum class Mode { Tolerant, Strict };
  explicit Content(std::string folder, Mode mode = Mode::Tolerant);
  ~Content();

  /// Adds what programs have made. Of two files with one path, that in the folder added first counts.
  void AddFolder(std::string folder);

  /// An asset; or a template, as its top node or as a component there.
  template <class T> Ref<T> Load(std::string_view path) {
    Object* object = LoadObject(path);
    const Ref<T> found = Pick<T>(object);
    if (object && !found) ReportClass(path, typeid(T));
    return found;
  }

  /// Every T below a folder, sorted by the bytes of its name. Client and server number assets by this order.
  template <class T> std::vector<Ref<T>> LoadAll(std::string_view folder) {
    std::vector<Ref<T>> all;
    for (const std::string& path : PathsOf(typeid(T), folder)) {
      if (Ref<T> found = Pick<T>(LoadObject(path))) all.push_back(found);
    }
    return all;
  }

  /// Reads an asset's file anew, for who wants to change it.
  template <class T> std::unique_ptr<T> Copy(const T& asset) {
    std::unique_ptr<Object> copy = LoadCopy(asset.Path());
    T* typed = dynamic_cast<T*>(copy.get());
    if (typed) copy.release();
    return std::unique_ptr<T>(typed);
  }

  /// A new tree that sleeps until a world gets it. For scenes; templates are built by World::Instantiate.
  std::unique_ptr<Node> Build(std::string_view path);

  /// Reads and parses a file on another thread, so that loading it later holds up no frame:
  /// `auto ready = content.Prepare(path); co_await ready;`
  Routine Prepare(std::string path);

  /// The number of a layer, by the name that `Global/layers` gives it.
  std::optional<int> LayerOf(std::string_view name);

  /// A file as it stands, whose name needs its ending: "Shaders/lit.glsl".
  std::optional<std::string> LoadText(std::string_view name) const;
  bool HasText(std::string_view name) const;
  /// Where such a file is, for who reads it piece by piece. Empty when there is none.
  std::string Locate(std::string_view name) const;

  bool Has(std::string_view path) const;
  bool IsStrict() const { return m_mode == Mode::Strict; }
  /// The files below a folder, sorted by the bytes of their names, then of their paths.
  std::vector<std::string> PathsBelow(std::string_view folder) const;
  /// Everything that was wrong so far, each once: "Props/Door.json:3:12: Gate.delay: a number is expected, …".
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
  /// Fills `place` before anything else, as other files may refer back to it. False when the file was refused.
  bool MakeAsset(const ContentFile& file, std::unique_ptr<Object>& place);
  bool MakeTemplate(const ContentFile& file, std::unique_ptr<Object>& place);

  /// None when there is no such file. Any thread.
  std::unique_ptr<ContentFile> Parse(std::string_view path) const;
  /// None also when the file isn't JSON.
  ContentFile* Open(std::string_view path);
  const NodePlan* PlanOf(std::string_view path);
  /// Tells a problem, unless it was told before.
  void Report(std::string problem);
  void ReportClass(std::string_view path, const std::type_info& wanted);
  /// False when these errors, a line each, make the file useless.
  bool Accept(const ContentFile& file, const std::string& errors);

  /// While one of these lives, something is being loaded. With the last one, all that has been loaded hears of it:
  /// first that to which others refer.
  class Loading;

  /// From the first folder that has it.
  Files::Contents Read(std::string_view name) const;

  std::vector<Files> m_folders;
  const Mode m_mode;
  std::map<std::string, std::unique_ptr<ContentFile>, std::less<>> m_files;
  std::vector<std::string> m_problems;
  int m_loading = 0;
  std::vector<Ref<Object>> m_loaded;
};

}  // namespace Engine

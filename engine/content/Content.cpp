#include "engine/content/Content.h"

#include "engine/content/ContentFile.h"
#include "engine/content/ContentReader.h"
#include "engine/content/Layers.h"
#include "engine/content/Loading.h"
#include "engine/content/Manifest.h"
#include "engine/content/Palette.h"
#include "engine/content/PlanReader.h"
#include "engine/content/TreeBuilder.h"
#include "engine/log/Log.h"
#include "engine/text/Format.h"
#include "engine/type/Types.h"

#include <algorithm>
#include <filesystem>
#include <set>
#include <sstream>

namespace Engine {
namespace {

namespace fs = std::filesystem;

std::string_view LastPart(std::string_view path) { return path.substr(path.rfind('/') + 1); }
std::string WithExtension(std::string_view path) { return std::string(path) + ".json"; }

/// Returns whether the path is in its normal form. A path such as "./Props/Door" would load the same file a second
/// time.
bool IsPlain(std::string_view path) { return fs::path(path).lexically_normal() == path; }

using PathSet = std::set<std::string, std::less<>>;

/// Collects all texts in a file that look like paths of content files.
void FindPaths(const Json& json, PathSet& paths) {
  for (const Json& item : json.Items()) FindPaths(item, paths);
  for (const auto [key, value] : json.Entries()) FindPaths(value, paths);
  const std::string_view path = json.AsString().substr(0, json.AsString().find(':'));
  if (path.find('/') != path.npos && path[0] != '/' && path[0] != '.') paths.emplace(path);
}

}  // namespace

void AddContentTypes(Types& types) { types.Module("Content").Add<Layers, Manifest, Palette>(); }

Content::Loading::~Loading() {
  if (--m_content.m_loading > 0) return;
  const auto loaded = std::exchange(m_content.m_loaded, {});
  for (const Ref<Object>& object : loaded) {
    try {
      if (object) object->WhenLoaded();
    } catch (...) { LogCurrentException(); }
  }
}

std::optional<std::string> Asset::LoadBeside(std::string_view extension) const {
  const std::string name = m_path + std::string(extension);
  return m_content && m_content->HasText(name) ? m_content->LoadText(name) : std::nullopt;
}

Content::Content(std::string folder, Mode mode) : m_mode(mode) { AddFolder(std::move(folder)); }
Content::~Content() = default;

void Content::AddFolder(std::string folder) { m_folders.emplace_back(std::move(folder), Files::Access::ReadOnly); }

// Files

bool Content::Has(std::string_view path) const {
  return m_files.contains(path) || (IsPlain(path) && HasText(WithExtension(path)));
}

bool Content::HasText(std::string_view name) const {
  return std::ranges::any_of(m_folders, [&](const Files& folder) { return folder.Has(name); });
}

std::string Content::Locate(std::string_view name) const {
  const auto folder = std::ranges::find_if(m_folders, [&](const Files& files) { return files.Has(name); });
  return folder == m_folders.end() ? "" : folder->PathOf(name);
}

Files::Contents Content::Read(std::string_view name) const {
  Files::Contents file;
  for (const Files& folder : m_folders) {
    file = folder.Read(name);
    if (!file.m_isMissing) break;
  }
  return file;
}

std::optional<std::string> Content::LoadText(std::string_view name) const {
  Files::Contents file = Read(name);
  if (file) return std::move(file.m_bytes);
  Log(LogKind::Warning, Format("can't read the content file {0}: {1}", name, file.m_error));
  return {};
}

std::vector<std::string> Content::PathsBelow(std::string_view folder) const {
  std::vector<std::string> paths;
  for (const Files& files : m_folders) {
    std::error_code error;  // a missing folder counts as empty
    const std::string root = files.PathOf(folder.empty() ? "." : folder);
    fs::recursive_directory_iterator entry(root, error);
    for (; entry != fs::recursive_directory_iterator(); entry.increment(error)) {
      if (entry->path().extension() != ".json" || !entry->is_regular_file(error)) continue;
      const fs::path path = folder / entry->path().lexically_relative(root).replace_extension();
      paths.push_back(path.lexically_normal().string());
    }
  }
  std::sort(paths.begin(), paths.end(), [](const std::string& a, const std::string& b) {
    return std::pair(LastPart(a), std::string_view(a)) < std::pair(LastPart(b), std::string_view(b));
  });
  paths.erase(std::unique(paths.begin(), paths.end()), paths.end());
  return paths;
}

std::unique_ptr<ContentFile> Content::Parse(std::string_view path) const {
  Files::Contents file = Read(WithExtension(path));
  return file && IsPlain(path) ? std::make_unique<ContentFile>(std::string(path), std::move(file.m_bytes)) : nullptr;
}

ContentFile* Content::Open(std::string_view path) {
  auto known = m_files.find(path);
  if (known == m_files.end()) {
    std::unique_ptr<ContentFile> file = Parse(path);
    if (!file) {
      Report(WithExtension(path) + ": there is no such file");
      return nullptr;
    }
    known = m_files.emplace(path, std::move(file)).first;
  }
  ContentFile& file = *known->second;
  const std::string& error = file.m_document->Error();
  if (!error.empty()) Report(WithExtension(path) + ":" + error);
  return error.empty() ? &file : nullptr;
}

/// Prepares the file, then all files that it refers to, and so on. Each level is one task on the other thread.
Routine Content::Prepare(std::string path) {
  struct Round {
    std::vector<std::unique_ptr<ContentFile>> m_files;
    PathSet m_named;
  };
  PathSet paths;
  paths.insert(std::move(path));
  while (true) {
    std::erase_if(paths, [this](const std::string& each) { return m_files.contains(each); });
    if (paths.empty()) break;
    auto parsing = Background([this, paths] {
      Round round;
      for (const std::string& each : paths) {
        std::unique_ptr<ContentFile> file = Parse(each);
        if (!file) continue;
        const Json& root = file->m_document->Root();
        // A manifest lists files that are loaded on demand.
        if (root["type"].AsString() != "Manifest") FindPaths(root, round.m_named);
        round.m_files.push_back(std::move(file));
      }
      return round;
    });
    auto round = co_await parsing;
    for (auto& file : round.m_files) m_files.try_emplace(file->m_path, std::move(file));
    paths = std::move(round.m_named);
  }
}

std::optional<int> Content::LayerOf(std::string_view name) {
  const Ref<Layers> layers = Has(Layers::File) ? Load<Layers>(Layers::File) : nullptr;
  return layers ? layers->Find(name) : std::nullopt;
}

void Content::Report(std::string problem) {
  if (std::find(m_problems.begin(), m_problems.end(), problem) != m_problems.end()) return;
  Log(LogKind::Warning, problem);
  m_problems.push_back(std::move(problem));
}

void Content::ReportClass(std::string_view path, const std::type_info& wanted) {
  Report(Format("{0}: this isn't a {1}", WithExtension(path), ClassName(wanted)));
}

bool Content::Accept(const ContentFile& file, const std::string& errors) {
  std::istringstream lines(errors);
  for (std::string line; std::getline(lines, line);) Report(WithExtension(file.m_path) + ":" + line);
  return errors.empty() || m_mode == Mode::Tolerant;
}

// Objects

Object* Content::LoadObject(std::string_view path) {
  using State = ContentFile::State;
  const Loading loading(*this);
  ContentFile* file = Open(path);
  if (!file) return nullptr;
  if (file->m_loading == State::None) {
    file->m_loading = State::InProgress;
    const bool isMade = file->IsAsset() ? MakeAsset(*file, file->m_object) : MakeTemplate(*file, file->m_object);
    isMade ? file->Shorten() : file->m_object.reset();
    file->m_loading = isMade ? State::Done : State::Rejected;
  }
  return file->m_object.get();
}

bool Content::MakeAsset(const ContentFile& file, std::unique_ptr<Object>& result) {
  const Json& record = file.m_document->Root();
  if (g_types.IsSkipped(record["type"].AsString())) return false;
  const TypeInfo* type = g_types.Find(record["type"].AsString());
  const bool isAsset = type && !type->GetAttributes().Find<ComponentKind>();
  ContentReader reader(*this, file);
  if (isAsset) result = type->Make<Object>();
  if (result) {
    if (auto* asset = dynamic_cast<Asset*>(result.get())) {
      asset->m_path = file.m_path;
      asset->m_content = this;
    }
    reader.ReadFields(record, *type, dynamic_cast<void*>(result.get()), {"type"});
    m_loaded.push_back(result.get());
  } else {
    reader.Fail(record, Format("there is no asset class called \"{0}\"", record["type"].AsString()));
  }
  return Accept(file, reader.Errors()) && result;
}

bool Content::MakeTemplate(const ContentFile& file, std::unique_ptr<Object>& result) {
  const NodePlan* plan = PlanOf(file.m_path);
  if (!plan) return false;
  TreeBuilder builder(*this);
  std::unique_ptr<Node> tree = builder.Make(*plan);
  const Node& root = *tree;
  result = std::move(tree);
  return builder.Fill(root);
}

std::unique_ptr<Object> Content::LoadCopy(std::string_view path) {
  const Loading loading(*this);
  const ContentFile* file = Open(path);
  const std::unique_ptr<ContentFile> unshortened = file && file->m_isShortened ? Parse(path) : nullptr;
  if (file && file->m_isShortened) file = unshortened.get();
  std::unique_ptr<Object> copy;
  if (file && !MakeAsset(*file, copy)) copy.reset();
  return copy;
}

const NodePlan* Content::PlanOf(std::string_view path) {
  using State = ContentFile::State;
  ContentFile* file = Open(path);
  if (!file) return nullptr;
  if (file->IsAsset()) Report(WithExtension(path) + ": this isn't a template");
  if (file->m_planning == State::InProgress) {
    Report(WithExtension(path) + ": this template uses itself");
    file->m_planning = State::Rejected;
  }
  if (file->m_planning == State::None && !file->IsAsset()) {
    file->m_planning = State::InProgress;
    file->m_plan.m_name = LastPart(path);
    PlanReader reader(*this, *file);
    reader.Read(file->m_document->Root(), 0, file->m_plan);
    const bool isAccepted = Accept(*file, reader.Errors()) && file->m_planning == State::InProgress;
    file->m_planning = isAccepted ? State::Done : State::Rejected;
  }
  return file->m_planning == State::Done ? &file->m_plan : nullptr;
}

std::unique_ptr<Node> Content::Build(std::string_view path) {
  const Loading loading(*this);
  const NodePlan* plan = PlanOf(path);
  if (!plan) return nullptr;
  TreeBuilder builder(*this);
  std::unique_ptr<Node> tree = builder.Make(*plan);
  return builder.Fill(*tree) ? std::move(tree) : nullptr;
}

std::vector<std::string> Content::PathsOf(const std::type_info& type, std::string_view folder) {
  const TypeInfo* wanted = g_types.Find(type);
  const bool mayBeNode = !wanted || !wanted->FindBase(typeid(Asset));
  std::vector<std::string> paths = PathsBelow(folder);
  std::erase_if(paths, [&](const std::string& path) {
    const ContentFile* file = Open(path);
    if (!file || !file->IsAsset()) return !file || !mayBeNode;
    const TypeInfo* found = g_types.Find(file->m_document->Root()["type"].AsString());
    return !found || !found->FindBase(type);
  });
  return paths;
}

}  // namespace Engine

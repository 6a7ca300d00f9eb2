#pragma once
#include "base/binding/BaseModelView.h"
#include "client/root/ClientTypes.h"
#include "client/ui/binding/tables/GalleryDataManager.h"
#include "engine/app/TestApp.h"
#include "engine/canvas/core/Canvas.h"
#include "engine/canvas/text/Label.h"
#include "engine/log/LogListener.h"
#include "engine/type/Types.h"

#include <gmock/gmock.h>
#include <unistd.h>
#include <fstream>

/// A world with a canvas, the gallery's data manager, and templates that are defined in the tests.
class BindingFixture : public testing::Test {
protected:
  using FileTexts = std::map<std::string, std::string>;

  /// Scenes must exist before the program starts.
  explicit BindingFixture(const FileTexts& scenes = {}) : m_app({.m_content = FolderWith(scenes)}) {
    Zanter::AddClientTypes(Engine::g_types);
    m_app.GetContent().AddFolder("content");
    Zanter::Loomark::Initalisation::CreateLoomarkController(m_world);
    m_canvas->Add<Engine::Canvas>();
    m_data = m_injector.InitiateObject<Zanter::GalleryDataManager>();
    AddLogListener(m_listener);
  }
  ~BindingFixture() override {
    RemoveLogListener(m_listener);
    std::filesystem::remove_all(m_folder);
  }

  void Write(const std::string& path, std::string_view json) const {
    const std::filesystem::path file = m_folder / (path + ".json");
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file) << json;
  }
  /// Instantiates a template on the canvas, and runs `frames` frames so that it starts.
  Engine::Ref<Engine::Node> Show(std::string_view json, int frames = 1) {
    const std::string path = "Test" + std::to_string(++m_files);
    Write(path, json);
    const auto tree = m_world.Adopt(m_app.GetContent().Build(path), {m_canvas});
    EXPECT_THAT(m_app.GetContent().Problems(), testing::IsEmpty());
    m_app.RunFrames(frames);
    return tree;
  }
  /// Creates a node with a model view and these components.
  Engine::Ref<Engine::Node> ShowBound(const std::string& components) {
    return Show(R"({ "name": "bound", "components": [ { "type": "RectTransform" }, { "type": "BaseModelView" }, )" +
                components + "] }");
  }
  static std::string TextOn(const Engine::Ref<Engine::Node>& node) { return node->Find<Engine::Label>()->Text(); }

  const std::filesystem::path m_folder = testing::TempDir() + "binding-" + std::to_string(getpid());
  Engine::TestApp m_app;
  Engine::World& m_world = m_app.GetWorld();
  Engine::Ref<Engine::Node> m_canvas = m_world.Create("canvas");
  Zanter::Loomark::DependencyInjector& m_injector = Zanter::Loomark::DependencyInjector::instance();
  Engine::Ref<Zanter::GalleryDataManager> m_data;
  std::string m_log;  // all lines that were logged

private:
  std::filesystem::path FolderWith(const FileTexts& files) const {
    for (const auto& [path, json] : files) Write(path, json);
    return m_folder;
  }

  const Engine::LogListener m_listener = [this](const Engine::LogEntry& entry) { m_log += entry.m_text + "\n"; };
  int m_files = 0;
};

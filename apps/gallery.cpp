// Shows all components that screens consist of, with one page for each file in content/Gallery.
//
//     build/dev/gallery                        opens a window, which accepts mouse, touch, arrow keys and gamepads
//     build/dev/gallery --picture page.png     saves a picture and a text dump of each page: page-Buttons.png, …
//     build/dev/gallery --frames 90 --input script.txt --picture end.png     plays an input script and saves the last
//     frame
//
// To add a page, add a file. A page that needs code has a component for it. If a page has a child "Cameras", it is a
// scene of its own, which these cameras show on the whole screen.
#include "apps/common/Usage.h"
#include "client/root/ClientTypes.h"
#include "client/ui/binding/tables/GalleryDataManager.h"
#include "engine/app/App.h"
#include "engine/app/Dump.h"
#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/drawing/Painter.h"
#include "engine/canvas/text/Label.h"
#include "engine/canvas/widgets/Widget.h"
#include "engine/particles/Particles.h"
#include "engine/render/Renderer.h"
#include "engine/type/Types.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

#include <cstdio>
#include <fstream>

using namespace Engine;

namespace {

class Gallery {
public:
  explicit Gallery(App& app) : m_app(app), m_pages(app.GetContent().PathsBelow("Gallery")) {
    m_app.GetWorld().SceneAdded().Add(Bind<&Gallery::Fill>(this));
    m_app.GetWorld().At(FramePhase::Input).Add(Bind<&Gallery::Steer>(this));
  }

  const std::vector<std::string>& Pages() const { return m_pages; }

  void Show(const std::string& page) {
    // Destroyed immediately, because there can only be one update loop and the old page may have it.
    DestroyNow(m_shown);
    std::unique_ptr<Node> tree = m_app.GetContent().Build(page);
    const bool isStage = bool(tree->Child("Cameras"));
    m_pageParent->Child("../background")->SetActive(!isStage);
    m_shown = m_app.GetWorld().Adopt(std::move(tree), {.m_parent = isStage ? nullptr : m_pageParent});
    // Starts effects in the middle, as if they had been playing for a while.
    for (const Ref<Particles>& effect : m_shown->FindAll<Particles>()) effect->Simulate(3);
  }

private:
  void Fill(Ref<Scene> scene) {
    m_pageParent = scene->Root().Child("canvas/page");
    Node& menu = *scene->Root().Child("canvas/menu");
    for (const std::string& page : m_pages) {
      const Ref<Node> button = m_app.GetWorld().Adopt(m_app.GetContent().Build("Templates/Widgets/Button"), {&menu});
      button->Find<RectTransform>()->m_size.y = 24;
      button->SetName("btn" + page.substr(page.rfind('/') + 1));
      button->Find<Label>(In::Children)->SetText(page.substr(page.rfind('/') + 1));
      button->Find<Button>()->m_clicked.Add(Bind(this, [this, page] { Show(page); }));
    }
    Show(m_pages.front());
  }

  /// Moves the selection with any gamepad and the arrow keys. A game would use its actions for this
  /// (Selection::m_actions).
  void Steer() {
    const Input& input = m_app.GetInput();
    const auto axis = [&](Element stick, Element less, Element more, Element key, Element otherKey) {
      return input.Value(stick) + input.Value(more) - input.Value(less) + input.Value(otherKey) - input.Value(key);
    };
    const Vec2 push{axis(Element::PadLeftX, Element::PadLeft, Element::PadRight, Element::Left, Element::Right),
                    axis(Element::PadLeftY, Element::PadDown, Element::PadUp, Element::Down, Element::Up)};
    Selection& selection = Canvases::Of(m_app.GetWorld()).m_selection;
    selection.Push(push, m_app.GetClock().Now());
    const bool confirms = input.Value(Element::PadA) != 0 || input.Value(Element::Enter) != 0;
    if (confirms && !m_didConfirm) selection.Submit();
    m_didConfirm = confirms;
  }

  App& m_app;
  const std::vector<std::string> m_pages;
  Ref<Node> m_pageParent, m_shown;
  bool m_didConfirm = false;
};

bool Save(const std::filesystem::path& file, std::string_view bytes) {
  const bool isSaved = bool(std::ofstream(file, std::ios::binary) << bytes);
  isSaved ? std::printf("%s\n", file.c_str()) : std::fprintf(stderr, "can't write %s\n", file.c_str());
  return isSaved;
}

int SavePages(App& app, Gallery& gallery) {
  app.GetScenes().Load("Gallery");
  while (!app.GetScenes().Find("Gallery")) app.Frame();
  const std::filesystem::path name = app.Options().m_picture;
  for (const std::string& page : gallery.Pages()) {
    gallery.Show(page);
    const double underWay = app.GetClock().Now() + 0.5;  // lets animations finish
    for (int i = 0; i < 3 || app.GetClock().Now() < underWay; ++i) app.Frame();
    std::filesystem::path file = name;
    file.replace_filename(name.stem().string() + "-" + page.substr(page.rfind('/') + 1) + ".png");
    const std::optional<Picture> picture = Renderer::Of(app.GetWorld()).Capture();
    const Buffer png = WritePng(picture ? *picture : PaintAll(Canvases::Of(app.GetWorld())));
    if (!Save(file, TextOf(png)) || !Save(file.replace_extension("txt"), Dump(app.GetWorld()))) return 1;
  }
  return 0;
}

}  // namespace

int main(int count, char** arguments) {
  const auto options = AppOptions::Parse({arguments + 1, arguments + count});
  if (const auto code = PrintUsage(options, "gallery")) return *code;
  App app(options);
  Zanter::AddClientTypes(g_types);
  Zanter::Loomark::Initalisation::CreateLoomarkController(app.GetWorld());
  Zanter::Loomark::LoomarkController::UseCompiledBinder(std::make_unique<Zanter::GalleryBinders>());
  using Tessaryn::Localization::LocalizationDBData;
  Zanter::LocalizationDB::SetDBData(app.GetContent().Load<LocalizationDBData>(LocalizationDBData::File));
  Zanter::LocalizationDB::RefreshCache(app.GetWorld());
  Gallery gallery(app);
  const bool savesPages = !options.m_picture.empty() && options.m_frames == 0;
  return savesPages ? SavePages(app, gallery) : app.Run("Gallery");
}

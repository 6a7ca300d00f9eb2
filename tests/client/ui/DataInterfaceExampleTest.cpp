// The example of base/binding/README.md: its classes, and a test that shows its template with them.
#include "engine/canvas/widgets/Widget.h"
#include "tests/common/BindingFixture.h"
#include "tests/common/Documents.h"

using namespace Zanter;

namespace {

class IScore : public virtual Loomark::IBaseDataManager {
public:
  virtual int Points() const = 0;
  virtual std::string_view TeamName(int team) const = 0;
  virtual Loomark::LMVoid Restart() = 0;  // an action; `void` will do as well

  // The one list: descriptor, getters and rows of the table all come from it (base/binding/DataInterface.h).
  static void Describe(Schema<IScore>& schema) {
    Loomark::Bindable<&IScore::Points, &IScore::TeamName, &IScore::Restart>(schema);
  }
};

class Score : public Loomark::BaseDataManager, public IScore {
public:
  explicit Score(bool fillParameters) : BaseDataManager(fillParameters) {}

  int Points() const override { return m_points; }
  std::string_view TeamName(int team) const override { return team == 0 ? "Falcons" : "Comets"; }
  Loomark::LMVoid Restart() override { return SetPoints(0); }

  Loomark::LMVoid SetPoints(int points) {
    SetAndAnnounce<&IScore::Points>(m_points, points);  // or CallOnChanged<&IScore::Points>()
    return {};
  }

private:
  int m_points = 0;
};

class DataInterfaceExample : public BindingFixture {
protected:
  DataInterfaceExample() { g_types.Add<IScore, Score>(); }
};

TEST_F(DataInterfaceExample, ShowsItsValuesAndAnswersItsButton) {
  const std::string readme = "base/binding/README.md";
  EXPECT_THAT(TextOf("tests/client/ui/DataInterfaceExampleTest.cpp"),
              testing::HasSubstr(CodeBlocks(readme, "cpp").at(0)));

  const Ref<Score> score = m_injector.InitiateObject<Score>();
  const Ref<Node> page = Show(CodeBlocks(readme, "json").at(0));
  const Ref<Node> points = page->Children().at(0).get(), cheer = page->Children().at(1).get(),
                  restart = page->Children().at(2).get(), team = page->Children().at(3).get();
  EXPECT_FALSE(cheer->IsActive());
  score->SetPoints(3);
  team->Find<Loomark::KeyBoundModelView>()->SetKey(1);
  m_app.RunFrames(1);
  EXPECT_EQ(TextOn(points), "3");
  EXPECT_EQ(TextOn(team), "Comets");
  EXPECT_TRUE(cheer->IsActive());
  restart->Find<Button>()->Click();
  EXPECT_EQ(score->Points(), 0);
}

}  // namespace

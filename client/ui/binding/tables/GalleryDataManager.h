/*
 * Provides the gallery with sample data and with the lookups to display it. The interface names
 * what a page can bind, and the manager implements it with a few fields, from which Health and
 * Marker are derived. The setters are the way to change those fields, because they also notify the
 * bindings. GalleryBinders widens the set of types that reach the binders.
 */
#pragma once
#include "client/ui/binding/tables/CompiledBinders.h"
#include "shared/ui_toolkit/data/FontStyles.h"

namespace Zanter {
using namespace Engine;

/// Values that the gallery's pages about binders display. Also serves as the example to copy for a new data interface.
class IGalleryDataManager : public virtual Loomark::IBaseDataManager {
public:
  virtual int Points() const = 0;
  virtual float Health() const = 0;
  virtual bool IsReady() const = 0;
  virtual std::string_view PlayerName() const = 0;
  virtual std::string_view TeamName(int team) const = 0;
  virtual Colour TeamColor(int team) const = 0;
  virtual FontStyles TeamFontStyle(int team) const = 0;
  virtual Vec2 Marker() const = 0;
  virtual Ref<Loomark::LMEventRegister> Scored() = 0;

  // Actions return LMVoid instead of void, so they have a type that a binder can request through
  // GetLMVoidValue.
  virtual Loomark::LMVoid AddPoint() = 0;
  virtual Loomark::LMVoid SetPoints(int points) = 0;
  virtual Loomark::LMVoid SetReady(bool isReady) = 0;
  virtual Loomark::LMVoid SetPlayerName(std::string_view name) = 0;

  static void Describe(Schema<IGalleryDataManager>&);
};

class GalleryDataManager : public Loomark::BaseDataManager, public IGalleryDataManager {
public:
  explicit GalleryDataManager(bool fillParameters = true) : BaseDataManager(fillParameters) {}

  int Points() const override { return m_points; }
  // The cast comes before the division; with integers, 3 / 10 would be 0 instead of 0.3. Nothing
  // limits the result, so 12 points give 1.2.
  float Health() const override { return float(m_points) / 10; }
  bool IsReady() const override { return m_isReady; }
  // The view refers to m_playerName, so it may no longer be valid after SetPlayerName.
  std::string_view PlayerName() const override { return m_playerName; }
  // Even numbers, including 0, are the Falcons and odd ones the Comets. A negative odd number has
  // a remainder of -1, which also counts as true. TeamColor and TeamFontStyle use the same test,
  // so the three agree for a given team.
  std::string_view TeamName(int team) const override { return team % 2 ? "Comets" : "Falcons"; }
  Colour TeamColor(int team) const override { return team % 2 ? Colour{1, 0.3f, 0.3f} : Colour{0.3f, 0.6f, 1}; }
  FontStyles TeamFontStyle(int team) const override { return team % 2 ? FontStyles::Italic : FontStyles::Bold; }
  // Moves in proportion to the points: 3 points give {60, 18}, and 0 points the origin.
  Vec2 Marker() const override { return Vec2{20, 6} * float(m_points); }
  // Refers to the same register that AddPoint invokes, so its listeners hear each added point.
  Ref<Loomark::LMEventRegister> Scored() override { return &m_scored; }

  Loomark::LMVoid AddPoint() override;
  Loomark::LMVoid SetPoints(int points) override;
  Loomark::LMVoid SetReady(bool isReady) override;
  Loomark::LMVoid SetPlayerName(std::string_view name) override;

  static void Describe(Schema<GalleryDataManager>& s) { s.Annotate(Loomark::LMMock()); }

private:
  // Before any setter runs, this start value yields a Health of 0.3.
  int m_points = 3;
  bool m_isReady = true;
  std::string m_playerName = "Robin";
  Loomark::LMEventRegister m_scored;
};

/// Additionally returns sample values for the types that the game itself doesn't bind, so that the gallery can show
/// their binders.
class GalleryBinders : public Loomark::CompiledBinders {
public:
  using Data = Loomark::DynamicData;
  using Register = Ref<Loomark::LMEventRegister>;

  // These four replace the empty results of the base class with a lookup. Timers, objects and
  // nodes aren't overridden and stay empty.
  Ref<Texture> GetTextureValue(Slot member, Data data) override { return Row<Ref<Texture>>(member, data); }
  Register GetLMEventRegisterValue(Slot member, Data data) override { return Row<Register>(member, data); }
  Ref<Font> GetFontAssetValue(Slot member, Data data) override { return Row<Ref<Font>>(member, data); }
  Vec2 GetVector2Value(Slot member, Data data) override { return Row<Vec2>(member, data); }
};

}  // namespace Zanter

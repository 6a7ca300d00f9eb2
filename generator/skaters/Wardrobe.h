#pragma once
#include "generator/skaters/Body.h"

#include <optional>

namespace Generator {

/// A body and the clothes that were put on it.
class Mannequin {
public:
  Mannequin(const Build& build, Detail detail);

  const Build& GetBuild() const { return m_build; }
  /// Returns a pen that draws on the clothes.
  Pen GetPen() { return {m_worn, m_detail}; }
  /// Adds cloth that follows the skin, wherever `paintAt` returns a paint. `thickness` returns metres.
  void Cover(const std::function<std::optional<Paint>(const BodyPoint&)>& paintAt,
             const std::function<float(const BodyPoint&)>& thickness);
  void CoverFingers(Paint paint, bool isShort);

  /// Returns only the clothes.
  const Surface& Worn() const { return m_worn; }
  /// Returns the clothes together with the visible parts of the body.
  Surface Dressed() const;

private:
  const Build& m_build;
  const Detail m_detail;
  const Surface m_skin;
  std::vector<bool> m_isCovered;  // one element for each quad of the skin
  bool m_areFingersCovered = false;
  Surface m_worn;
};

/// A piece of clothing or equipment.
struct Garment {
  const char* m_name;
  const char* m_kind;  // name in the game's enum Parts
  void (*m_putOn)(Mannequin&);
  bool m_isFitted;             // if true, each build has its own mesh; otherwise all share one
  const char* m_mainMaterial;  // material of its first slot when it is worn by itself
};
std::span<const Garment> Garments();

}  // namespace Generator

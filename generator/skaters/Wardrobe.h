#pragma once
#include "generator/skaters/Body.h"

#include <optional>

namespace Generator {

/// A body, and what is put on it.
class Mannequin {
public:
  Mannequin(const Build& build, Detail detail);

  const Build& GetBuild() const { return m_build; }
  /// Draws on what is worn.
  Pen GetPen() { return {m_worn, m_detail}; }
  /// Cloth that follows the skin, wherever `paintAt` has a paint for it; `thickness` is in metres.
  void Cover(const std::function<std::optional<Paint>(const Spot&)>& paintAt,
             const std::function<float(const Spot&)>& thickness);
  void CoverFingers(Paint paint, bool isShort);

  /// Only the clothes.
  const Surface& Worn() const { return m_worn; }
  /// With as much of the body as they leave to be seen.
  Surface Dressed() const;

private:
  const Build& m_build;
  const Detail m_detail;
  const Surface m_skin;
  std::vector<bool> m_isCovered;  // by quad of the skin
  bool m_areFingersCovered = false;
  Surface m_worn;
};

/// One piece of clothing or equipment.
struct Garment {
  const char* m_name;
  const char* m_kind;  // as the game's Parts
  void (*m_putOn)(Mannequin&);
  bool m_isFitted;             // cut for each build; otherwise one fits all
  const char* m_mainMaterial;  // for its first stuff, when it is worn by itself
};
std::span<const Garment> Garments();

}  // namespace Generator

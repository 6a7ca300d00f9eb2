#pragma once
#include "engine/type/Schema.h"

#include <string>
#include <string_view>

namespace Zanter {
using namespace Engine;

struct InventoryItem;

/// What a skater can put on. `Full` is a whole outfit and takes the place of the others.
enum class Presets : int32_t { Head, Body, Hands, Feet, Full };

enum class BodyType : int32_t { AverageFemale, ChubbyFemale, SkinnyFemale, AverageMale, ChubbyMale, SkinnyMale };

/// One equipped item: what it is in the inventory, and the bundle that its look is loaded from. Empty texts mean none.
struct PlayerPreset {
  std::string m_ItemId, m_BundleId;

  void CopyTo(PlayerPreset& destination) const { destination = *this; }
  void Reset() { *this = {}; }
  bool IsValid() const { return !m_ItemId.empty() && !m_BundleId.empty(); }

  template <class Packet> void Serialize(Packet& packet) {
    packet.SerializeString(m_ItemId);
    packet.SerializeString(m_BundleId);
  }
  static void Describe(Schema<PlayerPreset>& schema);
};

struct PlayerPresets {
  // What a player wears who has chosen nothing. The store's catalogue lists these items.
  static constexpr std::string_view DefaultHeadBundleId = "PS_Head_Default";
  static constexpr std::string_view DefaultBodyBundleId = "PS_Body_Default";
  static constexpr std::string_view DefaultHandsBundleId = "PS_Hands_Default";
  static constexpr std::string_view DefaultFeetBundleId = "PS_Feet_Default";
  static constexpr std::string_view DefaultHeadItemId = "00000000-0000-4000-8000-000000000001";
  static constexpr std::string_view DefaultBodyItemId = "00000000-0000-4000-8000-000000000002";
  static constexpr std::string_view DefaultHandsItemId = "00000000-0000-4000-8000-000000000003";
  static constexpr std::string_view DefaultFeetItemId = "00000000-0000-4000-8000-000000000004";

  PlayerPreset m_Head, m_Body, m_Hands, m_Feet, m_Full;

  void CopyTo(PlayerPresets& destination) const { destination = *this; }
  /// None for what is no slot.
  PlayerPreset* GetPreset(Presets slot);
  /// A whole outfit is to be loaded.
  bool IsFull() const { return !m_Full.m_BundleId.empty(); }

  /// Fills the slots without a bundle, but for the outfit's.
  void Validate();
  /// A single piece takes the outfit off.
  void Equip(Presets slot, const PlayerPreset& item);
  /// Into the slot that the store's item names; nothing happens while that hasn't been looked up.
  void Equip(const InventoryItem& item);
  // Beneath an outfit nothing counts as equipped.
  bool IsEquiped(const InventoryItem& item) const;
  bool IsItemEquiped(std::string_view itemId) const { return IsEquiped(&PlayerPreset::m_ItemId, itemId); }
  bool IsBundleEquiped(std::string_view bundleId) const { return IsEquiped(&PlayerPreset::m_BundleId, bundleId); }

  template <class Packet> void Serialize(Packet& packet) {
    for (PlayerPreset* preset : {&m_Head, &m_Body, &m_Hands, &m_Feet, &m_Full}) preset->Serialize(packet);
  }
  static void Describe(Schema<PlayerPresets>& schema);

private:
  bool IsEquiped(std::string PlayerPreset::*field, std::string_view id) const;
};

struct PlayerPhysicalAspect {
  Zanter::BodyType m_BodyType = BodyType::AverageFemale;

  void CopyTo(PlayerPhysicalAspect& destination) const { destination = *this; }

  template <class Packet> void Serialize(Packet& packet) {
    auto number = int32_t(m_BodyType);
    packet.SerializeInt(number);
    m_BodyType = Zanter::BodyType(number);  // whoever dresses the model sees whether there is such a body
  }
  static void Describe(Schema<PlayerPhysicalAspect>& schema);
};

/// How a player's skater looks. It is stored in the profile, and every spawn record carries it.
struct PlayerCustom {
  PlayerPresets m_Presets;
  PlayerPhysicalAspect m_PhysicalAspect;

  void CopyTo(PlayerCustom& destination) const { destination = *this; }

  template <class Packet> void Serialize(Packet& packet) {
    m_Presets.Serialize(packet);
    m_PhysicalAspect.Serialize(packet);
  }
  static void Describe(Schema<PlayerCustom>& schema);
};

}  // namespace Zanter

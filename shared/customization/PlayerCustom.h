#pragma once
#include "engine/type/Schema.h"

#include <string>
#include <string_view>

namespace Zanter {
using namespace Engine;

struct InventoryItem;

/// The slots of a skater's clothing. `Full` is a complete outfit that replaces the other slots.
enum class Presets : int32_t { Head, Body, Hands, Feet, Full };

enum class BodyType : int32_t { AverageFemale, ChubbyFemale, SkinnyFemale, AverageMale, ChubbyMale, SkinnyMale };

/// An equipped item: its id in the inventory, and the id of the bundle with its model. Empty strings mean no item.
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
  // Items of a player who hasn't chosen any. They are part of the store's catalogue.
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
  /// Returns null for an invalid slot.
  PlayerPreset* GetPreset(Presets slot);
  /// Returns whether a complete outfit is worn.
  bool IsFull() const { return !m_Full.m_BundleId.empty(); }

  /// Assigns the default items to empty slots, except to the slot for complete outfits.
  void Validate();
  /// Equips an item. An item other than an outfit removes the current outfit.
  void Equip(Presets slot, const PlayerPreset& item);
  /// Equips an item in the slot defined by the store. Does nothing if the store's data for the item isn't loaded.
  void Equip(const InventoryItem& item);
  // While an outfit is worn, these return true for the outfit only.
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
    m_BodyType = Zanter::BodyType(number);  // not validated here; the code that loads the model handles unknown values
  }
  static void Describe(Schema<PlayerPhysicalAspect>& schema);
};

/// Appearance of a player's skater. It is stored in the profile, and sent with each spawn record.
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

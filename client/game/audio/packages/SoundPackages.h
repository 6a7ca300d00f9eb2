#pragma once
#include "client/game/audio/core/SoundBaseType.h"
#include "client/game/audio/packages/SoundUtils.h"
#include "engine/object/Component.h"

#include <optional>
#include <vector>

namespace Engine {
class Sounds;
}

namespace Tessaryn::Sound {

/// Knows the packages that the game ships: one of effects, and one of voices for each language that has any. A package
/// that can't be loaded leaves its sounds silent.
class SoundPackageManager {
public:
  enum class PackageType : int32_t { SFX, VO };
  struct PackageInfo {
    std::string m_PackageName;  // its file below Sounds/
    PackageType m_PackageType = PackageType::SFX;
    LanguageID m_PackageLanguageID = LanguageID::Invalid;
    bool m_isLoaded = false;

    bool IsPackageLoaded() const { return m_isLoaded; }
    void MarkPackageAsUnloaded() { m_isLoaded = false; }
  };

  explicit SoundPackageManager(Sounds& sounds) : m_sounds(sounds) {}

  void DiscoverAvailablePackages();
  void AddPackage(std::string_view name);
  /// By the code after the last underscore: "sound_en.pck".
  static LanguageID GetLanguageIdFromPackageName(std::string_view name);
  bool IsSoundLanguageAvailable(LanguageID language) const;

  void LoadPackagesForType(PackageType type);
  void UnloadPackagesForType(PackageType type);

  LanguageID m_SoundLanguageID = LanguageID::Invalid;  // voices of other languages aren't loaded

private:
  void LoadPackage(PackageInfo& package);
  void UnloadPackage(PackageInfo& package);

  Sounds& m_sounds;
  std::vector<PackageInfo> m_SoundPackages;
};

/// A bank as content names it: `{ "ID": "Crowd", "BankName": "Crowd" }`. Loads are counted.
struct SoundBank : SoundBaseType {
  std::string m_BankName;
  bool m_Localized = false;  // its recordings depend on the language

  void Load() const;
  void LoadAsync(const Call<void()>& callback = {}) const;
  void Unload() const;

  static void Describe(Schema<SoundBank>& schema);
};

/// Keeps banks loaded for as long as it exists; or, with `dynamicLoad`, while it is switched on.
class SoundBankComponent : public Component {
public:
  void LoadBank() const;
  void UnloadBank() const;

  static void Describe(Schema<SoundBankComponent>& schema);

private:
  void WhenWoken() override { m_dynamicLoad ? void() : LoadBank(); }
  void WhenEnabled() override { m_dynamicLoad ? LoadBank() : void(); }
  void WhenDisabled() override { m_dynamicLoad ? UnloadBank() : void(); }
  void WhenDestroyed() override { m_dynamicLoad ? void() : UnloadBank(); }

  std::vector<SoundBank> m_banks;
  bool m_loadAsynchronous = false;
  bool m_dynamicLoad = false;
};

/// Loads the packages when it wakes, and lets the voices follow the game's language: English where it has none.
class SoundEngineStartup : public Component {
public:
  void InitializeSoundEngine();
  void OnSoundLanguageChanged(LanguageID language);
  LanguageID SoundLanguageID() const { return m_packages->m_SoundLanguageID; }
  SoundPackageManager& Packages() { return *m_packages; }

  static void Describe(Schema<SoundEngineStartup>& schema);

private:
  friend struct SoundBank;
  void WhenWoken() override { InitializeSoundEngine(); }
  void WhenDestroyed() override;

  static inline Ref<SoundEngineStartup> s_instance;

  std::string m_language;  // to begin with, as banks name it
  std::optional<SoundPackageManager> m_packages;
  std::vector<std::string> m_localizedBanks;  // once for each load through a handle
};

}  // namespace Tessaryn::Sound

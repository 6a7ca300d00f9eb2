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

/// Manages the sound packages of the game: one with effects, and one with voices for each language that has recordings.
/// If a package can't be loaded, its sounds are silent.
class SoundPackageManager {
public:
  enum class PackageType : int32_t { SFX, VO };
  struct PackageInfo {
    std::string m_PackageName;  // name of its file in Sounds/, which also identifies it in the engine
    PackageType m_PackageType = PackageType::SFX;
    LanguageID m_PackageLanguageID = LanguageID::Invalid;
    bool m_isLoaded = false;

    bool IsPackageLoaded() const { return m_isLoaded; }
    void MarkPackageAsUnloaded() { m_isLoaded = false; }
  };

  explicit SoundPackageManager(Sounds& sounds) : m_sounds(sounds) {}

  void DiscoverAvailablePackages();
  void AddPackage(std::string_view name);
  /// Reads the language code after the last underscore, as in "sound_en.pck".
  static LanguageID GetLanguageIdFromPackageName(std::string_view name);
  bool IsSoundLanguageAvailable(LanguageID language) const;

  void LoadPackagesForType(PackageType type);
  void UnloadPackagesForType(PackageType type);

  LanguageID m_SoundLanguageID = LanguageID::Invalid;  // voices in other languages aren't loaded

private:
  void LoadPackage(PackageInfo& package);
  void UnloadPackage(PackageInfo& package);

  Sounds& m_sounds;
  std::vector<PackageInfo> m_SoundPackages;
};

/// A sound bank as content refers to it: `{ "ID": "Crowd", "BankName": "Crowd" }`. Loads are counted, so a bank stays
/// loaded until each Load has its Unload.
struct SoundBank : SoundBaseType {
  std::string m_BankName;
  bool m_Localized = false;  // it has different recordings for each language

  void Load() const;
  void LoadAsync(const Callback<void()>& callback = {}) const;
  void Unload() const;

  static void Describe(Schema<SoundBank>& schema);
};

/// Keeps banks loaded as long as it exists, or only while it is enabled if `dynamicLoad` is set.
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

/// Loads the packages when it wakes up. Voices follow the language of the game, or are in English if there are none in
/// that language.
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

  std::string m_language;  // initial language, as banks name it
  std::optional<SoundPackageManager> m_packages;
  std::vector<std::string> m_localizedBanks;  // one entry for each load through a SoundBank
};

}  // namespace Tessaryn::Sound

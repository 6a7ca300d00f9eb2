#include "client/game/audio/packages/SoundPackages.h"

#include "base/logging/Logs.h"
#include "client/game/audio/core/SoundCookiePool.h"
#include "engine/sound/Sounds.h"
#include "engine/type/Schema.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

namespace Tessaryn::Sound {

using Localization::LocalizationDB;
using Zanter::Logs;

// Packages

void SoundPackageManager::DiscoverAvailablePackages() {
  m_SoundPackages.clear();
  AddPackage("sound_sfx.pck");
  AddPackage("sound_en.pck");
}

void SoundPackageManager::AddPackage(std::string_view name) {
  if (std::ranges::count(m_SoundPackages, name, &PackageInfo::m_PackageName)) return;
  const LanguageID language = GetLanguageIdFromPackageName(name);
  m_SoundPackages.push_back(
      {std::string(name), language == LanguageID::Invalid ? PackageType::SFX : PackageType::VO, language});
}

LanguageID SoundPackageManager::GetLanguageIdFromPackageName(std::string_view name) {
  const size_t underscore = name.rfind('_');
  if (underscore == name.npos) return LanguageID::Invalid;
  name.remove_prefix(underscore + 1);
  return SoundUtils::LanguageShortnameToSystemLanguage(name.substr(0, name.rfind('.')));
}

bool SoundPackageManager::IsSoundLanguageAvailable(LanguageID language) const {
  return language != LanguageID::Invalid &&
         std::ranges::count(m_SoundPackages, language, &PackageInfo::m_PackageLanguageID);
}

void SoundPackageManager::LoadPackagesForType(PackageType type) {
  for (PackageInfo& package : m_SoundPackages) {
    if (package.m_PackageType == type && !package.IsPackageLoaded()) LoadPackage(package);
  }
}

void SoundPackageManager::UnloadPackagesForType(PackageType type) {
  for (PackageInfo& package : m_SoundPackages) {
    if (package.m_PackageType == type && package.IsPackageLoaded()) UnloadPackage(package);
  }
}

void SoundPackageManager::LoadPackage(PackageInfo& package) {
  if (package.m_PackageType == PackageType::VO && package.m_PackageLanguageID != m_SoundLanguageID) return;
  package.m_isLoaded = m_sounds.LoadPackage(package.m_PackageName);
  if (!package.m_isLoaded) Log(LogKind::Error, "Failed to load the sound package " + package.m_PackageName);
}

void SoundPackageManager::UnloadPackage(PackageInfo& package) {
  if (m_sounds.UnloadPackage(package.m_PackageName)) return package.MarkPackageAsUnloaded();
  Log(LogKind::Error, "Failed to unload the sound package " + package.m_PackageName);
}

// Banks

void SoundBank::Describe(Schema<SoundBank>& schema) {
  schema.Fields<&SoundBank::m_ID, &SoundBank::m_BankName, &SoundBank::m_Localized>();
}

void SoundBank::Load() const {
  const Ref<SoundEngineStartup>& startup = SoundEngineStartup::s_instance;
  if (!IsValid() || !startup || !Sounds::Of(startup->GetWorld()).LoadBank(m_BankName)) return;
  if (m_Localized) startup->m_localizedBanks.push_back(m_BankName);
}

void SoundBank::LoadAsync(const Callback<void()>& callback) const {
  const Ref<SoundEngineStartup>& startup = SoundEngineStartup::s_instance;
  if (!IsValid() || !startup || !Sounds::Of(startup->GetWorld()).LoadBankInBackground(m_BankName, callback)) return;
  if (m_Localized) startup->m_localizedBanks.push_back(m_BankName);
}

void SoundBank::Unload() const {
  const Ref<SoundEngineStartup>& startup = SoundEngineStartup::s_instance;
  if (!IsValid() || !startup) return;
  Sounds::Of(startup->GetWorld()).UnloadBank(m_BankName);
  auto& localized = startup->m_localizedBanks;
  const auto found = std::ranges::find(localized, m_BankName);
  if (m_Localized && found != localized.end()) localized.erase(found);
}

void SoundBankComponent::Describe(Schema<SoundBankComponent>& schema) {
  using T = SoundBankComponent;
  schema.Fields<&T::m_banks, &T::m_loadAsynchronous, &T::m_dynamicLoad>();
}

void SoundBankComponent::LoadBank() const {
  for (const SoundBank& bank : m_banks) m_loadAsynchronous ? bank.LoadAsync() : bank.Load();
}

void SoundBankComponent::UnloadBank() const {
  for (const SoundBank& bank : m_banks) bank.Unload();
}

// Start-up and language

void SoundEngineStartup::Describe(Schema<SoundEngineStartup>& schema) {
  schema.Fields<&SoundEngineStartup::m_language>();
}

void SoundEngineStartup::InitializeSoundEngine() {
  s_instance = this;
  Sounds& sounds = Sounds::Of(GetWorld());
  m_packages.emplace(sounds).m_SoundLanguageID = SoundUtils::SoundEngineLanguageToSystemLanguage(m_language);
  sounds.SetLanguage(m_language);
  LocalizationDB::OnActiveLanguageChanged.Add(Bind<&SoundEngineStartup::OnSoundLanguageChanged>(this));
  SoundCookiePool::Of(GetWorld());
  m_packages->DiscoverAvailablePackages();
  m_packages->LoadPackagesForType(SoundPackageManager::PackageType::SFX);
  m_packages->LoadPackagesForType(SoundPackageManager::PackageType::VO);
  sounds.LoadBank("Init");
}

void SoundEngineStartup::WhenDestroyed() { LocalizationDB::OnActiveLanguageChanged.RemoveAllOf(this); }

void SoundEngineStartup::OnSoundLanguageChanged(LanguageID language) {
  const LanguageID target = m_packages->IsSoundLanguageAvailable(language) ? language : LanguageID::English;
  if (target == SoundLanguageID()) return;
  Sounds& sounds = Sounds::Of(GetWorld());
  const std::string_view name = SoundUtils::SystemLanguageToSoundEngineLanguage(target);
  if (!sounds.SetLanguage(name)) {
    return Logs::LogError(Logs::Cat::SOUND, "Error setting audio language to {0} (error {1})", name, "InvalidLanguage");
  }
  for (const std::string& bank : m_localizedBanks) sounds.UnloadBank(bank);
  m_packages->UnloadPackagesForType(SoundPackageManager::PackageType::VO);
  m_packages->m_SoundLanguageID = target;
  m_packages->LoadPackagesForType(SoundPackageManager::PackageType::VO);
  for (const std::string& bank : m_localizedBanks) sounds.LoadBank(bank);
}

}  // namespace Tessaryn::Sound

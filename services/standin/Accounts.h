#pragma once
#include "services/IFacade.h"

#include <map>

namespace Engine {
class Files;
template <class T> class Schema;
}  // namespace Engine

namespace QorServices {

/// Everybody who has ever signed in here. An e-mail address registers itself at its first use, and from then on needs
/// the same password. They are kept in a file of the player's data folder.
class Accounts {
public:
  static constexpr std::string_view File = "services/accounts.json";

  explicit Accounts(const Engine::Files& files) : m_files(files) {}
  /// The player's profile id, always the same one. Several programs may ask at once.
  Outcome<std::string> SignIn(const Credentials& credentials);

private:
  struct Account {
    std::string m_profileId;
    std::string m_salt, m_passwordHash;  // empty for the account of the device itself
    static void Describe(Engine::Schema<Account>& schema);
  };
  using ByEmail = std::map<std::string, Account>;

  static std::string HashOf(const std::string& password, const std::string& salt);
  Outcome<ByEmail> Load() const;
  std::string Register(const Credentials& credentials, ByEmail& accounts) const;

  const Engine::Files& m_files;
};

}  // namespace QorServices

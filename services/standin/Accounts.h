#pragma once
#include "services/IFacade.h"

#include <map>

namespace Engine {
class Files;
template <class T> class Schema;
}  // namespace Engine

namespace QorServices {

/// All accounts that have ever signed in on this machine. An e-mail address is registered when it is first used, and
/// requires the same password from then on. The accounts are stored in a file in the player's data folder.
class Accounts {
public:
  static constexpr std::string_view File = "services/accounts.json";

  explicit Accounts(const Engine::Files& files) : m_files(files) {}
  /// Returns the player's profile id, which never changes. Can be called by several programs at the same time.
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

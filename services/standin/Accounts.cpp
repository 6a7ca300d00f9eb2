#include "services/standin/Accounts.h"

#include "engine/content/Files.h"
#include "engine/data/Crypto.h"
#include "engine/log/Log.h"
#include "engine/type/Json.h"

namespace QorServices {

using Engine::BytesOf;
using Engine::LogKind;

void Accounts::Account::Describe(Engine::Schema<Account>& schema) {
  schema.Fields<&Account::m_profileId, &Account::m_salt, &Account::m_passwordHash>();
}

std::optional<std::string> Accounts::SignIn(const Credentials& credentials) {
  const auto& [email, password] = credentials;
  ByEmail accounts = Load();
  if (const auto found = accounts.find(email); found != accounts.end()) {
    const Account& account = found->second;
    const bool isRight =
        email.empty() || Engine::SameBytes(BytesOf(HashOf(password, account.m_salt)), BytesOf(account.m_passwordHash));
    return isRight ? std::optional(account.m_profileId) : std::nullopt;
  }
  Account account{Engine::NewGuid()};
  if (!email.empty()) {
    account.m_salt = Engine::NewGuid();
    account.m_passwordHash = HashOf(password, account.m_salt);
  }
  accounts[email] = account;
  const auto written = m_files.WriteWhole(File, Engine::WriteJson(accounts));
  if (!written) Log(LogKind::Error, "The account can't be kept: " + written.m_error);
  return account.m_profileId;
}

std::string Accounts::HashOf(const std::string& password, const std::string& salt) {
  const std::optional<Engine::Secret> hash = Engine::Scrypt(password, BytesOf(salt));
  if (!hash) throw std::runtime_error("a password can't be hashed");
  return Engine::ToHex(*hash);
}

/// A file that makes no sense is kept under another name.
Accounts::ByEmail Accounts::Load() const {
  ByEmail accounts;
  const Engine::Files::Contents file = m_files.Read(File);
  if (file.m_isMissing) return accounts;
  const std::string errors = file ? Engine::ReadJson(file.m_bytes, accounts) : file.m_error;
  if (errors.empty()) return accounts;
  Log(LogKind::Error, "The accounts can't be read: " + errors);
  m_files.SetAside(File);
  return {};
}

}  // namespace QorServices

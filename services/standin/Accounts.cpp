#include "services/standin/Accounts.h"

#include "engine/content/Files.h"
#include "engine/content/FolderLock.h"
#include "engine/data/Crypto.h"
#include "engine/log/Log.h"
#include "engine/text/Utf8.h"
#include "engine/type/Json.h"

#include <filesystem>

namespace QorServices {

using Engine::BytesOf;
using Engine::LogKind;

void Accounts::Account::Describe(Engine::Schema<Account>& schema) {
  schema.Fields<&Account::m_profileId, &Account::m_salt, &Account::m_passwordHash>();
}

Outcome<std::string> Accounts::SignIn(const Credentials& credentials) {
  const auto& [email, password] = credentials;
  if (!Engine::IsUtf8(email)) return {{}, "the address is no text"};  // the file can only store valid UTF-8
  const Engine::FolderLock lock(std::filesystem::path(m_files.PathOf(File)).parent_path());
  auto [accounts, error] = Load();
  if (!accounts) return {{}, error};
  const auto found = accounts->find(email);
  if (found == accounts->end()) return {Register(credentials, *accounts)};
  const Account& account = found->second;
  const bool isRight = email.empty() || Engine::EqualInConstantTime(BytesOf(HashOf(password, account.m_salt)),
                                                                    BytesOf(account.m_passwordHash));
  if (!isRight) return {{}, "the password is wrong"};
  return {account.m_profileId};
}

std::string Accounts::Register(const Credentials& credentials, ByEmail& accounts) const {
  const auto& [email, password] = credentials;
  Account account{Engine::NewGuid()};
  if (!email.empty()) {
    account.m_salt = Engine::NewGuid();
    account.m_passwordHash = HashOf(password, account.m_salt);
  }
  accounts[email] = account;
  const auto written = m_files.WriteAtomically(File, Engine::WriteJson(accounts));
  if (!written) Log(LogKind::Error, "The account can't be kept: " + written.m_error);
  return account.m_profileId;
}

std::string Accounts::HashOf(const std::string& password, const std::string& salt) {
  const std::optional<Engine::Secret> hash = Engine::Scrypt(password, BytesOf(salt));
  if (!hash) throw std::runtime_error("a password can't be hashed");
  return Engine::ToHex(*hash);
}

/// An invalid file is kept under another name. A file that can't be opened may be intact, so it isn't touched.
Outcome<Accounts::ByEmail> Accounts::Load() const {
  const Engine::Files::Contents file = m_files.Read(File);
  if (file.m_isMissing) return {ByEmail()};
  ByEmail accounts;
  const std::string errors = file ? Engine::ReadJson(file.m_bytes, accounts) : file.m_error;
  if (errors.empty()) return {accounts};
  Log(LogKind::Error, "The accounts can't be read: " + errors);
  if (!m_files.PrepareOverwrite(File, file)) return {{}, errors};
  return {ByEmail()};
}

}  // namespace QorServices

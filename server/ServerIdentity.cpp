#include "server/ServerIdentity.h"

#include "base/json/Json.h"
#include "base/settings/Settings.h"
#include "engine/content/Files.h"

#include <stdexcept>

namespace Zanter::Server {

ServerIdentity ServerIdentity::Make() {
  ServerIdentity made;
  auto keys = NewSigningKeys();
  if (!keys) throw std::runtime_error("no signing keys can be made");
  made.m_signingKeys = std::move(*keys);
  uint8_t fixedPart[sizeof(m_ivFixedPart)];
  FillRandom(fixedPart);
  for (const uint8_t byte : fixedPart) made.m_ivFixedPart = made.m_ivFixedPart << 8 | byte;
  return made;
}

bool ServerIdentity::WriteTrustFile(const Files& dataFolder) const {
  using Quillon::Json, Quillon::JsonValue;
  const Files::Contents file = dataFolder.Read(ConfigurationSource::LocalFile);
  if (!file && !file.m_isMissing) return false;
  JsonValue values = file ? Json::DeserializeJsonObject(file.m_bytes) : JsonValue::Object();
  // Invalid JSON may be a user's mistake, so the file must not be overwritten.
  if (values.GetKind() != JsonValue::Kind::Object) return false;
  values[Settings::Feature::Encryption.Name()] = true;
  values[Settings::NetworkFlow::DHValidatorPublicKey.Name()] = ToBase64(m_signingKeys.m_public);
  values[Settings::NetworkFlow::CypherBlockIVFixedPart.Name()] = m_ivFixedPart;
  const std::string text = Json::Prettify(Json::SerializeJsonObject(values));
  return bool(dataFolder.WriteAtomically(ConfigurationSource::LocalFile, text));
}

}  // namespace Zanter::Server

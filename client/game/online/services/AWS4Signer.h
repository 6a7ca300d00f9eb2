#pragma once
#include "engine/data/Crypto.h"

#include <chrono>
#include <map>

namespace Zanter {
using namespace Engine;

struct HttpHelpers {
  /// Percent-encodes all bytes but letters, digits and "-_.~"; in a path, "/" and ":" stay as well.
  static std::string UrlEncode(std::string_view data, bool isPath = false);
};

/// The steps of Signature Version 4 that don't depend on where the signature travels.
class AWS4SignerBase {
public:
  using Headers = std::map<std::string, std::string>;

  std::string m_EndpointUri;  // "https://host:port/path", with its path percent-encoded
  std::string m_HttpMethod, m_Service, m_Region;

  /// "host;x-date"
  static std::string CanonicalizeHeaderNames(const Headers& headers);
  /// "name:value", a line for each.
  static std::string CanonicalizeHeaders(const Headers& headers);
  std::string CanonicalizeRequest(std::string_view canonicalQuery, const Headers& headers,
                                  std::string_view bodyHash) const;
  /// `date` is "20130524".
  Hash256 DeriveSigningKey(std::string_view secretKey, std::string_view date) const;
  static std::string ToHexString(Bytes data, bool lowercase);

protected:
  static constexpr std::string_view Scheme = "AWS4", Algorithm = "AWS4-HMAC-SHA256", Terminator = "aws4_request";

  ~AWS4SignerBase() = default;
  /// With the port, unless that is the scheme's usual one.
  std::string Host() const;
};

/// Signs a request so that the signature can travel in its address. Keys are only passed through, and nothing is
/// logged: the result is a credential.
class AWS4SignerForQueryParameterAuth : public AWS4SignerBase {
public:
  /// Gives the parameters that are to be added to the request's own, which come in percent-encoded: "a=1&b". The
  /// headers get a "Host" if they have none. Throws std::invalid_argument for a parameter that is there twice.
  std::string ComputeSignature(Headers& headers, std::string_view queryParameters, std::string_view bodyHash,
                               std::string_view accessKey, std::string_view secretKey,
                               std::chrono::system_clock::time_point now) const;
};

}  // namespace Zanter

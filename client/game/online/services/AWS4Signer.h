#pragma once
#include "engine/data/Crypto.h"

#include <chrono>
#include <map>

namespace Zanter {
using namespace Engine;

struct HttpHelpers {
  /// Percent-encodes all bytes except letters, digits and "-_.~". With `isPath`, "/" and ":" aren't encoded either.
  static std::string UrlEncode(std::string_view data, bool isPath = false);
};

/// The steps of Signature Version 4 that are the same whether the signature is sent in the URL or in a header.
class AWS4SignerBase {
public:
  using Headers = std::map<std::string, std::string>;

  std::string m_EndpointUri;  // "https://host:port/path", with a percent-encoded path
  std::string m_HttpMethod, m_Service, m_Region;

  /// Returns the sorted names, such as "host;x-date".
  static std::string CanonicalizeHeaderNames(const Headers& headers);
  /// Returns one line "name:value" for each header.
  static std::string CanonicalizeHeaders(const Headers& headers);
  std::string CanonicalizeRequest(std::string_view canonicalQuery, const Headers& headers,
                                  std::string_view bodyHash) const;
  /// `date` has the form "20130524".
  Hash256 DeriveSigningKey(std::string_view secretKey, std::string_view date) const;
  static std::string ToHexString(Bytes data, bool lowercase);

protected:
  static constexpr std::string_view Scheme = "AWS4", Algorithm = "AWS4-HMAC-SHA256", Terminator = "aws4_request";

  ~AWS4SignerBase() = default;
  /// Returns the host name, followed by the port unless that is the default one of the scheme.
  std::string Host() const;
};

/// Signs a request with a signature that is sent in the URL. The keys are not stored, and nothing is logged, because
/// the result is a credential.
class AWS4SignerForQueryParameterAuth : public AWS4SignerBase {
public:
  /// Returns the query parameters to append to the request's own. `queryParameters` are the request's own ones,
  /// percent-encoded, such as "a=1&b". Adds a "Host" header if there is none. Throws std::invalid_argument if a
  /// parameter occurs twice.
  std::string ComputeSignature(Headers& headers, std::string_view queryParameters, std::string_view bodyHash,
                               std::string_view accessKey, std::string_view secretKey,
                               std::chrono::system_clock::time_point now) const;
};

}  // namespace Zanter

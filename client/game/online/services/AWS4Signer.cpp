#include "client/game/online/services/AWS4Signer.h"

#include "engine/text/Format.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <set>
#include <stdexcept>

namespace Zanter {
namespace {

using NamedTexts = std::map<std::string, std::string>;

struct UriParts {
  std::string m_scheme, m_authority;
  std::string_view m_path;
};

UriParts SplitUri(std::string_view uri) {
  const size_t schemeEnd = uri.find("://");
  if (schemeEnd == uri.npos) throw std::invalid_argument("the endpoint is no absolute address");
  const std::string_view rest = uri.substr(schemeEnd + 3, uri.find_first_of("?#") - schemeEnd - 3);
  const size_t path = std::min(rest.find('/'), rest.size());
  return {ToLowerCase(uri.substr(0, schemeEnd)), ToLowerCase(rest.substr(0, path)), rest.substr(path)};
}

/// Removes white space at both ends, and replaces each sequence of white space inside by a single space.
std::string Condensed(std::string_view value) {
  std::string text(Trimmed(value));
  std::ranges::replace_if(
      text,
      [](char c) {
        return IsBlank({&c, 1});
      },
      ' ');
  text.erase(std::unique(text.begin(), text.end(), [](char a, char b) { return a == ' ' && b == ' '; }), text.end());
  return text;
}

NamedTexts InLowerCase(const NamedTexts& headers) {
  NamedTexts lowered;
  for (const auto& [name, value] : headers) {
    std::string& values = lowered[ToLowerCase(name)];
    values += (values.empty() ? "" : ",") + Condensed(value);
  }
  return lowered;
}

/// Formats the pairs in the order of their names' bytes, and joins the results.
std::string Listed(const NamedTexts& texts, std::string_view format, std::string_view separator) {
  std::vector<std::string> pieces;
  for (const auto& [name, value] : texts) pieces.push_back(Format(format, name, value));
  return Join(pieces, separator);
}

std::string CanonicalQuery(std::string_view query, NamedTexts parameters) {
  std::set<std::string> names;
  for (const auto& [name, value] : parameters) names.insert(ToLowerCase(name));
  for (const std::string_view parameter : Split(query, '&')) {
    if (parameter.empty()) continue;
    const std::vector<std::string_view> pieces = Split(parameter, '=');
    if (!names.insert(ToLowerCase(pieces[0])).second) throw std::invalid_argument("a query parameter is there twice");
    parameters.emplace(pieces[0], pieces.size() > 1 ? pieces[1] : "");
  }
  return Listed(parameters, "{0}={1}", "&");
}

}  // namespace

std::string HttpHelpers::UrlEncode(std::string_view data, bool isPath) {
  constexpr std::string_view unreserved = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789-_.~";
  std::string text;
  for (const char c : data) {
    const bool stays = unreserved.find(c) != unreserved.npos || (isPath && (c == '/' || c == ':'));
    text += stays ? std::string(1, c) : Format("%{0:X2}", uint8_t(c));
  }
  return text;
}

std::string AWS4SignerBase::Host() const {
  const UriParts uri = SplitUri(m_EndpointUri);
  const std::string_view defaultPort = uri.m_scheme == "https" ? ":443" : ":80";
  return uri.m_authority.substr(
      0, uri.m_authority.size() - (uri.m_authority.ends_with(defaultPort) ? defaultPort.size() : 0));
}

std::string AWS4SignerBase::CanonicalizeHeaderNames(const Headers& headers) {
  return Listed(InLowerCase(headers), "{0}", ";");
}

std::string AWS4SignerBase::CanonicalizeHeaders(const Headers& headers) {
  return Listed(InLowerCase(headers), "{0}:{1}\n", "");
}

std::string AWS4SignerBase::CanonicalizeRequest(std::string_view canonicalQuery, const Headers& headers,
                                                std::string_view bodyHash) const {
  const std::string_view path = SplitUri(m_EndpointUri).m_path;
  return Format("{0}\n{1}\n{2}\n{3}\n{4}\n{5}", m_HttpMethod, path.empty() ? "/" : path, canonicalQuery,
                CanonicalizeHeaders(headers), CanonicalizeHeaderNames(headers), bodyHash);
}

Hash256 AWS4SignerBase::DeriveSigningKey(std::string_view secretKey, std::string_view date) const {
  Hash256 key = HmacSha256(BytesOf(std::string(Scheme).append(secretKey)), BytesOf(date));
  for (const std::string_view text : {std::string_view(m_Region), std::string_view(m_Service), Terminator}) {
    key = HmacSha256(key, BytesOf(text));
  }
  return key;
}

std::string AWS4SignerBase::ToHexString(Bytes data, bool lowercase) {
  std::string text = ToHex(data);
  if (!lowercase) std::ranges::transform(text, text.begin(), [](char c) { return char(std::toupper(c)); });
  return text;
}

std::string AWS4SignerForQueryParameterAuth::ComputeSignature(Headers& headers, std::string_view queryParameters,
                                                              std::string_view bodyHash, std::string_view accessKey,
                                                              std::string_view secretKey,
                                                              std::chrono::system_clock::time_point now) const {
  const std::string date = Format("{0:yyyyMMdd}", now), time = Format("{0:yyyyMMdd'T'HHmmss'Z'}", now);
  if (!InLowerCase(headers).contains("host")) headers["Host"] = Host();
  const std::string scope = Format("{0}/{1}/{2}/{3}", date, m_Region, m_Service, Terminator);
  const NamedTexts signatureParameters = {
      {"X-Amz-Algorithm", HttpHelpers::UrlEncode(Algorithm)},
      {"X-Amz-Credential", HttpHelpers::UrlEncode(Format("{0}/{1}", accessKey, scope))},
      {"X-Amz-Date", HttpHelpers::UrlEncode(time)},
      {"X-Amz-SignedHeaders", HttpHelpers::UrlEncode(CanonicalizeHeaderNames(headers))}};

  const std::string request =
      CanonicalizeRequest(CanonicalQuery(queryParameters, signatureParameters), headers, bodyHash);
  const std::string toSign = Format("{0}\n{1}\n{2}\n{3}", Algorithm, time, scope, ToHex(Sha256(BytesOf(request))));
  const Hash256 signature = HmacSha256(DeriveSigningKey(secretKey, date), BytesOf(toSign));
  return Listed(signatureParameters, "{0}={1}", "&") + Format("&{0}={1}", "X-Amz-Signature", ToHex(signature));
}

}  // namespace Zanter

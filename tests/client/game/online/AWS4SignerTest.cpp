#include "client/game/online/services/AWS4Signer.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

// The keys and the expected results are examples from the documentation of the signature standard.

TEST(AWS4SignerTest, ComputesThePublishedSignatureOfAUrl) {
  AWS4SignerForQueryParameterAuth signer;
  signer.m_EndpointUri = "https://examplebucket.s3.amazonaws.com:443/test.txt";
  signer.m_HttpMethod = "GET";
  signer.m_Service = "s3";
  signer.m_Region = "us-east-1";
  AWS4SignerBase::Headers headers;
  const auto sign = [&](std::string_view query) {
    return signer.ComputeSignature(headers, query, "UNSIGNED-PAYLOAD", "AKIAIOSFODNN7EXAMPLE",
                                   "wJalrXUtnFEMI/K7MDENG/bPxRfiCYEXAMPLEKEY",
                                   std::chrono::sys_days(std::chrono::year(2013) / 5 / 24));
  };
  EXPECT_EQ(sign("X-Amz-Expires=86400"),
            "X-Amz-Algorithm=AWS4-HMAC-SHA256"
            "&X-Amz-Credential=AKIAIOSFODNN7EXAMPLE%2F20130524%2Fus-east-1%2Fs3%2Faws4_request"
            "&X-Amz-Date=20130524T000000Z&X-Amz-SignedHeaders=host"
            "&X-Amz-Signature=aeeed9bbccd4d02ee5c0109b86d86835f995330da4c265957d157751f604d404");
  EXPECT_EQ(headers.at("Host"), "examplebucket.s3.amazonaws.com");
  EXPECT_EQ(sign("a=1&b"), sign("b=&a=1"));
  EXPECT_THROW(sign("a=1&A=2"), std::invalid_argument);
}

TEST(AWS4SignerTest, DerivesThePublishedSigningKey) {
  AWS4SignerForQueryParameterAuth signer;
  signer.m_Service = "iam";
  signer.m_Region = "us-east-1";
  EXPECT_EQ(signer.ToHexString(signer.DeriveSigningKey("wJalrXUtnFEMI/K7MDENG+bPxRfiCYEXAMPLEKEY", "20120215"), true),
            "f4780e2d9f65fa895f9c67b32ce1baf0b0d8a43505a000a1a9e090d414db404d");
}

TEST(AWS4SignerTest, HeadersAndUrlsAreCanonicalized) {
  EXPECT_EQ(AWS4SignerBase::CanonicalizeHeaders({{"X-B", "  a \t b "}, {"a", "1"}}), "a:1\nx-b:a b\n");
  EXPECT_EQ(HttpHelpers::UrlEncode("a b/ü:~"), "a%20b%2F%C3%BC%3A~");
  EXPECT_EQ(HttpHelpers::UrlEncode("a b/c:", true), "a%20b/c:");
}

}  // namespace

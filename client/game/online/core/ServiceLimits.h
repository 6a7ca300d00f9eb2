#pragma once

/// How long the client waits for the online services, in seconds. Whatever waits for several answers may take clearly
/// longer than each of them, so that an answer that gets lost is asked for again.
namespace Zanter::ServiceLimits {

constexpr float Try = 4;       // of an HTTP request
constexpr float Request = 14;  // an HTTP request with all its tries
constexpr float SdkCall = 8;   // any other call, for which the SDK may need several answers
constexpr float Start = 15;    // a module
constexpr float SignIn = 60;   // all calls of a sign-in, which are tried again
constexpr float LocalSignIn = 15;
constexpr float End = 5;          // a module, or the session
constexpr float StartAgain = 15;  // from a module's failure to its next start

static_assert(2 * Try < Request && Request < Start && 2 * SdkCall < SignIn);

}  // namespace Zanter::ServiceLimits

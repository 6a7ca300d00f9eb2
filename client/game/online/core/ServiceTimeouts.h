#pragma once

/// Timeouts of the online services, in seconds.
namespace Zanter::ServiceTimeouts {

constexpr float Try = 15;      // one attempt of an HTTP request
constexpr float Request = 30;  // an HTTP request with all its attempts
constexpr float SdkCall = 8;   // any other SDK call, which may need several responses
constexpr float Start = 15;    // start of a module, even if its HTTP request has attempts left
constexpr float SignIn = 60;   // all calls of a sign-in, including repeated ones
constexpr float LocalSignIn = 15;
constexpr float End = 5;            // stop of a module, or end of the session
constexpr float RestartDelay = 15;  // delay between the failure of a module and its next start

static_assert(2 * SdkCall < SignIn, "a lost response can't be requested again");

}  // namespace Zanter::ServiceTimeouts

#pragma once

namespace Zanter {

/// Base of the records that an OnlineCacheManager keeps. Its flags belong to the cache, and stand in no file.
struct OnlineData {
  bool m_Initialized = false;  // it has been stored in the cache
  bool m_Expired = false;      // it is to be fetched again
};

}  // namespace Zanter

#pragma once

namespace Zanter {

/// Base class of the records that an OnlineCacheManager stores. The flags are maintained by the cache and aren't saved.
struct OnlineData {
  bool m_Initialized = false;  // the record has been stored in the cache
  bool m_Expired = false;      // the record must be requested again
};

}  // namespace Zanter

#pragma once

namespace Zanter {

/// What players decide between the end of a match and leaving it.
class PostMatchManager {};

}  // namespace Zanter

#pragma once
#include "client/ui/widgets/UIBehaviour.h"

namespace Zanter {

/// Marks a sponsor's card on the profile screen.
class UiSponsorCard : public UIBehaviour {};

}  // namespace Zanter

#include "placement/state/TestInUse.h"

#include "placement/state/StartingLevelTestStateV2.h"
#include "session/AuthenticateUser.h"

namespace Tavro {

StartingLevelTestState& TestInUse::operator*() const {
    return authenticateUser->IsSLTv4Plus() ? *sltV2 : *sltV1;
}

} // namespace Tavro

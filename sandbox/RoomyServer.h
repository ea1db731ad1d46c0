#pragma once

#include <httplib.h>

namespace Tavro {

/// Has room for all who call at once. The library lets only five wait until they are let in, and the system
/// loses the others.
class RoomyServer : public httplib::Server {
public:
    /// Once it has its port.
    void MakeRoom() { ::listen(svr_sock_, SOMAXCONN); }
};

} // namespace Tavro

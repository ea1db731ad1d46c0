#pragma once

namespace Engine {

class Container;
struct Device;

/// Lets everybody inject the device's ports, each as itself.
void BindDevice(Container& container, const Device& device);

} // namespace Engine

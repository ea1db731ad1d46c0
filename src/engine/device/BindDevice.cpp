/*
 * Enters each port of a Device in the container in one call, so that other classes can have them
 * injected.
 */
#include "engine/device/BindDevice.h"

#include "engine/audio/AudioMixer.h"
#include "engine/audio/Microphone.h"
#include "engine/device/Browser.h"
#include "engine/device/Clipboard.h"
#include "engine/device/Clock.h"
#include "engine/device/Console.h"
#include "engine/device/Device.h"
#include "engine/device/Display.h"
#include "engine/device/Files.h"
#include "engine/device/Haptics.h"
#include "engine/device/KeepAwake.h"
#include "engine/device/Links.h"
#include "engine/device/Permissions.h"
#include "engine/device/Platform.h"
#include "engine/device/Random.h"
#include "engine/device/Store.h"
#include "engine/device/TimeDialog.h"
#include "engine/inject/Container.h"
#include "engine/net/HttpClient.h"

namespace Engine {

void BindDevice(Container& container, const Device& device) {
    // `Port` is deduced from the declared type of each member, so a port is bound under that type,
    // whatever class stands behind it. The fold makes one binding per argument, from left to
    // right.
    auto bind = [&]<class... Port>(Port&... port) { (container.Bind<Port>().To(port), ...); };
    auto& d = device;
    // A port added to Device must be named here as well, or this function won't bind it.
    bind(d.clock, d.random, d.assets, d.files, d.store, d.platform, d.display, d.keyboard, d.clipboard,
         d.links, d.permissions, d.browser, d.haptics, d.keepAwake, d.timeDialog, d.console, d.http, d.audio,
         d.microphone);
}

} // namespace Engine

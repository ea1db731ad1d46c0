/*
 * Feeds one sample event to two sinks and checks the text they produce. PlatformSink writes to the
 * device's console, where the line can be read back with its kind. DebugLogPanelSink keeps lines
 * of its own, read by level, and also picks up exceptions reported straight to the console. The
 * fixture holds the clock at 10:00 UTC, and tests change the event's level or place before
 * emitting it.
 */
#include "core/log/DebugLogPanelSink.h"
#include "core/log/PlatformSink.h"
#include "engine/device/TestDevice.h"
#include "engine/reactive/Scheduler.h"

#include <gmock/gmock.h>

using namespace Tavro;
using Kind = Engine::ConsoleLine::Kind;

namespace {

struct LogSinks : testing::Test {
    LogSinks() {
        device.clock.SetZone("UTC", std::chrono::minutes(0));
        device.clock.SetUtc(Engine::DateTime{2024, 5, 6, 10}.AsUtc());
    }
    // Declared before the device, which is constructed with it.
    Engine::Scheduler scheduler{0};
    Engine::TestDevice device{scheduler};
    LogEvent event{LogLevel::Information, "hi", "Tavro.X", {}};
};

} // namespace

TEST_F(LogSinks, ConsoleShowsWhereALineComesFrom) {
    // Taken inside the test, so the function name is TestBody, the method the test macro defines.
    event.where = std::source_location::current();
    PlatformSink(device.console).Emit(event);
    auto line = std::to_string(event.where.line());
    EXPECT_EQ(device.console.Lines().back().text,
              "<color=black>Tavro.X#<color=white>TestBody</color>:L" + line + "</color>\n hi");
}

TEST_F(LogSinks, ConsoleChannelFollowsTheLevel) {
    PlatformSink sink(device.console);
    // One of the five levels now gives no line, which is why four kinds are expected.
    sink.showVerboseLogs = false;
    for (auto level :
         {LogLevel::Verbose, LogLevel::Debug, LogLevel::Warning, LogLevel::Error, LogLevel::Fatal}) {
        event.level = level;
        sink.Emit(event);
    }
    std::vector<Kind> kinds;
    for (auto& line : device.console.Lines())
        kinds.push_back(line.kind);
    EXPECT_THAT(kinds, testing::ElementsAre(Kind::Ordinary, Kind::Warning, Kind::Error, Kind::Exception));
}

TEST_F(LogSinks, PanelShowsTimeTypeAndMessage) {
    DebugLogPanelSink panel(device.console, device.clock);
    panel.Emit(event);
    EXPECT_EQ(panel.GetLines(LogLevel::Information).at(0).message,
              "<b><color=#007AFF>10:00:00</color></b>: <color=black>Tavro.X</color>\n hi\n"
              "<color=#A4A4A4>------------</color>");
}

TEST_F(LogSinks, PanelKeepsTheLatestAndTheEnginesExceptions) {
    DebugLogPanelSink panel(device.console, device.clock);
    event.level = LogLevel::Warning;
    panel.Emit(event);
    event.level = LogLevel::Information;
    // One warning and 498 of these make 499 lines; the console's exception makes 500, while its
    // plain log line adds none.
    for (int i = 0; i < 498; i++)
        panel.Emit(event);
    device.console.Log("not for the panel");
    device.console.Exception("Clip broken", "in Mixer");
    EXPECT_EQ(panel.GetLines(LogLevel::Verbose).size(), 500u);
    EXPECT_EQ(panel.GetLines(LogLevel::Warning).size(), 1u);
    EXPECT_THAT(panel.GetLines(LogLevel::Error).at(0).message,
                testing::HasSubstr("<color=red>Clip broken</color>\n Stacktrace: \nin Mixer"));

    // The panel is full at 500, so this event pushes out the oldest line, which is the warning.
    panel.Emit(event);
    EXPECT_EQ(panel.GetLines(LogLevel::Fatal).size(), 500u);
    EXPECT_TRUE(panel.GetLines(LogLevel::Warning).empty());
}

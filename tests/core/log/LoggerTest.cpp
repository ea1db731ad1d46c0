/*
 * Tests one shared logger, built during static initialisation before there is a sink. A test that
 * wants to see output puts a LogCapture on the stack, logs, and compares the captured events or
 * messages.
 */
#include "core/log/LogCapture.h"
#include "core/util/Errors.h"

#include <gmock/gmock.h>

using namespace Tavro;
using testing::ElementsAre;

namespace Tavro::Sample {
struct Screen;
enum class Colour { Red };
std::string Name(Colour) {
    return "Red";
}
} // namespace Tavro::Sample

// A declared but undefined type is enough, as the source name Tavro.Sample.Screen comes from the
// type alone.
static const Logger early = LogFactory::Create<Sample::Screen>();

TEST(Logger, MadeBeforeTheSinksWritesToThem) {
    early.Error("lost");
    LogCapture log;
    // The location check below counts five lines back to this call, so nothing may be inserted
    // between the two.
    early.Warning("seen");
    ASSERT_EQ(log.Events().size(), 1u);
    auto& event = log.Events()[0];
    EXPECT_EQ(event.source, "Tavro.Sample.Screen");
    EXPECT_EQ(event.level, LogLevel::Warning);
    EXPECT_EQ(event.where.line(), __LINE__ - 5u);
}

TEST(Logger, FillsHolesInOrder) {
    LogCapture log;
    // Position decides, not the name: {0} is the second hole and takes 7.
    early.Debug("{a} and {0}, {@c}", "x", 7, Sample::Colour::Red);
    early.Debug("{a} {b}", true);
    early.Debug("{{a}} {not a hole} {a}", 0.5, "surplus");
    // The inserted {b} is not scanned again, so the empty optional goes to the second hole.
    early.Debug(std::string("{a} {b}"), "{b}", std::optional<int>());
    early.Debug("open {");
    EXPECT_THAT(log.Messages(),
                ElementsAre("x and 7, Red", "True {b}", "{a} {not a hole} 0.5", "{b} null", "open {"));
}

TEST(Logger, DescribesErrorsByTypeStatusAndMessage) {
    LogCapture log;
    early.Error(StatusError(503, "send-event failed"));
    early.Error("{@error}", std::make_exception_ptr(std::out_of_range("7")));
    EXPECT_THAT(log.Messages(),
                ElementsAre("Exception StatusError 503: send-event failed", "out_of_range: 7"));
}

TEST(Logger, DropsWhatIsBelowTheMinimum) {
    struct Loud {
        // Throws so that formatting a dropped event would not go unnoticed.
        std::string ToString() const { throw std::logic_error("formatted"); }
    };
    LogCapture log(LogLevel::Warning);
    early.Information("{value}", Loud());
    early.Warning("kept");
    EXPECT_THAT(log.Messages(), ElementsAre("kept"));
}

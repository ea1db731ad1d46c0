/*
 * Checks how files, preferences, console, browser and permissions behave, above all when something
 * fails. Most tests work on a TestFiles folder, whose `full` and `locked` switches make writes or
 * reads fail on demand. FileStore keeps values in memory, reads its file when it is made or at
 * Load, and writes it at the latest at Flush or when it is destroyed; changes that couldn't be
 * written wait for the next try. Its file holds one line a value: a kind letter, the key and the
 * value, parted by tabs.
 */
#include "engine/device/FileStore.h"
#include "engine/device/TestDevice.h"

#include <fstream>
#include <gmock/gmock.h>
#include <sys/stat.h>
#include <thread>

using namespace Engine;
using testing::ElementsAre;

namespace {

int Mode(const std::filesystem::path& path) {
    struct stat info {};
    return ::stat(path.c_str(), &info) == 0 ? int(info.st_mode & 0777) : -1;
}

} // namespace

TEST(DeviceFiles, OnlyTheOwnerReadsWhatIsWritten) {
    TestFiles files;
    std::string bytes("a\0b", 3);
    files.Write("Images/one.png", bytes);
    EXPECT_EQ(files.Read("Images/one.png"), bytes);
    EXPECT_EQ(Mode(files.Path("Images/one.png")), 0600);
    EXPECT_EQ(Mode(files.Path("")), 0700);

    files.Write("Images/one.png", "");
    EXPECT_EQ(files.Read("Images/one.png"), "");
    EXPECT_THAT(files.List("Images"), ElementsAre("one.png"));
    files.Remove("Images");
    EXPECT_FALSE(files.Exists("Images/one.png"));
    EXPECT_EQ(files.Read("Images/one.png"), std::nullopt);
    EXPECT_THAT(files.List("Images"), ElementsAre());
}

TEST(DeviceFiles, AFailedWriteLeavesTheOldFile) {
    TestFiles files;
    files.Write("folder/inside", "x");
    EXPECT_THROW(files.Write("folder", "a file can't replace a folder"), std::runtime_error);
    EXPECT_EQ(files.Read("folder/inside"), "x");
    // `folder` itself is still there, so List names files only.
    EXPECT_THAT(files.List(""), ElementsAre()) << "nothing half written stays behind";
}

TEST(DeviceFiles, TheNextStartRemovesWhatWasCutOff) {
    TestFiles files;
    files.Write("Images/one.png", "x");
    std::filesystem::path leftover = files.Path("Images/.unfinished-a1B2c3");
    std::ofstream(leftover) << "half";
    FolderFiles next(files.Path(""));
    EXPECT_FALSE(std::filesystem::exists(leftover));
    EXPECT_EQ(next.Read("Images/one.png"), "x");
}

TEST(DeviceFiles, NamesNeverLeadOutside) {
    TestFiles files;
    for (std::string name : {std::string("../x"), std::string("a/../../x"), std::string("/etc/passwd"),
                             std::string("a\0b", 3), std::string("..")}) {
        EXPECT_THROW(files.Write(name, "x"), std::invalid_argument) << name;
        EXPECT_THROW(files.Read(name), std::invalid_argument) << name;
        EXPECT_THROW(files.Remove(name), std::invalid_argument) << name;
    }
    // Two dots lead upwards only as a whole step of the path, not inside a name.
    files.Write("a..b", "fine");
    EXPECT_EQ(files.Read("a..b"), "fine");
}

TEST(DeviceStore, ValuesSurviveARestart) {
    TestFiles files;
    TestConsole console;
    {
        // The inner block ends this store without a Flush, so its destructor has to write.
        FileStore store(files, "preferences", console);
        store.Set("number", -7);
        store.Set("share", 0.1f);
        // Tabs and line breaks part the fields of the file, so they have to be escaped in keys and
        // texts, and the backslash of the escapes too.
        store.Set("text", std::string("a\tb\nc\\n ñ"));
        store.Set("key\twith\n", std::string());
        store.Set("gone", 1);
        store.Remove("gone");
    }
    FileStore store(files, "preferences", console);
    EXPECT_EQ(store.Int("number"), -7);
    EXPECT_EQ(store.Float("share"), 0.1f);
    EXPECT_EQ(store.Text("text"), "a\tb\nc\\n ñ");
    EXPECT_EQ(store.Text("key\twith\n"), "");
    EXPECT_FALSE(store.Has("gone"));
    EXPECT_EQ(store.Text("number"), std::nullopt) << "another type counts as absent";
    store.Clear();
    store.Flush();
    EXPECT_EQ(files.Read("preferences"), "");
}

TEST(DeviceStore, ADamagedFileLosesOnlyItsDamagedLines) {
    TestFiles files;
    TestConsole console;
    // Only the first line and the last are usable. Between them stand an empty line, one without a
    // key, one with an empty key, an unknown kind, a number with a letter behind it, and 1e99,
    // which no float holds. The last line ends in a single backslash that starts no escape and is
    // kept.
    files.Write("preferences",
                "i\tgood\t5\n\ni\ni\t\nx\tkey\tvalue\ni\tbad\t5x\nf\tbig\t1e99\nt\tcut\tend\\");
    FileStore store(files, "preferences", console);
    EXPECT_EQ(store.Int("good"), 5);
    EXPECT_EQ(store.Text("cut"), "end\\");
    for (const char* key : {"bad", "big", "key", ""})
        EXPECT_FALSE(store.Has(key)) << key;
}

TEST(DeviceStore, AFullDiskIsReportedAndTriedAgain) {
    TestFiles files;
    TestConsole console;
    FileStore store(files, "preferences", console);
    files.full = true;
    store.Set("a", 1);
    store.Flush();
    EXPECT_EQ(store.Int("a"), 1);
    ASSERT_EQ(console.Lines().size(), 1u);
    EXPECT_EQ(console.Lines()[0].kind, ConsoleLine::Kind::Error);
    files.full = false;
    store.Set("b", 2);
    store.Flush();
    EXPECT_EQ(files.Read("preferences"), "i\ta\t1\ni\tb\t2\n");

    auto closing = std::make_unique<FileStore>(files, "preferences", console);
    files.full = true;
    closing->Set("a", 3);
    closing->Flush();
    files.full = false;
    // Nothing was set since the failed Flush, so the 3 gets to the disk only if the destructor
    // tries again.
    closing.reset();
    EXPECT_EQ(files.Read("preferences"), "i\ta\t3\ni\tb\t2\n");
}

TEST(DeviceStore, AFileThatCantBeReadForNowIsNoEmptyOne) {
    TestFiles files;
    TestConsole console;
    files.Write("preferences", "t\ttoken\tsecret\ni\told\t1\ni\tsound\t1\n");
    files.locked = true;
    {
        FileStore store(files, "preferences", console);
        EXPECT_EQ(console.Errors().size(), 1u);
        store.Set("sound", 0);
        store.Remove("old");
        // While the file is unread this must not write, or the token would be lost.
        store.Flush();
        EXPECT_THROW(store.Load(), std::runtime_error);
        EXPECT_FALSE(store.Has("token"));
        files.locked = false;
        // The file is laid under the changes made so far: the token comes in, `sound` keeps its 0
        // and the removed `old` doesn't return.
        store.Load();
        EXPECT_EQ(store.Text("token"), "secret");
        EXPECT_EQ(store.Int("sound"), 0) << "what was set meanwhile counts";
        EXPECT_FALSE(store.Has("old"));
    }
    EXPECT_EQ(files.Read("preferences"), "i\tsound\t0\nt\ttoken\tsecret\n");

    files.locked = true;
    // The store lives for this statement only and the file stays locked throughout, so its
    // destructor must drop the 1.
    FileStore(files, "preferences", console).Set("sound", 1);
    files.locked = false;
    EXPECT_EQ(files.Read("preferences"), "i\tsound\t0\nt\ttoken\tsecret\n") << "never read, never replaced";
}

TEST(DeviceConsole, TellsOfLinesFromEveryThread) {
    TestConsole console;
    std::atomic<int> heard = 0;
    Lifetime life;
    auto first = console.Listen(life, [&](const ConsoleLine&) { ++heard; });
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i)
        threads.emplace_back([&] {
            for (int n = 0; n < 100; ++n)
                console.Warn("x");
        });
    for (auto& thread : threads)
        thread.join();
    EXPECT_EQ(heard, 400);

    console.SetEnabled(false);
    console.Error("nobody hears this");
    console.SetEnabled(true);
    // A listener may end itself and write a line of its own.
    Subscription second;
    second = console.Listen(life, [&](const ConsoleLine&) {
        // Without this, the line written below would call the listener again and again.
        second.End();
        console.Log("again");
    });
    console.Exception("boom", "Main.cpp:1");
    EXPECT_EQ(heard, 402);
    life.End();
    console.Log("last");
    EXPECT_EQ(heard, 402);
    // These are the 402 heard and `last`, which is kept though nobody listens; the line written
    // while the console was off is missing.
    ASSERT_EQ(console.Lines().size(), 403u);
    EXPECT_EQ(console.Lines()[400], (ConsoleLine{ConsoleLine::Kind::Exception, "boom", "Main.cpp:1"}));
}

TEST(DeviceBrowser, OpensOnlyPlainHttpsAddresses) {
    TestBrowser browser;
    EXPECT_TRUE(browser.Open("https://www.tavro.example/es/terminos?a=1&b=%20#x"));
    // A right beginning isn't enough: spaces, backticks, `$(` and line breaks later in the address
    // are refused as well.
    for (const char* address : {"http://x.example", "https://", "file:///etc/passwd", "javascript:alert(1)",
                                "", "https://x.example/ --help", "https://x.example/$(ls)`ls`",
                                "-https://x.example", "https://x.example/\n"})
        EXPECT_FALSE(browser.Open(address)) << address;
    EXPECT_EQ(browser.opened.size(), 1u);
}

TEST(DevicePermissions, AnswerAsTheLearnerDoes) {
    TestPermissions permissions;
    std::vector<PermissionAnswer> answers;
    auto ask = [&] {
        permissions.Request(Permission::Microphone, [&](auto answer) { answers.push_back(answer); });
    };
    ask();
    permissions.answers[Permission::Microphone] = PermissionAnswer::Granted;
    // From here an answer waits for Answer(), and Granted stays false until then although the
    // answer is already chosen. The first request, with nothing chosen, was denied at once.
    permissions.thinking = true;
    ask();
    EXPECT_EQ(answers.size(), 1u);
    EXPECT_FALSE(permissions.Granted(Permission::Microphone));
    permissions.Answer();
    EXPECT_THAT(answers, ElementsAre(PermissionAnswer::Denied, PermissionAnswer::Granted));
    EXPECT_TRUE(permissions.Granted(Permission::Microphone));
}

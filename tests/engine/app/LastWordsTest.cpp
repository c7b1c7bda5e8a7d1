#include "engine/app/LastWords.h"

#include "engine/types/Failure.h"
#include "support/TestApp.h"

#include <csignal>
#include <thread>

#include <fcntl.h>
#include <sys/wait.h>
#include <unistd.h>

namespace engine {
namespace {

/// Fills any stack long before it ends.
int Fall(int depth)
{
    volatile char room[1000];
    room[depth % 1000] = 1;
    return depth == 0 ? 0 : Fall(depth - 1) + room[depth % 1000];
}

class LastWordsTest : public test::AppTest {
protected:
    /// The note of a program that does this.
    std::string After(void (*deed)())
    {
        const std::string note = (dataFolder / "note").string();
        const pid_t program = fork();
        if (program == 0) {
            dup2(open("/dev/null", O_WRONLY), STDERR_FILENO); // the sanitizer's report
            LastWords::Watch(note);
            deed();
            _exit(0);
        }
        int status = 0;
        waitpid(program, &status, 0);
        hasDied = status != 0;
        return LastWords::Take(note);
    }
    bool hasDied = false;
};

TEST_F(LastWordsTest, ACrashLeavesANoteForTheNextStart)
{
    std::string words = After([] { raise(SIGSEGV); });
    EXPECT_TRUE(hasDied);
    EXPECT_TRUE(words.starts_with("Segmentation fault\n")) << words;
    EXPECT_NE(words.find("[0x"), words.npos) << words; // the calls

    words = After([] { std::thread([] { throw InvalidOperation("nobody caught it"); }).join(); });
    EXPECT_TRUE(hasDied);
    EXPECT_NE(words.find("nobody caught it"), words.npos) << words;
    EXPECT_NE(words.find("Aborted\n"), words.npos) << words;

    for (void (*overflow)() : { +[] { Fall(1 << 30); },
             +[] {
                 std::thread([] {
                     LastWords::MakeRoom();
                     Fall(1 << 30);
                 }).join();
             } }) {
        words = After(overflow);
        EXPECT_TRUE(hasDied);
        EXPECT_TRUE(words.starts_with("Segmentation fault\n")) << words;
    }

    EXPECT_EQ(After([] {}), "");
    EXPECT_FALSE(hasDied);
}

} // namespace
} // namespace engine

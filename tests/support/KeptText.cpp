#include "support/KeptText.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <sstream>

namespace engine::test {

void ExpectAsKept(const std::string& text, const std::string& file)
{
    const std::filesystem::path kept = std::filesystem::path(VISTORO_TEST_SOURCES) / file;
    std::ifstream old(kept);
    std::istringstream now(text);
    std::string expected, actual;
    for (int number = 1;; ++number) {
        const bool isExpected = static_cast<bool>(std::getline(old, expected));
        const bool isThere = static_cast<bool>(std::getline(now, actual));
        if (!isExpected && !isThere) {
            return;
        }
        if (isExpected != isThere || expected != actual) {
            const std::filesystem::path whole = std::filesystem::temp_directory_path() / kept.filename();
            std::ofstream(whole) << text;
            ADD_FAILURE() << kept.string() << ":" << number << "\nkept: " << (isExpected ? expected : "(the end)")
                          << "\nnow:  " << (isThere ? actual : "(the end)") << "\nAll of it: " << whole.string();
            return;
        }
    }
}

} // namespace engine::test

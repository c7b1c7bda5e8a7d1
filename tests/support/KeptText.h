#pragma once

#include <string>

namespace engine::test {

/// Compares a text with what a file below `tests/` keeps of it. A test that fails names the first line that
/// differs, and a file with the whole new text: to be copied over the old one once every change is wanted.
void ExpectAsKept(const std::string& text, const std::string& file);

} // namespace engine::test

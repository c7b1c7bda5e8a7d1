#pragma once

#include <map>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace player {

/// One line of a script, cut into words. A text in quotes is one word, and "#" before a word begins a comment.
struct Line {
    struct Word {
        std::string text; ///< without its quotes
        std::size_t begin = 0; ///< in the line
    };

    explicit Line(std::string written, int number = 0);

    std::string written;
    int number = 0;
    std::vector<Word> words;
    std::size_t end = 0; ///< of the last word
};

/// What a line gives for the capitals in its command's form.
class Values {
public:
    explicit Values(std::map<std::string, std::string, std::less<>> values = {}) : values(std::move(values)) { }

    bool Has(std::string_view name) const { return values.contains(name); } ///< those in brackets may be missing
    const std::string& Text(std::string_view name) const;
    double Number(std::string_view name) const;
    double Number(std::string_view name, double otherwise) const { return Has(name) ? Number(name) : otherwise; }
    float Float(std::string_view name) const { return static_cast<float>(Number(name)); }

private:
    std::map<std::string, std::string, std::less<>> values;
};

class PlayedGame;

/// Something that a script can ask for. Its form is what a line of it looks like, for readers and for `ValuesOf` alike:
/// small words stand as they are, capitals are values, "[S]" may be missing, "TEXT..." is the rest of the line, and
/// X, Y and the like are numbers.
struct Command {
    std::string_view form;
    std::string_view meaning; ///< a line or more
    void (*run)(PlayedGame& game, const Values& values);
};

/// None when the line doesn't have this form.
std::optional<Values> ValuesOf(std::string_view form, const Line& line);

} // namespace player

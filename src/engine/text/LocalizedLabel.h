#pragma once

#include "engine/scene/Component.h"

#include <functional>
#include <string>

namespace engine {

class Label;

/// Gives the label on its object a text of the table, and again after every change
/// of the language. In between, other code may set the label's text freely.
class LocalizedLabel : public Component {
public:
    static void Describe(Type<LocalizedLabel>& type);

    /// For texts that code puts together, of any label. `compose` runs now and after every change
    /// of the language, for as long as the label lives: let it hold values, not views.
    static void Write(const Ref<Label>& label, std::function<std::string()> compose);

    const std::string& Key() const { return key; }
    void SetKey(std::string value);

    void AfterRead() override; ///< early, so that a view's own code has the last word
    void OnCreate() override;
    void OnDestroy() override;

private:
    void Show();

    std::string key;
    std::function<std::string()> compose; // instead of the key
    std::string shownLanguage;
};

} // namespace engine

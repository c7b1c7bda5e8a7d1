#pragma once

#include "engine/scene/Component.h"

#include <string>

namespace engine {

/// Gives the label on its object a text of the table, and again after every change
/// of the language. In between, other code may set the label's text freely.
class LocalizedLabel : public Component {
public:
    static void Describe(Type<LocalizedLabel>& type);

    const std::string& Key() const { return key; }
    void SetKey(std::string value);

    void AfterRead() override; ///< early, so that a view's own code has the last word
    void OnCreate() override;
    void OnDestroy() override;

private:
    void Show();

    std::string key;
    std::string shownLanguage;
};

} // namespace engine

#pragma once

#include "engine/async/ReactiveProperty.h"

#include <functional>
#include <string>

// The text of an element: fixed, or one that changes by itself, like a score or a localised text. Labels,
// buttons and placeholders take it, so `.label = "Play"`, `.label = model.title` and
// `.label = Localized("play")` all work.
class TextSource {
public:
    using Show = std::function<void(const std::string&)>;
    // Calls `show` at once and at every change, as long as the owner lives.
    using Follow = std::function<void(const CancellationToken& owner, Show show)>;

    TextSource() = default;
    TextSource(const char* text) : TextSource(std::string(text)) {}
    TextSource(std::string text)
        : follow_([text = std::move(text)](const CancellationToken&, const Show& show) { show(text); }) {}
    TextSource(ReactiveProperty<std::string>& text)
        : follow_(
            [&text](const CancellationToken& owner, Show show) { text.Subscribe(owner, std::move(show)); }) {}
    TextSource(Follow follow) : follow_(std::move(follow)) {}

    explicit operator bool() const { return bool(follow_); }

    void Bind(const CancellationToken& owner, Show show) const {
        if (follow_)
            follow_(owner, std::move(show));
    }

private:
    Follow follow_;
};

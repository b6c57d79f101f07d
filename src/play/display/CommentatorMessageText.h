#pragma once

#include <string>

namespace MatchDisplay {

// What a guest remarks on the last shot. The latest remark wins.
class CommentatorMessageText {
public:
    virtual ~CommentatorMessageText() = default;
    virtual void ShowForAWhile(float duration, const std::string& text) {}
    virtual void Hide() {}
};

} // namespace MatchDisplay

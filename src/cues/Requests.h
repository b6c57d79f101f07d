#pragma once

#include "engine/core/Object.h"
#include "engine/core/Ref.h"

#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

// Who waits for news of what: one request for each asker and subject. It ends when it was answered for good,
// is called off, or its asker goes. Callbacks may add and cancel requests.
template<class Subject, class News> class Requests {
public:
    using Callback = std::function<void(const News&)>;
    struct Request {
        Ref<const Object> asker;
        Subject subject;
        Callback callback;
        bool isOver = false;
        bool mark = false; // whoever answers may remember something here

        bool IsLive() const { return !isOver && asker; }
    };

    void Add(const Object& asker, const Subject& subject, Callback callback, bool mark = false) {
        for (const auto& request : requests)
            if (request->IsLive() && request->asker.Get() == &asker && request->subject == subject) return;
        requests.push_back(std::make_shared<Request>(
            Request{Ref<const Object>(&asker), subject, std::move(callback), false, mark}));
    }
    void Cancel(const Object& asker, const Subject& subject) {
        for (const auto& request : requests)
            if (request->asker.Get() == &asker && request->subject == subject) request->isOver = true;
    }
    void CancelAll(const Object& asker) {
        for (const auto& request : requests)
            if (request->asker.Get() == &asker) request->isOver = true;
    }
    bool IsEmpty() const {
        return std::ranges::none_of(requests, [](const auto& request) { return request->IsLive(); });
    }

    // Goes through those of this moment, in the order of asking.
    template<class Answer> void ForEach(Answer answer) {
        const auto present = requests;
        for (const auto& request : present)
            if (request->IsLive()) answer(*request);
        std::erase_if(requests, [](const auto& request) { return !request->IsLive(); });
    }

private:
    std::vector<std::shared_ptr<Request>> requests;
};

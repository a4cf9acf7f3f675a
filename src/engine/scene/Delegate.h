#pragma once

#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <type_traits>
#include <vector>

#include "engine/scene/Object.h"

template <class Signature>
class Delegate;

// Something to call later: {this, &Class::Method}, {this, [this] { ... }}, a function, or a lambda on its own.
// A delegate whose target was an Object that has since been destroyed reads as empty, and calling an empty delegate
// does nothing. Delegates compare by target and method; one made from a lambda equals only its own copies.
template <class Result, class... Args>
class Delegate<Result(Args...)> {
public:
    Delegate() = default;
    Delegate(std::nullptr_t) {}

    template <class Function>
        requires(!std::is_same_v<std::decay_t<Function>, Delegate> && std::is_invocable_r_v<Result, Function&, Args...>)
    Delegate(Function function) : body(std::make_shared<Body>()) {
        if constexpr (std::is_pointer_v<Function>) Identify(nullptr, function);
        body->call = std::move(function);
    }

    template <class Target, class Function>
    Delegate(Target* target, Function function) : body(std::make_shared<Body>()) {
        if constexpr (std::is_base_of_v<Object, Target>) body->owner = target->objectId();
        if constexpr (std::is_member_function_pointer_v<Function>) {
            Identify(target, function);
            body->call = [target, function](Args... args) {
                return static_cast<Result>((target->*function)(std::forward<Args>(args)...));
            };
        } else {
            body->target = target;
            body->call = std::move(function);
        }
    }

    template <class Target, class Function>
    Delegate(Ref<Target> target, Function function) : Delegate(&*target, std::move(function)) {}

    explicit operator bool() const { return body && (body->owner == ObjectId() || body->owner.Resolve()); }

    Result operator()(Args... args) const {
        if (!*this) return Result();
        // The call may overwrite this delegate.
        const std::shared_ptr<Body> running = body;
        return running->call(std::forward<Args>(args)...);
    }

    bool operator==(const Delegate& other) const {
        if (body == other.body) return true;
        if (!body || !other.body || body->method == Method()) return false;
        return body->target == other.body->target && body->owner == other.body->owner &&
               body->method == other.body->method;
    }

private:
    using Method = std::array<char, 2 * sizeof(void*)>;

    struct Body {
        std::function<Result(Args...)> call;
        const void* target = nullptr;
        ObjectId owner;
        Method method{};
    };

    template <class Function>
    void Identify(const void* target, Function function) {
        static_assert(sizeof function <= sizeof(Method));
        body->target = target;
        std::memcpy(body->method.data(), &function, sizeof function);
    }

    std::shared_ptr<Body> body;
};

using Callback = Delegate<void()>;

// An ordered list of handlers, duplicates allowed. Raising it calls the handlers that it had at that moment, except
// those whose target has been destroyed. A handler may change or destroy the event; an error reaches the raiser.
template <class... Args>
class Event {
public:
    using Handler = Delegate<void(Args...)>;

    void Add(Handler handler) {
        Handlers& list = Editable();
        std::erase_if(list, [](const Handler& each) { return !each; });
        list.push_back(std::move(handler));
    }
    // Removes the last equal handler, if there is one.
    void Remove(const Handler& handler) {
        if (!Contains(handler)) return;
        Handlers& list = Editable();
        list.erase(std::prev(std::find(list.rbegin(), list.rend(), handler).base()));
    }
    template <class Target, class Function>
    void Add(Target target, Function function) {
        Add(Handler(target, std::move(function)));
    }
    template <class Target, class Function>
    void Remove(Target target, Function function) {
        Remove(Handler(target, function));
    }

    void Clear() { handlers.reset(); }

    bool Contains(const Handler& handler) const {
        return handlers && std::find(handlers->begin(), handlers->end(), handler) != handlers->end();
    }
    // The handlers that would be called.
    int count() const {
        int live = 0;
        ForEach([&](const Handler&) { ++live; });
        return live;
    }
    bool empty() const { return count() == 0; }

    void operator()(Args... args) const {
        ForEach([&](const Handler& handler) { handler(args...); });
    }

    // For raisers that wrap each call.
    template <class Visit>
    void ForEach(Visit visit) const {
        if (const std::shared_ptr<const Handlers> snapshot = handlers) {
            for (const Handler& handler : *snapshot) {
                if (handler) visit(handler);
            }
        }
    }

private:
    using Handlers = std::vector<Handler>;

    // The list is copied only when a dispatch, or a copy of the event, is still looking at it.
    Handlers& Editable() {
        if (handlers.use_count() != 1) handlers = std::make_shared<Handlers>(handlers ? *handlers : Handlers());
        return *handlers;
    }

    std::shared_ptr<Handlers> handlers;
};

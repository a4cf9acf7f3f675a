#pragma once

#include "engine/scene/Delegate.h"

namespace CallbackGenerics {

class IRemovableDelegate {
public:
    virtual void UnregisterAll() = 0;

protected:
    ~IRemovableDelegate() = default;
};

// The events that have handlers, so that a restart can drop every subscription at once.
namespace CallbacksHolder {

void RegisterDelegate(IRemovableDelegate* i_delegate);
void UnregisterDelegate(IRemovableDelegate* i_delegate);
void UnregisterAllDelegates();
const List<IRemovableDelegate*>& allDelegates();

}  // namespace CallbacksHolder

// A game-wide event: OnHeroEvolved.Register(this, &HeroItem::Refresh). A handler registered twice is called twice, one
// whose object is destroyed is dropped, and one that fails stops the notification and fails the raiser.
template <class... Payload>
class GenericVoidDelegate final : public IRemovableDelegate {
public:
    using OnDelegatedAction = Delegate<void(Payload...)>;

    GenericVoidDelegate() = default;
    GenericVoidDelegate(const GenericVoidDelegate&) = delete;
    ~GenericVoidDelegate() { CallbacksHolder::UnregisterDelegate(this); }

    void Register(OnDelegatedAction i_callback) {
        CallbacksHolder::RegisterDelegate(this);
        delegateCallback.Add(std::move(i_callback));
    }
    // Removes the latest equal registration.
    void Unregister(const OnDelegatedAction& i_callback) {
        delegateCallback.Remove(i_callback);
        if (delegateCallback.empty()) CallbacksHolder::UnregisterDelegate(this);
    }
    template <class Target, class Method>
    void Register(Target* target, Method method) {
        Register({target, std::move(method)});
    }
    template <class Target, class Method>
    void Unregister(Target* target, Method method) {
        Unregister({target, method});
    }
    // For subscribers that may come here twice.
    template <class Target, class Method>
    void RegisterOnce(Target* target, Method method) {
        Unregister(target, method);
        Register(target, method);
    }
    void UnregisterAll() override { delegateCallback.Clear(); }

    void NotifyAction(Payload... i_message) const { delegateCallback(i_message...); }

private:
    Event<Payload...> delegateCallback;
};

using EmptyVoidDelegate = GenericVoidDelegate<>;

}  // namespace CallbackGenerics

namespace CallbacksHolder = CallbackGenerics::CallbacksHolder;
using CallbackGenerics::EmptyVoidDelegate;
using CallbackGenerics::GenericVoidDelegate;

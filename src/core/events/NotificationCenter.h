#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/scene/Delegate.h"

// What a poster sends along: nothing, a text, or a pointer to an object or record. It lasts for the delivery only.
class NotificationSender {
public:
    NotificationSender() = default;
    NotificationSender(std::nullptr_t) {}
    NotificationSender(const char* text) : text_(text) {}
    NotificationSender(const std::string& text) : text_(text) {}
    template <class T>
        requires std::is_class_v<T>
    NotificationSender(T* sender) {
        if constexpr (std::is_base_of_v<Object, T>) {
            object = sender;
        } else {
            record = sender;
            recordType = TypeName<T>();
        }
    }
    template <class T>
    NotificationSender(const Ref<T>& sender) : NotificationSender(sender.get()) {}
    template <class T>
    NotificationSender(const std::shared_ptr<T>& sender) : NotificationSender(sender.get()) {}

    std::string_view text() const { return text_; }
    // Null when the sender is something else.
    template <class T>
    T* As() const {
        if constexpr (std::is_base_of_v<Object, T>) return object.As<T>();
        return recordType == TypeName<T>() ? static_cast<T*>(record) : nullptr;
    }

private:
    std::string_view text_;
    Ref<Object> object;
    void* record = nullptr;
    std::string_view recordType;
};

struct Notification {
    using Data = OrderedMap<std::string, std::string>;

    NotificationSender sender;
    std::string_view name;
    const Data* data = nullptr;
};

// The hub of notifications that are known by name, such as "InvalidateCache":
//
//     NotificationCenter::AddObserver({this, &Weapon::OnInvalidateCache}, "InvalidateCache");
//
// Delivery is synchronous. An observer is listed once for a name, is dropped when its object is destroyed, and cannot
// keep the others from being called by failing.
class NotificationCenter {
public:
    using Observer = Delegate<void(const Notification&)>;

    static void AddObserver(Observer observer, std::string_view name);
    // Unless it is immediate, the removal waits for the next post of the name, and adding the observer again cancels
    // it.
    static void RemoveObserver(const Observer& observer, std::string_view name, bool removeImmediate = false);
    static void PostNotification(std::string_view aName, NotificationSender aSender = {},
                                 const Notification::Data* aData = nullptr);
    static void PostNotification(const Notification& aNotification);
    static void Reset();

    // Over all names.
    static int observerCount();

private:
    struct Observers {
        Event<const Notification&> list;
        List<Observer> pendingRemovals;
    };

    static NotificationCenter& instance();

    OrderedMap<std::string, Observers> notifications;
};

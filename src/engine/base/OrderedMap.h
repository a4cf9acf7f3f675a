/*
 * Keeps its entries in a linked list that holds the order, and beside it a hash index from key to
 * list position that makes lookups quick. The two must change together: additions end in Append,
 * and removals go through Remove, or through clear for the whole map. For std::string keys the
 * index holds views into the keys stored in the list, so an index entry must not outlive its list
 * entry. The set pairs a plain List, for the order, with an OrderedMap that answers whether a key
 * is present.
 */
#pragma once

#include <initializer_list>
#include <list>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>

#include "engine/base/List.h"

[[noreturn]] void ThrowMissingKey(std::string_view key);

// A hash map that is walked in the order of insertion. Entries never move, so references to them last until they are
// removed. Maps keyed by std::string are searched with a string_view.
template <class Key, class Mapped>
class OrderedMap {
    using Entries = std::list<std::pair<const Key, Mapped>>;
    using Lookup = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, Key>;

public:
    using key_type = Key;
    using mapped_type = Mapped;
    using value_type = typename Entries::value_type;
    using iterator = typename Entries::iterator;
    using const_iterator = typename Entries::const_iterator;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<value_type> items) {
        // Goes through Add, so of two items with the same key the first one stays.
        for (const auto& [key, value] : items) Add(key, value);
    }
    // Copies entry by entry, because the other map's index holds iterators, and for strings views,
    // into its own list. Copied as it is, that index would tie this map to the other's entries.
    OrderedMap(const OrderedMap& other) {
        for (const auto& [key, value] : other) Add(key, value);
    }
    // Moving a list leaves its nodes where they are, so the iterators and views in the moved index
    // still fit.
    OrderedMap(OrderedMap&&) = default;
    // The copy is finished before anything here is replaced, so a copy that throws leaves the old
    // contents, and assigning a map to itself works.
    OrderedMap& operator=(const OrderedMap& other) { return *this = OrderedMap(other); }
    OrderedMap& operator=(OrderedMap&&) = default;

    auto begin() { return entries.begin(); }
    auto end() { return entries.end(); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }
    size_t size() const { return entries.size(); }
    int count() const { return static_cast<int>(entries.size()); }
    bool empty() const { return entries.empty(); }
    void clear() {
        // The index goes first, as its string keys are views into the entries.
        index.clear();
        entries.clear();
    }

    bool Contains(const Lookup& key) const { return index.contains(key); }
    // Null when the key is missing.
    Mapped* Find(const Lookup& key) {
        const auto found = index.find(key);
        return found == index.end() ? nullptr : &found->second->second;
    }
    const Mapped* Find(const Lookup& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
    // Throws when the key is missing.
    Mapped& At(const Lookup& key) {
        if (Mapped* value = Find(key)) return *value;
        ThrowMissingKey(Describe(key));
    }
    const Mapped& At(const Lookup& key) const { return const_cast<OrderedMap*>(this)->At(key); }
    Mapped ValueOr(const Lookup& key, Mapped fallback = {}) const {
        const Mapped* value = Find(key);
        return value ? *value : fallback;
    }
    // Adds a default value when the key is missing.
    Mapped& operator[](const Lookup& key) {
        Mapped* value = Find(key);
        // Append returns the stored value, so the caller can assign straight into the new entry.
        return value ? *value : Append(key, Mapped());
    }

    // Keeps the old value, and returns false, when the key is there already.
    bool Add(const Lookup& key, Mapped value) {
        if (Contains(key)) return false;
        Append(key, std::move(value));
        return true;
    }
    bool Remove(const Lookup& key) {
        const auto found = index.find(key);
        if (found == index.end()) return false;
        const iterator entry = found->second;
        // The index entry goes while the key it may view still exists. The iterator was taken out
        // beforehand because this erase invalidates `found`.
        index.erase(found);
        entries.erase(entry);
        return true;
    }

    List<Key> Keys() const {
        List<Key> keys;
        for (const auto& entry : entries) keys.push_back(entry.first);
        return keys;
    }
    List<Mapped> Values() const {
        List<Mapped> values;
        for (const auto& entry : entries) values.push_back(entry.second);
        return values;
    }

    // Compares the lists, so order counts: {a, b} and {b, a} are unequal although they hold the
    // same entries.
    bool operator==(const OrderedMap& other) const { return entries == other.entries; }

private:
    // The caller must have checked that the key is missing; otherwise the list would gain a second
    // entry that the index doesn't know.
    Mapped& Append(const Lookup& key, Mapped value) {
        entries.emplace_back(Key(key), std::move(value));
        // The index key is made from the stored key, not from the argument, whose characters may
        // be gone after the call.
        index.emplace(entries.back().first, std::prev(entries.end()));
        return entries.back().second;
    }

    // Gives the key as text for the error: strings as they are, integers and enums as a number,
    // and other types as a question mark.
    static std::string Describe(const Lookup& key) {
        if constexpr (std::is_convertible_v<Lookup, std::string_view>) {
            return std::string(key);
        } else if constexpr (std::is_integral_v<Key> || std::is_enum_v<Key>) {
            return std::to_string(static_cast<long long>(key));
        } else {
            return "?";
        }
    }

    Entries entries;
    std::unordered_map<Lookup, iterator> index;
};

// A hash set that is walked in the order of insertion.
template <class Key>
class OrderedSet {
public:
    using value_type = Key;

    OrderedSet() = default;
    OrderedSet(std::initializer_list<Key> keys) {
        for (const Key& key : keys) Add(key);
    }

    auto begin() const { return order.begin(); }
    auto end() const { return order.end(); }
    size_t size() const { return order.size(); }
    int count() const { return order.count(); }
    bool empty() const { return order.empty(); }
    const List<Key>& items() const { return order; }
    void clear() { *this = {}; }

    template <class Lookup>
    bool Contains(const Lookup& key) const {
        return members.Contains(key);
    }
    bool Add(const Key& key) {
        // The map decides whether the key is new, so `order` holds no duplicates.
        if (!members.Add(key, true)) return false;
        order.push_back(key);
        return true;
    }
    // The map is asked first, so a missing key costs a hash lookup and leaves the list alone.
    bool Remove(const Key& key) { return members.Remove(key) && order.Remove(key); }

private:
    List<Key> order;
    OrderedMap<Key, bool> members;
};

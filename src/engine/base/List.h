/*
 * Extends std::vector with signed, checked indexes and with linear searches and removals. Element
 * access and RemoveAt go through Checked, and the searches by value rest on FindIndex. The
 * accessors hide the vector's own instead of overriding them, so access through a reference to the
 * base vector, an iterator or data() is not checked.
 */
#pragma once

#include <algorithm>
#include <cstddef>
#include <utility>
#include <vector>

[[noreturn]] void ThrowBadIndex(std::ptrdiff_t index, size_t size);

// A vector whose bad index throws, with the searches that game code makes all the time.
template <class T>
class List : public std::vector<T> {
    using Vector = std::vector<T>;

public:
    using Vector::Vector;
    // Not explicit, so a plain vector converts by itself; a temporary is moved in, not copied.
    List(Vector items) : Vector(std::move(items)) {}

    int count() const { return static_cast<int>(this->size()); }
    // One comparison covers both ends, as a negative index turns into a huge size_t.
    bool HasIndex(std::ptrdiff_t index) const { return static_cast<size_t>(index) < this->size(); }

    // decltype(auto) passes on just what the vector returns, which for bool is a proxy and not a
    // reference.
    decltype(auto) operator[](std::ptrdiff_t index) { return Vector::operator[](Checked(index)); }
    decltype(auto) operator[](std::ptrdiff_t index) const { return Vector::operator[](Checked(index)); }
    decltype(auto) front() { return (*this)[0]; }
    decltype(auto) front() const { return (*this)[0]; }
    // On an empty list the index is -1, so this throws where the vector's own back() would be
    // undefined.
    decltype(auto) back() { return (*this)[count() - 1]; }
    decltype(auto) back() const { return (*this)[count() - 1]; }

    // -1 when there is none.
    template <class Predicate>
    int FindIndex(Predicate matches) const {
        const auto found = std::find_if(this->begin(), this->end(), matches);
        return found == this->end() ? -1 : static_cast<int>(found - this->begin());
    }
    template <class Item>
    int IndexOf(const Item& item) const {
        return FindIndex([&](const T& each) { return each == item; });
    }
    template <class Item>
    bool Contains(const Item& item) const {
        return IndexOf(item) >= 0;
    }

    // `items` must not be this same list, as a vector cannot insert a range of its own elements.
    void Append(const Vector& items) { this->insert(this->end(), items.begin(), items.end()); }
    void RemoveAt(std::ptrdiff_t index) { this->erase(this->begin() + Checked(index)); }
    // Removes the first equal item.
    template <class Item>
    bool Remove(const Item& item) {
        // The search is over before anything is erased, so `item` may refer to an element of this
        // list.
        const int index = IndexOf(item);
        if (index >= 0) RemoveAt(index);
        return index >= 0;
    }
    template <class Predicate>
    int RemoveIf(Predicate matches) {
        return static_cast<int>(std::erase_if(static_cast<Vector&>(*this), matches));
    }
    // Stable.
    template <class Less = std::less<>>
    void Sort(Less less = {}) {
        std::stable_sort(this->begin(), this->end(), less);
    }

private:
    size_t Checked(std::ptrdiff_t index) const {
        if (!HasIndex(index)) ThrowBadIndex(index, this->size());
        return static_cast<size_t>(index);
    }
};

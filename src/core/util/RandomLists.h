/*
 * Decides chances and picks, removes or shuffles list items at random, with the game's generator
 * except in Shuffle, which seeds its own on each call.
 */
#pragma once

#include <random>
#include <string_view>

#include "engine/base/Errors.h"
#include "engine/base/Random.h"

namespace Chances {

// The chance is a fraction. A certain one makes no draw.
inline bool Check(float chance) {
    return chance >= 1 || Random::Value() < chance;
}

}  // namespace Chances

template <class T>
const T& RandomItem(const List<T>& list) {
    if (list.empty()) throw GameError("Cannot select a random item from an empty list");
    return Random::Pick(list);
}

template <class T>
T RemoveRandom(List<T>& list) {
    if (list.empty()) throw GameError("Cannot remove a random item from an empty list");
    const int index = Random::Range(0, list.count());
    // The item is moved out first, since after RemoveAt the index no longer refers to it.
    T item = std::move(list[index]);
    list.RemoveAt(index);
    return item;
}

template <class T>
void ShuffleList(List<T>& list) {
    // Each position swaps with itself or a later one; the last has nothing left to swap with.
    for (int index = 0; index < list.count() - 1; ++index)
        std::swap(list[index], list[Random::Range(index, list.count())]);
}

// Leaves the game's generator alone.
template <class T>
void Shuffle(List<T>& list) {
    RandomGenerator generator(std::random_device{}());
    // Works from the back: the item drawn from the first n settles at n - 1 and isn't touched
    // again.
    for (int n = list.count(); n > 1; --n) std::swap(list[generator.Range(0, n)], list[n - 1]);
}

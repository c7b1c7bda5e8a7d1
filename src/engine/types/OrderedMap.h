#pragma once

#include "engine/types/Failure.h"

#include <algorithm>
#include <initializer_list>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

/// A map that keeps the order in which its keys were added. Item bars, areas and
/// hints show their entries in that order, so a hashed map would be a fault.
/// References to values hold until the next change of the set of keys.
template <class K, class V> class OrderedMap {
public:
    using Entry = std::pair<const K, V>;
    using value_type = Entry;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<std::pair<K, V>> list)
    {
        for (const auto& [key, value] : list) {
            Set(key, value);
        }
    }
    OrderedMap(const OrderedMap& other) = default;
    OrderedMap(OrderedMap&& other) noexcept = default;
    OrderedMap& operator=(OrderedMap other) noexcept
    {
        entries.swap(other.entries);
        places.swap(other.places);
        return *this;
    }

    auto begin() { return entries.begin(); }
    auto end() { return entries.end(); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }
    std::size_t size() const { return entries.size(); }
    bool empty() const { return entries.empty(); }
    void clear()
    {
        entries.clear();
        places.clear();
    }

    bool Contains(const K& key) const { return places.contains(key); }
    /// The value, or null.
    V* Find(const K& key)
    {
        const auto place = places.find(key);
        return place == places.end() ? nullptr : &entries[place->second].second;
    }
    const V* Find(const K& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
    /// The value; `KeyNotFound` when there is none.
    V& At(const K& key)
    {
        if (V* value = Find(key)) {
            return *value;
        }
        throw KeyNotFound("The key is not in the map");
    }
    const V& At(const K& key) const { return const_cast<OrderedMap*>(this)->At(key); }
    /// The value; a new one at the end when there is none.
    V& operator[](const K& key)
    {
        if (V* value = Find(key)) {
            return *value;
        }
        places.emplace(key, entries.size());
        return entries.emplace_back(key, V()).second;
    }
    /// Adds at the end, or replaces the value where it stands.
    void Set(const K& key, V value) { (*this)[key] = std::move(value); }
    bool Remove(const K& key)
    {
        const auto place = places.find(key);
        if (place == places.end()) {
            return false;
        }
        // Keys are const, so entries move by being made anew.
        std::vector<Entry> kept;
        kept.reserve(entries.size());
        for (std::size_t i = 0; i < entries.size(); ++i) {
            if (i != place->second) {
                kept.emplace_back(entries[i].first, std::move(entries[i].second));
            }
        }
        entries.swap(kept);
        places.clear();
        for (std::size_t i = 0; i < entries.size(); ++i) {
            places.emplace(entries[i].first, i);
        }
        return true;
    }

    bool operator==(const OrderedMap& other) const { return entries == other.entries; }

private:
    std::vector<Entry> entries;
    std::unordered_map<K, std::size_t> places;
};

/// A set that keeps the order in which its members were added.
template <class T> class OrderedSet {
public:
    using value_type = T;

    OrderedSet() = default;
    OrderedSet(std::initializer_list<T> list)
    {
        for (const T& item : list) {
            Add(item);
        }
    }

    auto begin() const { return items.begin(); }
    auto end() const { return items.end(); }
    std::size_t size() const { return items.size(); }
    bool empty() const { return items.empty(); }
    void clear() { items.clear(), places.clear(); }

    bool Contains(const T& item) const { return places.contains(item); }
    /// False when it was there already.
    bool Add(const T& item)
    {
        if (!places.emplace(item, true).second) {
            return false;
        }
        items.push_back(item);
        return true;
    }
    bool Remove(const T& item)
    {
        if (places.erase(item) == 0) {
            return false;
        }
        items.erase(std::find(items.begin(), items.end(), item));
        return true;
    }

    bool operator==(const OrderedSet& other) const { return items == other.items; }

private:
    std::vector<T> items;
    std::unordered_map<T, bool> places;
};

} // namespace engine

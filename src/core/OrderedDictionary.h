#pragma once

#include "engine/types/Failure.h"

#include <algorithm>
#include <cstddef>
#include <functional>
#include <unordered_map>
#include <utility>
#include <vector>

namespace vistoro {

/// A dictionary whose entries also stand in an order of their own, so that a row
/// of a list can be found by its key and by its place. Walking it while it
/// changes is an error that the next step of the walk reports.
template <class Key, class Value, class Hash = std::hash<Key>, class Equal = std::equal_to<Key>>
class OrderedDictionary {
public:
    using Pair = std::pair<const Key&, const Value&>;

    class Iterator {
    public:
        Iterator(const OrderedDictionary& dictionary, std::size_t position)
            : dictionary(&dictionary),
              position(position),
              version(dictionary.version)
        {
        }
        Pair operator*() const { return { dictionary->keys[position], dictionary->values[position] }; }
        Iterator& operator++()
        {
            if (version != dictionary->version) {
                throw engine::InvalidOperation("Collection was modified; enumeration operation may not execute.");
            }
            ++position;
            return *this;
        }
        bool operator==(const Iterator& other) const { return position == other.position; }

    private:
        const OrderedDictionary* dictionary; // walks never outlive their dictionary
        std::size_t position;
        std::size_t version;
    };

    Iterator begin() const { return { *this, 0 }; }
    Iterator end() const { return { *this, keys.size() }; }
    int Count() const { return static_cast<int>(keys.size()); }
    const std::vector<Key>& Keys() const { return keys; }
    const std::vector<Value>& Values() const { return values; }

    void Add(const Key& key, Value value) { Insert(Count(), key, std::move(value)); }
    void Insert(int index, const Key& key, Value value)
    {
        CheckPosition(index, Count() + 1);
        if (!places.emplace(key, index).second) {
            throw engine::ArgumentFailure("An entry with this key is there already", "key");
        }
        keys.insert(keys.begin() + index, key);
        values.insert(values.begin() + index, std::move(value));
        Renumber(index + 1);
    }

    bool ContainsKey(const Key& key) const { return places.contains(key); }
    int IndexOf(const Key& key) const ///< -1 when absent
    {
        const auto place = places.find(key);
        return place == places.end() ? -1 : place->second;
    }
    const Key& GetKey(int index) const { return keys[CheckPosition(index, Count())]; }
    Value& At(int index) { return values[CheckPosition(index, Count())]; }
    const Value& At(int index) const { return values[CheckPosition(index, Count())]; }

    /// The value, or null.
    Value* TryGetValue(const Key& key)
    {
        const int index = IndexOf(key);
        return index < 0 ? nullptr : &values[index];
    }
    /// The value of the key; `KeyNotFound` when absent.
    const Value& Get(const Key& key) const
    {
        const int index = IndexOf(key);
        if (index < 0) {
            throw engine::KeyNotFound("The key is not in the dictionary");
        }
        return values[index];
    }
    /// Replaces the value where it stands, or appends a new entry.
    void Set(const Key& key, Value value)
    {
        if (Value* present = TryGetValue(key)) {
            *present = std::move(value);
        } else {
            Add(key, std::move(value));
        }
    }
    /// Replaces the entry at a place; the new key must not stand elsewhere.
    void SetPair(int index, const Key& key, Value value)
    {
        CheckPosition(index, Count());
        if (!Equal()(keys[index], key)) {
            if (!places.emplace(key, index).second) {
                throw engine::ArgumentFailure("An entry with this key is there already", "key");
            }
            places.erase(keys[index]);
            keys[index] = key;
        }
        values[index] = std::move(value);
    }

    bool Remove(const Key& key)
    {
        const int index = IndexOf(key);
        if (index >= 0) {
            RemoveAt(index);
        }
        return index >= 0;
    }
    void RemoveAt(int index)
    {
        CheckPosition(index, Count());
        places.erase(keys[index]);
        keys.erase(keys.begin() + index);
        values.erase(values.begin() + index);
        Renumber(index);
    }
    void Clear()
    {
        places.clear();
        keys.clear();
        values.clear();
        ++version;
    }

private:
    static int CheckPosition(int index, int end)
    {
        if (index < 0 || index >= end) {
            throw engine::ArgumentOutOfRange("The index is negative or outside the bounds of the collection.", "index");
        }
        return index;
    }
    void Renumber(int from)
    {
        for (int i = from; i < Count(); ++i) {
            places[keys[i]] = i;
        }
        ++version;
    }

    std::unordered_map<Key, int, Hash, Equal> places;
    std::vector<Key> keys;
    std::vector<Value> values; // parallel to `keys`
    std::size_t version = 0; // counts changes of the entries, not of their values
};

/// A new dictionary of the elements under the keys that `keyOf` gives them.
template <class Sequence, class KeyOf> auto ToOrderedDictionary(const Sequence& source, const KeyOf& keyOf)
{
    using Element = std::decay_t<decltype(*std::begin(source))>;
    OrderedDictionary<std::decay_t<std::invoke_result_t<KeyOf, const Element&>>, Element> dictionary;
    for (const Element& element : source) {
        dictionary.Add(std::invoke(keyOf, element), element);
    }
    return dictionary;
}

} // namespace vistoro

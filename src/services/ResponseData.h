#pragma once

#include "engine/types/Type.h"

#include <vector>

namespace vistoro {

/// How the publisher's backend wraps its answers to calls of the game's own: read them with `engine::FromJson`.
template <class T> struct ResponseData {
    static void Describe(engine::Type<ResponseData>& type) { type.Field("data", &ResponseData::data); }
    T data {};
};
template <class T> using ResponseDataArr = ResponseData<std::vector<T>>;

} // namespace vistoro

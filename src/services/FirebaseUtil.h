#pragma once

#include "engine/app/GuardedEvent.h"
#include "engine/types/TypeInfo.h"
#include "sdk/Values.h"

#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Json;
class ValueType;
template <class T> const ValueType& ValueTypeOf();
} // namespace engine

namespace Talvo {
struct CloudUser;
}

namespace vistoro {

/// The game's side of the cloud backend: crash reports, remote values, the player's
/// cloud documents.
class FirebaseUtil {
public:
    /// The SDK has started: reports and writes reach the backend from here on.
    static bool IsFirebaseInitialized();
    /// Starts analytics and crash reporting, once the backend is ready. `tellOfPlayer`: see `Analytics`.
    static void InitializeFirebaseComp(const engine::Action& tellOfPlayer = {});

    // Crash reports.

    /// Writes a line about the failure, and the failure, to the game log and to the
    /// crash reports. Before the SDK has started both wait until crash reporting does, if need be
    /// that of the next program. Any thread.
    static void LogException(const std::exception_ptr& failure, std::string_view log = {});
    static void LogMessage(const std::string& message, bool isError = false);
    /// A fact that goes with every later crash report, such as the running level.
    static void SetCustomData(const std::string& key, const std::string& value);

    /// What experiments know this installation by; empty until it was asked for. It is a token:
    /// show it `Masked`.
    static const std::string& FirebaseABTestID();
    static void InitFirebaseABID(engine::Action callback = {}); ///< called once it is there

    // Remote configuration.

    /// Asks every section of the configuration for the default under its key.
    static engine::GuardedEvent<Talvo::RemoteData&>& OnSetDefaultParams();
    static engine::GuardedEvent<>& OnFetchRemoteSuccess();
    static const Talvo::RemoteData& InitDefaultParams();
    static void InvokeFetchRemoteSuccess();

    // Single values; 0, false and empty where nobody has set one.
    static bool GetRemoteBooleanValue(const std::string& key);
    static int GetRemoteIntValue(const std::string& key);
    static std::int64_t GetRemoteLongValue(const std::string& key);
    static double GetRemoteDoubleValue(const std::string& key);
    static std::string GetRemoteStringValue(const std::string& key);

    /// The section under the key, read from its JSON text; null when there is none or it is damaged.
    template <class T> static std::unique_ptr<T> GetRemoteConfig(const std::string& key)
    {
        auto section = std::make_unique<T>();
        return ReadRemoteConfig(key, engine::TypeOf<T>(), section.get()) ? std::move(section) : nullptr;
    }
    /// Fills a newly made section; false when there is none or it is damaged.
    static bool ReadRemoteConfig(const std::string& key, const engine::TypeInfo& type, void* section);

    static int HourglassAddTime(); ///< seconds
    static bool NewMapPopupWindowsIsOpen();
    static bool NewEventsPopupWindowsIsOpen();
    static int ItemStoreShowStyle(); ///< 1 to 3

    // Cloud documents.

    static std::optional<Talvo::CloudUser> CurrentUser(); ///< none: nobody has signed in

    // Nobody hears of a write that fails.

    static void FireStore_SetDocument(const std::string& collection, const engine::Json& fields); ///< a new one
    /// Sets these fields of the document and keeps the others. Maps are merged entry by
    /// entry, unless the field is named in `wholeFields`.
    static void FireStore_SetData(const std::string& collection, const std::string& document,
        const engine::Json& fields, std::span<const std::string> wholeFields = {});
    /// Only of a document that exists.
    static void FireStore_UpdateData(
        const std::string& collection, const std::string& document, const engine::Json& fields);
    static void FireStore_UpdateData(const std::string& collection, const std::string& document,
        const std::string& field, const engine::Json& value);

    // What `fail` hears of a document that is missing, or doesn't fit the class.
    static constexpr const char* NoDocument = "no document exist";
    static constexpr const char* NoFit = "conver to is null";

    /// One of the two is called, on the main thread: at once when the SDK has not
    /// started, else in a later frame.
    template <class T>
    static void FireStore_GetDocumentDataAsync(const std::string& collection, const std::string& document,
        std::function<void(const T&)> success, std::function<void(const std::string& failure)> fail)
    {
        ReadDocument(
            collection, document, engine::ValueTypeOf<T>(),
            [success = std::move(success)](const void* data) { success(*static_cast<const T*>(data)); },
            std::move(fail));
    }

    /// The same, but a document that is missing or doesn't fit is no failure: `success` gets null.
    template <class T>
    static void FireStore_GetDocumentData(const std::string& collection, const std::string& document,
        std::function<void(const T*)> success, std::function<void(const std::string& failure)> fail)
    {
        ReadDocument(
            collection, document, engine::ValueTypeOf<T>(),
            [success](const void* data) { success(static_cast<const T*>(data)); },
            [success, fail = std::move(fail)](const std::string& failure) {
                failure == NoDocument || failure == NoFit ? success(nullptr) : fail(failure);
            });
    }

    /// The same without a class, so that one odd field spoils nothing.
    static void FireStore_GetDocumentDataAsync(const std::string& collection, const std::string& document,
        std::function<void(const engine::Json&)> success, std::function<void(const std::string& failure)> fail);
    static void FireStore_GetDocumentData(const std::string& collection, const std::string& document,
        std::function<void(const engine::Json&)> success, std::function<void(const std::string& failure)> fail)
    {
        FireStore_GetDocumentDataAsync(collection, document, std::move(success), std::move(fail));
    }

    /// All documents of a collection. One that doesn't fit the class is a failure.
    template <class T>
    static void FireStore_GetCollections(const std::string& collection,
        std::function<void(const std::vector<T>&)> success, std::function<void(const std::string& failure)> fail)
    {
        ReadCollection(
            collection, engine::ValueTypeOf<std::vector<T>>(),
            [success = std::move(success)](const void* all) { success(*static_cast<const std::vector<T>*>(all)); },
            std::move(fail));
    }
    template <class T>
    static void FireStore_GetCollectionsAsync(const std::string& collection,
        std::function<void(const std::vector<T>&)> success, std::function<void(const std::string& failure)> fail)
    {
        FireStore_GetCollections<T>(collection, std::move(success), std::move(fail));
    }
    static void FireStore_GetCollections(const std::string& collection,
        std::function<void(const std::vector<engine::Json>&)> success,
        std::function<void(const std::string& failure)> fail);

    /// When a folder of downloads has changed, as its document tells.
    static void GetResourcesUpdateTime(const std::string& collection, const std::string& document,
        std::function<void(const engine::Json&)> success, std::function<void()> fail);

private:
    static void ReadDocument(const std::string& collection, const std::string& document, const engine::ValueType& type,
        std::function<void(const void*)> success, std::function<void(const std::string&)> fail);
    static void ReadCollection(const std::string& collection, const engine::ValueType& type,
        std::function<void(const void*)> success, std::function<void(const std::string&)> fail);
    /// Makes what is read into a value of the type.
    static std::function<void(const engine::Json&)> Converted(const engine::ValueType& type,
        std::function<void(const void*)> success, std::function<void(const std::string&)> fail);
};

} // namespace vistoro

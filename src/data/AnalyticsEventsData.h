#pragma once

namespace engine {
template <class T> class Type;
}

namespace vistoro {

/// The number of the next Events level, for its events.
class AnalyticsEventsData {
public:
    static void Describe(engine::Type<AnalyticsEventsData>& type);

    static constexpr const char* prefKey = "events_anlytics_data";

    static AnalyticsEventsData GetAnalyticsData();
    int PassCount() const { return passedCount; }
    void SetPassCount(int count);
    void SaveData() const;

private:
    int passedCount = 1;
};

} // namespace vistoro

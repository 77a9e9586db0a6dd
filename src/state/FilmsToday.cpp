#include "state/FilmsToday.h"

#include "platform/store/KeyValueStore.h"
#include "state/StoredTime.h"
#include "state/UserDataUtils.h"

namespace {
constexpr const char* Day = "DayWatchAds";

bool CountsAreOfToday() {
    auto day = StoredTime(Day);
    return day && day->DayNumber() == Now().DayNumber();
}
}  // namespace

int DailyFilms::Left() const {
    int watched = CountsAreOfToday() ? Store().GetInt(key) : 0;
    return std::max(0, GameSetting.*most - watched);
}

void DailyFilms::Count() const {
    Store().Batch([this] {
        if (!CountsAreOfToday())
            for (const DailyFilms& one : {FilmsOfMap, FilmsOfShop}) UserDataUtils::SetInt(one.key, 0);
        UserDataUtils::SetString(Day, Now().Text());
        UserDataUtils::SetInt(key, Store().GetInt(key) + 1);
    });
}

int SecondsToNewFilms() {
    constexpr int64_t DayLong = 86400;
    return static_cast<int>((Now().DayNumber() + 1) * DayLong - Now().seconds);
}

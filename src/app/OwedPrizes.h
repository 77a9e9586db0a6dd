// Prizes that the player sees arrive before he has them. They are recorded as owed at once, together with the marks
// that belong to them, and paid when the coins have landed:
//
//     Store().Batch([&] { StoreRankAndKey(); prizes.Owe({.coins = 80, .reason = "ADD_COIN_WIN"}); });
//     ... when the flight ends: prizes.Pay();
//
// A screen holds them as a field: what is still owed when the screen goes is paid then. Whatever happens between, even a
// crash, each prize is paid once: recording is one write, paying is one write. They can be moved to the screen that shows
// them: see popups/RewardPopup.h.
#pragma once
#include <map>
#include <string>
#include <utility>
#include <vector>

class Json;

struct Prize {
    int coins = 0, gems = 0;
    int heartMinutes = 0;           // of unlimited hearts
    std::map<int, int> boosters{};  // by number, see GameData.Booster
    std::string reason{};           // for the statistics, with details if there are any
    std::string desc{}, detail{};
    std::string transaction{};  // of the store, if it was paid for

    Json Noted() const;  // as it is stored
    static Prize Read(const Json& noted);
};

class OwedPrizes {
  public:
    OwedPrizes() = default;
    OwedPrizes(OwedPrizes&& other) noexcept : owed(std::exchange(other.owed, {})) {}  // now this one pays
    OwedPrizes& operator=(OwedPrizes&& other) noexcept { return std::swap(owed, other.owed), *this; }
    ~OwedPrizes() { Pay(); }

    void Owe(const Prize& prize);
    void Pay();                         // all of this screen; a second call does nothing
    void LeaveOwed() { owed.clear(); }  // nobody has seen them yet: the next start hands them over

    static std::vector<Prize> PayAll();  // what a crash left owed, at the next start

  private:
    std::vector<int> owed;  // their numbers in the record
};

// Rewards that are paid after an animation has shown them. They are recorded as owed at once, together with the stored
// values that belong to them, and paid when the coins have landed:
//
//     Storage().Batch([&] { StoreRankAndKey(); rewards.Add({.coins = 80, .reason = "ADD_COIN_WIN"}); });
//     ... when the flight ends: rewards.Grant();
//
// A screen holds them in a field; when the screen goes, it pays what is still owed. Each reward is paid exactly once,
// even after a crash, because recording is one write and paying is another. They can be moved to the screen that
// shows them: see popups/RewardPopup.h.
#pragma once
#include <map>
#include <string>
#include <utility>
#include <vector>

class Json;

struct Reward {
    int coins = 0, gems = 0;
    int heartMinutes = 0;           // of unlimited hearts
    std::map<int, int> boosters{};  // by number, see GameData.BoosterCount
    std::string reason{};           // for the analytics, with details if there are any
    std::string desc{}, detail{};
    std::string transaction{};  // the store's transaction, if it was bought

    Json ToJson() const;  // the form in which it is stored
    static Reward FromJson(const Json& json);
};

class PendingRewards {
  public:
    PendingRewards() = default;
    PendingRewards(PendingRewards&& other) noexcept
        : ids(std::exchange(other.ids, {})) {}  // now this one pays
    PendingRewards& operator=(PendingRewards&& other) noexcept { return std::swap(ids, other.ids), *this; }
    ~PendingRewards() { Grant(); }

    void Add(const Reward& reward);
    void Grant();                             // pays them all; a second call does nothing
    void GrantAtNextStart() { ids.clear(); }  // the player hasn't seen them yet: the next start pays them

    static std::vector<Reward> GrantAll();  // at the next start, pays what a crash left owed

  private:
    std::vector<int> ids;  // their numbers in the record
};

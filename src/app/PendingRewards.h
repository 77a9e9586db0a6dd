// Rewards that the player gets after an animation has shown them. They are stored as pending immediately, in the
// same write as the progress that earned them, and granted when the flying coins have landed:
//
//     Storage().Batch([&] { RecordWin(); rewards.Add({.coins = 80, .reason = "ADD_COIN_WIN"}); });
//     ... when the animation ends: rewards.Grant();
//
// `rewards` is a field of the screen, so they are granted at the latest when the screen is destroyed, unless it has
// called GrantAtNextStart(). Each reward is granted exactly once, even after a crash, because one write both grants
// it and removes it from the pending rewards. Pending rewards can be moved to the screen that shows them, see
// popups/RewardPopup.h.
#pragma once
#include <map>
#include <string>
#include <utility>
#include <vector>

class Json;

struct Reward {
    int coins = 0, gems = 0;
    int heartMinutes = 0;           // minutes of unlimited hearts
    std::map<int, int> boosters{};  // counts by booster number, see BoosterTable.h
    std::string reason{};           // for analytics; the next two fields are its details, such as "REST_1"
    std::string desc{}, detail{};
    std::string transaction{};  // the app store's id of the purchase, if the reward was bought

    Json ToJson() const;  // the form in which it is stored
    static Reward FromJson(const Json& json);
};

class PendingRewards {
  public:
    PendingRewards() = default;
    PendingRewards(PendingRewards&& other) noexcept
        : ids(std::exchange(other.ids, {})) {}  // now this object grants them
    // Swaps, so that the rewards that this object held before are granted when `other` is destroyed.
    PendingRewards& operator=(PendingRewards&& other) noexcept {
        std::swap(ids, other.ids);
        return *this;
    }
    ~PendingRewards() { Grant(); }

    void Add(const Reward& reward);
    void Grant();                             // a second call does nothing
    void GrantAtNextStart() { ids.clear(); }  // leaves them pending, because the player hasn't seen them yet

    // Called at the start of the program. Grants and returns what is still pending, for example after a crash.
    static std::vector<Reward> GrantAll();

  private:
    std::vector<int> ids;  // of the rewards in the stored record
};

// The chef's six outfits: their prices and bonuses, which of them the player owns, and which one the chef wears.
// The player owns the first from the start.
#pragma once
#include <functional>
#include <string>
#include <string_view>

struct Outfit {
    static constexpr int Count = 6;
    enum class BonusKind { Nothing, Speed, Patience };

    int id = 0;  // 0 to 5
    BonusKind bonusKind = BonusKind::Nothing;
    int bonusPercent = 0;
    int price = 0;  // in coins
    // The wardrobe sells the outfit from this level of world 1 on. The screen before a level sells it at any time.
    int unlockLevel = 0;

    static Outfit Of(int id);
    static int WornId();  // the current outfit's id; 0 if the stored id is unknown to this version of the game
    // The name of a figure with the outfit that it wears: "chef-3" for "chef". Other figures keep their names.
    static std::string DressedFigure(std::string_view figure);

    std::string Skin() const;  // for Skeleton::SetSkin: "normal", "fashion-3"
    std::string NameTextKey() const { return "Outfit" + std::to_string(id); }
    const char* BonusTextKey() const;

    bool IsOwned() const;
    bool IsWorn() const;
    void Wear() const;
    // Calls `onBought` when the player has paid, possibly after the screen has closed. Values that `onBought` stores
    // are written to disk together with the payment.
    void Buy(const std::function<void()>& onBought) const;
};

// The chef's six outfits: their prices and bonuses, which ones the player owns, and which one she wears. She owns the first
// from the start. She wears her outfit on every screen, see Figures::outfitOf.
#pragma once
#include <functional>
#include <string>
#include <string_view>

struct Outfit {
    static constexpr int Count = 6;
    enum class BonusKind { Nothing, Speed, Patience };

    int id = 0;  // 0 to 5
    BonusKind gives = BonusKind::Nothing;
    int percent = 0;
    int price = 0;      // coins
    int fromLevel = 0;  // of the first world; unlocks the outfit

    static Outfit Of(int id);
    static int Worn();  // also 0 for an outfit that only a newer version has
    static std::string WornBy(std::string_view figure);

    std::string Skin() const;
    std::string Name() const { return "Outfit" + std::to_string(id); }  // a text key
    const char* Bonus() const;

    bool IsOwned() const;
    bool IsWorn() const;
    void Wear() const;
    void Buy(const std::function<void()>& then) const;  // `then` runs in the same write as the payment
};

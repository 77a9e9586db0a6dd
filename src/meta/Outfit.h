// The chef's six outfits: what each costs and brings, which ones the player has, and which one she wears. The first is hers
// from the start. She wears it on every screen, see Figures::wears.
#pragma once
#include <functional>
#include <string>
#include <string_view>

struct Outfit {
    static constexpr int Count = 6;
    enum class Gives { Nothing, Speed, Patience };

    int id = 0;  // 0 to 5
    Gives gives = Gives::Nothing;
    int percent = 0;
    int price = 0;      // coins
    int fromLevel = 0;  // of the first world; the wardrobe sells it from there on

    static Outfit Of(int id);
    static int Worn();  // 0, too, for one that only a newer version has
    static std::string WornBy(std::string_view figure);

    std::string Skin() const;
    std::string Name() const { return "Outfit" + std::to_string(id); }  // terms
    const char* Bonus() const;

    bool IsOwned() const;
    bool IsWorn() const;
    void Wear() const;
    void Buy(const std::function<void()>& then) const;  // `then` belongs to the purchase
};

/*
 * Builds an outfit's data from its id and the "Fashion" table; ownership and the worn id live in
 * GameData, not in the struct. Wear() stores the id together with the bonus: the percentage goes
 * under the key for its kind, and ActiveBonusKey holds the name of that key. IsWorn() and
 * DressedFigure() both read the id back through WornId().
 */
#include "meta/Outfit.h"

#include <cstdint>

#include "app/MyFirebaseTracking.h"
#include "app/Pay.h"
#include "platform/storage/KeyValueStore.h"
#include "state/ConnectDB.h"
#include "state/GameData.h"
#include "state/UserDataUtils.h"

namespace {
// The stored keys of the percentages, by BonusKind. Despite "BURGER" in them, the bonuses apply in all restaurants.
constexpr const char* StoredBonusKeys[]{"", "DELTA_SPEED_CHARACTER_BURGER", "DELTA_CUSTOMER_PATIENCE_BURGER"};
}  // namespace

Outfit Outfit::Of(int id) {
    Outfit outfit{.id = id};
    // Id 3 gives Speed and id 4 gives Patience, while id 0 keeps Nothing.
    if (id > 0) outfit.bonusKind = id <= 3 ? BonusKind::Speed : BonusKind::Patience;
    // Without a row for this id, the percentage, price and level stay 0.
    for (const ConfigRow* row : ConnectDB.Table("Fashion").Where("ID", int64_t{id})) {
        outfit.bonusPercent = row->Int(2);
        outfit.price = row->Int(3);
        outfit.unlockLevel = row->Int(4);
    }
    return outfit;
}

int Outfit::WornId() {
    const int id = GameData.OnGetUseCharacter();
    return id > 0 && id < Count ? id : 0;
}

std::string Outfit::DressedFigure(std::string_view figure) {
    const int id = figure == "chef" ? WornId() : 0;
    return std::string(figure) + (id > 0 ? "-" + std::to_string(id) : "");
}

std::string Outfit::Skin() const { return id == 0 ? "normal" : "fashion-" + std::to_string(id); }

const char* Outfit::BonusTextKey() const {
    static constexpr const char* textKeys[]{"Decorate5", "Decorate2", "Decorate3"};  // by BonusKind
    return textKeys[static_cast<size_t>(bonusKind)];
}

bool Outfit::IsOwned() const { return id == 0 || GameData.IsBoughtCharacter(id); }
bool Outfit::IsWorn() const { return WornId() == id; }

void Outfit::Wear() const {
    Storage().Batch([this] {
        GameData.OnSetUseCharacter(id);
        // Only the name of the active key is deleted; a percentage stored for an earlier outfit
        // stays under its own key.
        if (bonusKind == BonusKind::Nothing) return UserDataUtils::DeleteKey(GameData.ActiveBonusKey);
        const char* bonusKey = StoredBonusKeys[static_cast<size_t>(bonusKind)];
        UserDataUtils::SetFloat(bonusKey, static_cast<float>(bonusPercent));
        UserDataUtils::SetString(GameData.ActiveBonusKey, bonusKey);
    });
    // For analytics, the ids count from 0, but the names from 1.
    MyFirebaseTracking::UseCharactor(id, "Fashion_" + std::to_string(id + 1));
}

void Outfit::Buy(const std::function<void()>& onBought) const {
    if (IsOwned()) return;
    // The payment may finish after this object is gone, so the callback holds a copy of the
    // outfit.
    Pay({.coins = price, .reason = "BUY_FASHION", .desc = "ID_" + std::to_string(id), .reportsZeroAmounts = true},
        [outfit = *this, onBought] {
            GameData.OnSaveBoughtCharacter(outfit.id);
            if (onBought) onBought();
        });
}

#include "meta/Achievement.h"

#include <algorithm>

#include "platform/store/KeyValueStore.h"
#include "state/ConnectDB.h"
#include "state/UserDataUtils.h"

namespace {
std::string Mark(int number, int tier) {
    return "OpenAchie_" + std::to_string(number - 1) + "level" + std::to_string(tier);
}

Achievement Read(const ConfigRow& row, int number) {
    std::string type = "Type" + std::to_string(number);
    Achievement its{.number = number,
                    .score = Store().GetInt("Score" + type),
                    .taken = std::clamp(Store().GetInt("LevelDone" + type), 0, Achievement::Tiers)};
    for (int tier = 0; tier < Achievement::Tiers; ++tier) {
        auto at = static_cast<size_t>(tier);
        its.goals[at] = row.Int(3 + tier), its.gems[at] = std::max(0, row.Int(6 + tier));
    }
    return its;
}
}  // namespace

std::vector<Achievement> Achievement::All() {
    std::vector<Achievement> all;
    for (const ConfigRow& row : ConnectDB.Table("Achivement").rows)
        all.push_back(Read(row, static_cast<int>(all.size()) + 1));
    return all;
}

Achievement Achievement::Of(int number) {
    return Read(ConnectDB.Table("Achivement").rows.at(static_cast<size_t>(number) - 1), number);
}

int Achievement::ToCollect() {
    return static_cast<int>(std::ranges::count_if(All(), &Achievement::CanClaim));
}

int Achievement::Reached() const {
    int tiers = 0;
    while (tiers < Tiers && score >= goals[static_cast<size_t>(tiers)]) ++tiers;
    return tiers;
}

int Achievement::News() {
    int last = 0;
    for (const Achievement& its : All()) {
        int reached = its.Reached();
        if (reached == 0 || Store().HasKey(Mark(its.number, reached))) continue;
        last = its.number;
        if (its.number == 1) break;
    }
    return last;
}

void Achievement::NoteNews() {
    Store().Batch([] {
        for (const Achievement& its : All())
            for (int tier = its.Reached(); tier > 0; --tier)
                if (std::string mark = Mark(its.number, tier); !Store().HasKey(mark))
                    UserDataUtils::SetString(mark, "Ok");
    });
}

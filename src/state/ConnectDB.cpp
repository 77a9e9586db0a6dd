#include "state/ConnectDB.h"

#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/net/Digest.h"
#include "platform/store/KeyValueStore.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"

ConnectDBState ConnectDB;

namespace {
constexpr uintmax_t LeastDownload = 102400;  // bytes; what is not larger was no whole download

// A table that is missing or broken costs its own values, not those of the readers after it.
void Run(std::initializer_list<void (*)()> readers) {
    for (auto reader : readers) try {
            reader();
        } catch (const std::exception& problem) {
            LogError(problem.what());
        }
}

// A downloaded file that is gone or too small is passed over. One that cannot be read is forgotten together
// with its version, so that the next start downloads it again.
bool ReadDownload(ConnectDBState& to) {
    std::string version = TheDevice().AppVersion(), key = GameConstan.PATH_DATABASE + version;
    std::filesystem::path file = Store().GetString(key);
    std::error_code gone;
    uintmax_t size = file.empty() ? 0 : std::filesystem::file_size(file, gone);
    if (gone || size <= LeastDownload) return false;
    // The version is the file's sum, if it came from our own web host.
    const std::string sum = Store().GetString("VersionDB" + version);
    bool isWhole = sum.size() != 64 || Sha256OfFile(file) == sum;
    if (isWhole && to.tables.Read(file)) return to.path = file, true;
    for (const std::string& about : {key, "dataName" + version, "VersionDB" + version})
        Store().DeleteKey(about);
    return false;
}

// The shipped file is read from a copy in the player's folder, because a phone cannot open files inside its
// package. The copy follows the shipped file: an update, or damage, replaces it.
bool ReadShipped(ConnectDBState& to) {
    std::filesystem::path shipped = TheDevice().AssetFolder() / GameConstan.dataLocal;
    std::filesystem::path copy = TheDevice().DataFolder() / ("Shipped_" + shipped.filename().string());
    auto content = ReadFile(shipped);
    if (content && content != ReadFile(copy)) ReplaceFile(copy, *content);
    for (const auto& file : {copy, shipped})  // the second for a full disk
        if (to.tables.Read(file)) return to.path = file, true;
    return false;
}
}  // namespace

bool ConnectDBState::Connect() {
    if (!ReadDownload(*this) && !ReadShipped(*this)) {
        LogError("no configuration can be read");
        return false;
    }
    Log("configuration: " + path.string());
    Run({LoadKeyIAP, LoadKeysBundle});
    return GameSetting.isCheckConnected = true;
}

void ConnectDBState::LoadDataGame() {
    Run({LoadSpeedChar,
         LoadRewardCustomerAds,
         LoadPerRewardCustomerAds,
         LoadCoinsData,
         LoadGemsData,
         LoadPriceBoostShop,
         LoadInfoCombo,
         LoadSpinWheelRatio,
         LoadSpinWheelReward,
         LoadInfoBosster,
         LoadMaxAds,
         LoadUpdateCupcake,
         LoadUpdateCupcakePrice,
         LoadRewardWatchVideo,
         LoadRewardWatchVideoPer,
         LoadRateAds,
         LoadShowSPRest,
         LoadCoutryLanguage,
         LoadKeyIAP,
         LoadKeysBundle,
         LoadLevelBoost,
         [] {
             for (int pack = 1; pack <= 5; ++pack) LoadStaterKit(pack);
         },
         LoadRewardIAPAds,
         LoadDailyBonus,
         LoadGemSalesQuantity,
         LoadGemSalesPercent});
}

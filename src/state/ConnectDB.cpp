#include "state/ConnectDB.h"

#include <exception>
#include <system_error>

#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/net/Digest.h"
#include "platform/storage/KeyValueStore.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"

ConnectDBState ConnectDB;

namespace {
constexpr uintmax_t MinDownloadBytes = 102400;  // files up to this size are incomplete downloads

// If a table is missing or broken, only its own values are lost: the other readers still run.
void RunAll(std::initializer_list<void (*)()> readers) {
    for (auto reader : readers) try {
            reader();
        } catch (const std::exception& error) {
            LogError(error.what());
        }
}

// If the downloaded file is missing, too small or damaged, deletes the stored path and version, so that the next start
// downloads it again.
bool ReadDownload(ConnectDBState& database) {
    std::string appVersion = TheDevice().AppVersion(), pathKey = GameConstan.PATH_DATABASE + appVersion;
    std::filesystem::path file = Storage().GetString(pathKey);
    std::error_code error;
    bool isComplete = std::filesystem::file_size(file, error) > MinDownloadBytes && !error;
    // Our own web host uses the file's SHA-256 (64 digits) as its version. Other versions can't be checked.
    const std::string databaseVersion = Storage().GetString(GameConstan.DatabaseVersionKey + appVersion);
    if (databaseVersion.size() == 64) isComplete &= Sha256OfFile(file) == databaseVersion;
    if (isComplete && database.tables.Read(file)) {
        database.path = file;
        return true;
    }
    for (const std::string& staleKey :
         {pathKey, GameConstan.DatabaseNameKey + appVersion, GameConstan.DatabaseVersionKey + appVersion})
        Storage().DeleteKey(staleKey);
    return false;
}

// Reads the shipped file from a copy in the player's folder, because SQLite can't open files inside a phone's app
// package. The copy is replaced when it differs from the shipped file, after an update or damage.
bool ReadShipped(ConnectDBState& database) {
    std::filesystem::path shipped = TheDevice().AssetFolder() / GameConstan.dataLocal;
    std::filesystem::path copy = TheDevice().DataFolder() / ("Shipped_" + shipped.filename().string());
    auto content = ReadFile(shipped);
    if (content && content != ReadFile(copy)) WriteFileAtomically(copy, *content);
    for (const auto& file : {copy, shipped})  // the shipped file itself is read if the copy couldn't be written
        if (database.tables.Read(file)) {
            database.path = file;
            return true;
        }
    return false;
}
}  // namespace

bool ConnectDBState::Connect(bool useDownload) {
    if (!(useDownload && ReadDownload(*this)) && !ReadShipped(*this)) {
        LogError("cannot read any configuration database, neither a downloaded nor the shipped one");
        return false;
    }
    Log("using the configuration database " + path.string());
    RunAll({LoadKeyIAP, LoadKeysBundle});  // LoadDataGame() reads them again with the other tables
    return GameSetting.isCheckConnected = true;
}

void ConnectDBState::LoadTitleData() {
    RunAll({LoadCoutryLanguage, LoadInfoVersion, LoadThanksUpdate, LoadInfoTestButton});
}

void ConnectDBState::LoadDataGame() {
    RunAll({LoadSpeedChar,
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

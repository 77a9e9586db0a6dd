#include "start/UpdateCheck.h"

#include <algorithm>
#include <cstdint>
#include <filesystem>
#include <string>

#include "app/VersionFile.h"
#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/net/Digest.h"
#include "platform/storage/KeyValueStore.h"
#include "state/GameConstan.h"

REGISTER_COMPONENT(UpdateCheck);

void UpdateCheck::Start() {
    if (task.IsRunning()) return;
    startTime = SteadyClock::now();
    task = Run(FetchUpdates());
}

bool UpdateCheck::ShouldTitleWait() const {
    constexpr std::chrono::seconds Timeout{4};
    return task.IsRunning() && SteadyClock::now() - startTime < Timeout;
}

Task UpdateCheck::FetchUpdates() {
    versions = {};
    HttpRequest request;  // an empty request counts as done
    if (GameConstan.HasInternet()) request = VersionFile::Fetch();
    const Until isDone([request] { return request.IsDone(); });  // outside co_await because of a bug in g++ 12
    co_await isDone;
    versions = VersionFile::Parse(request.Response());
    if (!versions.IsNull()) co_await DownloadDB();
}

// The version of a database is normally its SHA-256. If the download is incomplete, nothing changes, and the next
// start tries again.
Task UpdateCheck::DownloadDB() {
    const std::string appVersion = TheDevice().AppVersion(), newVersion = versions["db"].Text();
    const std::string shippedVersion = Sha256OfFile(TheDevice().AssetFolder() / GameConstan.dataLocal);
    if (newVersion == Storage().GetString(GameConstan.DatabaseVersionKey + appVersion, shippedVersion))
        co_return;

    HttpRequest request = Http().Get(VersionFile::Url("database/DataSkilletLegend_101.db", newVersion));
    const Until isDone([request] { return request.IsDone(); });
    co_await isDone;
    const HttpResponse& response = request.Response();
    const auto minBytes = static_cast<size_t>(std::max<int64_t>(0, versions["sizedb"].Int(500'000)));
    bool isComplete = response.Ok() && response.body.size() > minBytes &&
                      (!VersionFile::IsChecksum(newVersion) || Sha256(response.body) == newVersion);
    const std::filesystem::path file = TheDevice().DataFolder() / GameConstan.dataName;
    if (!isComplete || !WriteFileAtomically(file, response.body)) {
        LogWarning("cannot download or save the newer configuration database; using the current one");
        co_return;
    }
    // The keys contain the app version, so after an app update the game uses the newly shipped database.
    Storage().Batch([&] {
        Storage().SetString(GameConstan.DatabaseVersionKey + appVersion, newVersion);
        Storage().SetString(GameConstan.DatabaseNameKey + appVersion, GameConstan.dataName);
        Storage().SetString(GameConstan.PATH_DATABASE + appVersion, file.string());
    });
}

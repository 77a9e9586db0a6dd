#include "start/UpdateCheck.h"

#include "app/VersionFile.h"
#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/net/Digest.h"
#include "platform/storage/KeyValueStore.h"
#include "state/GameConstan.h"

REGISTER_COMPONENT(UpdateCheck);

void UpdateCheck::Start() {
    if (work.IsRunning()) return;
    startTime = Clock::now();
    work = Run(Fetch());
}

bool UpdateCheck::IsAwaited() const {
    constexpr std::chrono::seconds Timeout{4};
    return work.IsRunning() && Clock::now() - startTime < Timeout;
}

Task UpdateCheck::Fetch() {
    versions = {};
    HttpRequest request;
    if (GameConstan.HasInternet()) request = VersionFile::Fetch();
    const std::function<bool()> isDone = [request] { return request.Done(); };
    co_await Until(isDone);
    versions = VersionFile::Parse(request.Response());
    if (!versions.IsNull()) co_await DownloadDB();
}

// An incomplete download changes nothing; the next start tries again.
Task UpdateCheck::DownloadDB() {
    const std::string app = TheDevice().AppVersion(), version = versions["db"].Text();
    const std::string shipped = Sha256OfFile(TheDevice().AssetFolder() / GameConstan.dataLocal);
    if (version == Storage().GetString("VersionDB" + app, shipped)) co_return;

    HttpRequest request = Http().Get(VersionFile::Address("database/DataSkilletLegend_101.db"));
    const std::function<bool()> isDone = [request] { return request.Done(); };
    co_await Until(isDone);
    const HttpResponse& response = request.Response();
    const auto minBytes = static_cast<size_t>(std::max<int64_t>(0, versions["sizedb"].Int(500'000)));
    bool isComplete = response.Ok() && response.body.size() > minBytes &&
                      (!VersionFile::IsChecksum(version) || Sha256(response.body) == version);
    const std::filesystem::path file = TheDevice().DataFolder() / GameConstan.dataName;
    if (!isComplete || !ReplaceFile(file, response.body)) {
        LogWarning("newer tables did not arrive whole");
        co_return;
    }
    Storage().Batch([&] {
        Storage().SetString("VersionDB" + app, version);
        Storage().SetString("dataName" + app, GameConstan.dataName);
        Storage().SetString(GameConstan.PATH_DATABASE + app, file.string());
    });
}

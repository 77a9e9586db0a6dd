/*
 * Fetches the version file and, if its database version differs from the stored one, downloads
 * that database. Ask() starts one background task, which fills told first and then runs
 * DownloadDB(). Callers poll IsAwaited() and read Versions() afterwards.
 */
#include "start/HostNews.h"

#include "app/VersionFile.h"
#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/net/Digest.h"
#include "platform/store/KeyValueStore.h"
#include "state/GameConstan.h"

REGISTER_COMPONENT(HostNews);

void HostNews::Ask() {
    // A repeated call must not clear told while DownloadDB() still reads it, nor restart the
    // waiting time.
    if (work.IsRunning()) return;
    asked = Clock::now();
    work = Run(Fetch());
}

bool HostNews::IsAwaited() const {
    constexpr std::chrono::seconds Patience{4};
    // Turns false after four seconds even if the task is still running; the task itself isn't
    // stopped.
    return work.IsRunning() && Clock::now() - asked < Patience;
}

Task HostNews::Fetch() {
    told = {};
    HttpRequest request;
    if (GameConstan.HasInternet()) request = VersionFile::Ask();
    const std::function<bool()> answered = [request] { return request.Done(); };
    co_await Until(answered);
    told = VersionFile::Read(request.Answer());
    if (!told.IsNull()) co_await DownloadDB();
}

// An incomplete download changes nothing; the next start tries again.
Task HostNews::DownloadDB() {
    const std::string app = TheDevice().AppVersion(), version = told["db"].Text();
    const std::string shipped = Sha256OfFile(TheDevice().AssetFolder() / GameConstan.dataLocal);
    // Until a download is stored for this app version, the checksum of the shipped database counts
    // as the installed version.
    if (version == Store().GetString("VersionDB" + app, shipped)) co_return;

    HttpRequest request = Http().Get(VersionFile::Address("database/DataSkilletLegend_101.db"));
    const std::function<bool()> answered = [request] { return request.Done(); };
    co_await Until(answered);
    const HttpAnswer& answer = request.Answer();
    // The size must exceed this: by default, 500,000 bytes fail and 500,001 pass. A negative size
    // becomes 0, so an empty body still fails.
    const auto least = static_cast<size_t>(std::max<int64_t>(0, told["sizedb"].Int(500'000)));
    bool isWhole = answer.Ok() && answer.body.size() > least &&
                   (!VersionFile::IsSum(version) || Sha256(answer.body) == version);
    const std::filesystem::path file = TheDevice().DataFolder() / GameConstan.dataName;
    if (!isWhole || !ReplaceFile(file, answer.body)) {
        LogWarning("newer tables did not arrive whole");
        co_return;
    }
    // Stored only once the file is in place, since a matching version makes later starts skip the
    // download.
    Store().Batch([&] {
        Store().SetString("VersionDB" + app, version);
        Store().SetString("dataName" + app, GameConstan.dataName);
        Store().SetString(GameConstan.PATH_DATABASE + app, file.string());
    });
}

#include "app/DownloadHandle.h"

#include <algorithm>
#include <filesystem>
#include <functional>

#include "app/MyFirebaseTracking.h"
#include "app/Packs.h"
#include "app/VersionFile.h"
#include "platform/base/Log.h"
#include "platform/scene/Stage.h"
#include "state/GameSetting.h"
#include "state/NotificationCenter.h"

REGISTER_COMPONENT(DownloadHandle);

namespace {
constexpr float StallSeconds = 10;  // a download that hasn't received anything by then is reported to analytics
constexpr const char *FailedTextKey = "DownloadFailed", *NoRoomTextKey = "DownloadNoRoom";
}  // namespace

void DownloadHandle::OnEnable() {
    NotificationCenter.AddObserver(*this, "NetworkStatus", [this](const Json& status) {
        if (status["online"].Bool() || !IsRunning()) return;
        task.Stop();  // the request itself would notice the lost connection only after a minute
        Fail(FailedTextKey, "No Internet");
    });
}

void DownloadHandle::Enqueue(const std::vector<std::string>& packs, const std::string& analyticsSource) {
    if (!IsRunning()) {  // forgets packs that failed earlier
        queue.clear();
        installedCount = 0;
    }
    for (const std::string& pack : packs)
        if (Packs::Find(pack) && !Packs::IsCurrent(pack) && std::ranges::find(queue, pack) == queue.end())
            queue.push_back(pack);
    requestSource = analyticsSource;
    if (!IsRunning()) Start();
}

// Tries again after a failure. The packs that are still missing have stayed in the queue.
void DownloadHandle::Reload() {
    if (IsRunning() || queue.empty()) return;
    requestSource = "Reload";
    Start();
}

// The player has closed the popup, but the download continues.
void DownloadHandle::CloseDownload() {
    if (!queue.empty()) MyFirebaseTracking::TrackCloseDownload(AnalyticsSource(), "CloseDownload");
}

bool DownloadHandle::IsDownloading(std::string_view pack) {
    auto downloads = MonoSingleton<DownloadHandle>::Instance();  // doesn't create it if there is none
    // After a failure, the task still runs while the observers of "PacksFailed" are called.
    return downloads && downloads->IsRunning() && downloads->failureTextKey.empty() &&
           std::ranges::find(downloads->queue, pack) != downloads->queue.end();
}

float DownloadHandle::Progress() const {
    if (queue.empty()) return 1;
    return (static_cast<float>(installedCount) + request.Progress()) /
           static_cast<float>(installedCount + queue.size());
}

std::string DownloadHandle::AnalyticsSource() const {
    const std::string& packSource = Packs::Find(queue.front())->analyticsSource;
    return packSource.empty() ? requestSource : packSource;
}

void DownloadHandle::Start() {
    failureTextKey.clear();
    if (!queue.empty()) task = Run(DownloadQueue());
}

Task DownloadHandle::DownloadQueue() {
    while (!queue.empty()) {
        std::string name = queue.front();
        // Despite its name, this event is reported for each pack, not only when the player taps.
        MyFirebaseTracking::TrackClickDownload(AnalyticsSource());
        co_await Download(*Packs::Find(name));
        if (!failureTextKey.empty()) co_return;
        MyFirebaseTracking::TrackDownloadDone(AnalyticsSource());
        queue.pop_front();
        request = {};
        ++installedCount;
        NotificationCenter.PostNotification("PackArrived", Json::Object{{"pack", name}});
    }
}

Task DownloadHandle::Download(const Pack& pack) {
    const std::function<bool()> isDone = [this] { return request.IsDone(); };
    // Reads the newest versions again, because the game may have been running for days.
    request = VersionFile::Fetch();
    co_await Until(isDone);
    Json versions = VersionFile::Parse(request.Response());
    if (versions.IsNull()) co_return Fail(FailedTextKey, "Connect Error");
    VersionFile::SetPackVersions(versions);

    const std::string& version = GameSetting.versionBundle[pack.newestVersionKey];
    const std::filesystem::path archive = Packs::ArchiveFile(pack);
    Packs::RemoveOutdatedDownloads(pack);
    HttpOptions options;
    options.toFile = archive;
    options.isResumable = VersionFile::IsChecksum(version);  // only then does Packs::Install() notice a wrong file
    request = Http().Get(VersionFile::Url("bundle/" + pack.name + ".zip", version), options);
    const double startTime = TheStage().realTime;
    bool hasStarted = false, hasStalled = false;
    while (!request.IsDone()) {
        co_await NextStep{};
        if (!hasStarted && request.HasReceivedData()) {
            hasStarted = true;
            MyFirebaseTracking::TrackDownloading(AnalyticsSource());
        }
        if (!hasStarted && !hasStalled && TheStage().realTime - startTime > StallSeconds) {
            hasStalled = true;
            MyFirebaseTracking::TrackFreezeDownload(AnalyticsSource(), "0%");
        }
    }
    const HttpResponse response = request.Response();
    // If the file can't be written, the disk is probably full.
    if (!response.Ok())
        co_return Fail(response.error.starts_with("cannot write") ? NoRoomTextKey : FailedTextKey,
                       "Connect Error");
    co_await NextStep{};  // lets the progress bar be drawn before unpacking blocks the game
    switch (Packs::Install(pack.name, archive)) {
        case Packs::InstallResult::Damaged: co_return Fail(FailedTextKey, "Damaged");
        case Packs::InstallResult::NoRoom: co_return Fail(NoRoomTextKey, "No Room");
        case Packs::InstallResult::Installed: Packs::Mount(pack.name);
    }
}

void DownloadHandle::Fail(const std::string& textKey, const std::string& detail) {
    const HttpResponse& response = request.Response();
    LogWarning("cannot download the pack " + queue.front() + ": " + detail + ", HTTP " +
               std::to_string(response.status) + (response.error.empty() ? "" : ", " + response.error));
    MyFirebaseTracking::TrackDownloadFail(AnalyticsSource(), detail);
    failureTextKey = textKey;
    request = {};
    NotificationCenter.PostNotification("PacksFailed", {});
}

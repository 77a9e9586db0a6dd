#include "app/DownloadHandle.h"

#include "app/MyFirebaseTracking.h"
#include "app/Packs.h"
#include "app/VersionFile.h"
#include "platform/device/Device.h"
#include "platform/scene/Stage.h"
#include "state/NotificationCenter.h"

REGISTER_COMPONENT(DownloadHandle);

namespace {
constexpr float StallSeconds = 10;  // without a byte
constexpr const char *FailedTextKey = "DownloadFailed", *NoRoomTextKey = "DownloadNoRoom";

// The request writes to a ".part" file until the download is complete.
bool HasBytes(const std::filesystem::path& archive) {
    std::error_code none;
    for (const char* end : {"", ".part"})
        if (auto size = std::filesystem::file_size(archive.string() + end, none); !none && size > 0)
            return true;
    return false;
}
}  // namespace

void DownloadHandle::OnEnable() {
    NotificationCenter.AddObserver(*this, "NetworkStatus", [this](const Json& status) {
        if (status["online"].Bool() || !IsRunning()) return;
        work.Stop();  // the request itself would notice only after a minute
        Fail(FailedTextKey, "No Internet");
    });
}

void DownloadHandle::Fetch(const std::vector<std::string>& packs, const std::string& location) {
    if (!IsRunning()) waiting.clear(), arrived = 0;
    for (const std::string& pack : packs)
        if (Packs::Find(pack) && !Packs::IsCurrent(pack) && std::ranges::find(waiting, pack) == waiting.end())
            waiting.push_back(pack);
    requestLocation = location;
    if (!IsRunning()) Begin();
}

void DownloadHandle::Reload() {
    if (IsRunning() || waiting.empty()) return;
    requestLocation = "Reload";
    Begin();
}

void DownloadHandle::CloseDownload() {
    if (!waiting.empty()) MyFirebaseTracking::TrackCloseDownload(Location(), "CloseDownload");
}

bool DownloadHandle::IsFetching(std::string_view pack) {
    auto downloads = MonoSingleton<DownloadHandle>::Instance();
    return downloads && downloads->IsRunning() && downloads->failure.empty() &&
           std::ranges::find(downloads->waiting, pack) != downloads->waiting.end();
}

float DownloadHandle::Progress() const {
    if (waiting.empty()) return 1;
    return (static_cast<float>(arrived) + request.Progress()) / static_cast<float>(arrived + waiting.size());
}

std::string DownloadHandle::Location() const {
    const std::string& packLocation = Packs::Find(waiting.front())->location;
    return packLocation.empty() ? requestLocation : packLocation;
}

void DownloadHandle::Begin() {
    failure.clear();
    if (!waiting.empty()) work = Run(Work());
}

Task DownloadHandle::Work() {
    while (!waiting.empty()) {
        std::string name = waiting.front();
        MyFirebaseTracking::TrackClickDownload(Location());
        co_await Download(*Packs::Find(name));
        if (!failure.empty()) co_return;
        MyFirebaseTracking::TrackDownloadDone(Location());
        waiting.pop_front();
        request = {};
        ++arrived;
        NotificationCenter.PostNotification("PackArrived", Json::Object{{"pack", name}});
    }
}

Task DownloadHandle::Download(const Pack& pack) {
    const std::function<bool()> isDone = [this] { return request.Done(); };
    request = VersionFile::Fetch();
    co_await Until(isDone);
    Json versions = VersionFile::Parse(request.Response());
    if (versions.IsNull()) co_return Fail(FailedTextKey, "Connect Error");
    VersionFile::SetPackVersions(versions);

    const std::filesystem::path archive = TheDevice().DownloadFolder() / (pack.name + ".zip");
    HttpOptions options;
    options.toFile = archive;
    request = Http().Get(VersionFile::Address("bundle/" + pack.name + ".zip"), options);
    const double startTime = TheStage().realTime;
    bool hasStarted = false, hasStalled = false;
    while (!request.Done()) {
        co_await NextStep{};
        if (!hasStarted && (hasStarted = HasBytes(archive))) MyFirebaseTracking::TrackDownloading(Location());
        if (!hasStarted && !hasStalled && TheStage().realTime - startTime > StallSeconds) {
            hasStalled = true;
            MyFirebaseTracking::TrackFreezeDownload(Location(), "0%");
        }
    }
    const HttpResponse response = request.Response();
    if (!response.Ok())
        co_return Fail(response.error.starts_with("cannot write") ? NoRoomTextKey : FailedTextKey,
                       "Connect Error");
    co_await NextStep{};  // shows the full bar before unpacking
    switch (Packs::Install(pack.name, archive)) {
        case Packs::InstallResult::Damaged: co_return Fail(FailedTextKey, "Damaged");
        case Packs::InstallResult::NoRoom: co_return Fail(NoRoomTextKey, "No Room");
        case Packs::InstallResult::Installed: Packs::Mount(pack.name);
    }
}

void DownloadHandle::Fail(const std::string& textKey, const std::string& detail) {
    MyFirebaseTracking::TrackDownloadFail(Location(), detail);
    failure = textKey;
    request = {};
    NotificationCenter.PostNotification("PacksFailed", {});
}

#include "app/DownloadHandle.h"

#include "app/MyFirebaseTracking.h"
#include "app/Packs.h"
#include "app/VersionFile.h"
#include "platform/device/Device.h"
#include "platform/scene/Stage.h"
#include "state/NotificationCenter.h"

REGISTER_COMPONENT(DownloadHandle);

namespace {
constexpr float Stalls = 10;  // seconds without a byte
constexpr const char *Failed = "DownloadFailed", *NoRoom = "DownloadNoRoom";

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
    NotificationCenter.AddObserver(*this, "NetworkStatus", [this](const Json& now) {
        if (now["online"].Bool() || !IsRunning()) return;
        work.Stop();  // the request itself would notice only after a minute
        Fail(Failed, "No Internet");
    });
}

void DownloadHandle::Fetch(const std::vector<std::string>& packs, const std::string& location) {
    if (!IsRunning()) waiting.clear(), arrived = 0;
    for (const std::string& pack : packs)
        if (Packs::Find(pack) && !Packs::IsCurrent(pack) && std::ranges::find(waiting, pack) == waiting.end())
            waiting.push_back(pack);
    place = location;
    if (!IsRunning()) Begin();
}

void DownloadHandle::Reload() {
    if (IsRunning() || waiting.empty()) return;
    place = "Reload";
    Begin();
}

void DownloadHandle::CloseDownload() {
    if (!waiting.empty()) MyFirebaseTracking::TrackCloseDownload(Location(), "CloseDownload");
}

bool DownloadHandle::IsBringing(std::string_view pack) {
    auto one = MonoSingleton<DownloadHandle>::Instance();
    return one && one->IsRunning() && one->failure.empty() &&
           std::ranges::find(one->waiting, pack) != one->waiting.end();
}

float DownloadHandle::Progress() const {
    if (waiting.empty()) return 1;
    return (static_cast<float>(arrived) + request.Progress()) / static_cast<float>(arrived + waiting.size());
}

std::string DownloadHandle::Location() const {
    const std::string& own = Packs::Find(waiting.front())->location;
    return own.empty() ? place : own;
}

void DownloadHandle::Begin() {
    failure.clear();
    if (!waiting.empty()) work = Run(Work());
}

Task DownloadHandle::Work() {
    while (!waiting.empty()) {
        std::string name = waiting.front();
        MyFirebaseTracking::TrackClickDownload(Location());
        co_await Bring(*Packs::Find(name));
        if (!failure.empty()) co_return;
        MyFirebaseTracking::TrackDownloadDone(Location());
        waiting.pop_front();
        request = {};
        ++arrived;
        NotificationCenter.PostNotification("PackArrived", Json::Object{{"pack", name}});
    }
}

Task DownloadHandle::Bring(const Pack& pack) {
    const std::function<bool()> answered = [this] { return request.Done(); };
    request = VersionFile::Ask();
    co_await Until(answered);
    Json told = VersionFile::Read(request.Answer());
    if (told.IsNull()) co_return Fail(Failed, "Connect Error");
    VersionFile::TakePacks(told);

    const std::filesystem::path archive = TheDevice().DownloadFolder() / (pack.name + ".zip");
    HttpOptions intoFile;
    intoFile.toFile = archive;
    request = Http().Get(VersionFile::Address("bundle/" + pack.name + ".zip"), intoFile);
    const double began = TheStage().realTime;
    bool flows = false, stalled = false;
    while (!request.Done()) {
        co_await NextStep{};
        if (!flows && (flows = HasBytes(archive))) MyFirebaseTracking::TrackDownloading(Location());
        if (!flows && !stalled && TheStage().realTime - began > Stalls) {
            stalled = true;
            MyFirebaseTracking::TrackFreezeDownload(Location(), "0%");
        }
    }
    const HttpAnswer answer = request.Answer();
    if (!answer.Ok())
        co_return Fail(answer.error.starts_with("cannot write") ? NoRoom : Failed, "Connect Error");
    co_await NextStep{};  // shows the full bar before unpacking
    switch (Packs::Accept(pack.name, archive)) {
        case Packs::Taken::Damaged: co_return Fail(Failed, "Damaged");
        case Packs::Taken::NoRoom: co_return Fail(NoRoom, "No Room");
        case Packs::Taken::Yes: Packs::Open(pack.name);
    }
}

void DownloadHandle::Fail(const std::string& tells, const std::string& detail) {
    MyFirebaseTracking::TrackDownloadFail(Location(), detail);
    failure = tells;
    request = {};
    NotificationCenter.PostNotification("PacksFailed", {});
}

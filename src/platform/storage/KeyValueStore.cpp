/*
 * Keeps keyed values in memory and saves them to a file as a whole. Changes set `changed`;
 * WriteWhenDue adds up frame times and later writes the formatted values on another thread, while
 * Flush writes at once on the caller's thread. Both kinds of write report to HandleWriteResult,
 * which schedules a retry after a failure. Neither starts while a Batch is open, so a half-made
 * set of changes doesn't reach the file.
 */
#include "platform/storage/KeyValueStore.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <future>
#include <limits>
#include <optional>
#include <stdexcept>
#include <system_error>
#include <utility>

#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/base/Names.h"
#include "platform/net/Digest.h"
#include "platform/storage/StoredValues.h"

namespace fs = std::filesystem;

namespace {
constexpr float WriteDelaySeconds = 1, RetryDelaySeconds = 10;

fs::path WithSuffix(fs::path file, const char* suffix) { return file += suffix; }

bool Write(const fs::path& file, const std::string& text) {  // keeps the previous version
    return WriteFileAtomically(file, text, WithSuffix(file, ".previous"));
}

// Casting a double outside the target range is undefined, so it is clamped first: as int, 3e9
// becomes 2147483647. The limits of int and float are exact as doubles; those of int64_t would not
// be.
template <class Number>
Number Clamped(double number) {
    constexpr double low = std::numeric_limits<Number>::lowest(), high = std::numeric_limits<Number>::max();
    return std::isnan(number) ? 0 : static_cast<Number>(std::clamp(number, low, high));
}
}

struct KeyValueStore::Data {
    StoredValues values;
    fs::path file;
    bool changed = false;          // some changes are neither in the file nor being written
    float secondsSinceChange = 0;  // since the first of these changes; negative after a failed write
    int openBatches = 0;           // several if they are nested
    bool flushAfterBatch = false;
    bool wasBatchUndone = false;
    std::future<bool> writing;  // in the background, because the disk may be slow
    bool writeFailed = false, failureReported = false;

    // Only the first change starts the clock, so steady changes can't postpone the write: after
    // changes at 0 s and 0.9 s it is due at 1 s.
    void MarkChanged() {
        if (!std::exchange(changed, true)) secondsSinceChange = 0;
    }

    void Load() {
        if (!fs::exists(file) && !fs::exists(WithSuffix(file, ".previous"))) return;  // a new player
        // A file that can't be read (missing permissions, a failing disk) must not reset the player's progress.
        if (fs::exists(file) && !ReadFile(file)) throw std::runtime_error("cannot read " + file.string());
        if (auto found = Read(file)) {
            values = std::move(*found);
            return;
        }
        auto previous = Read(WithSuffix(file, ".previous"));
        LogWarning(
            file.string() + " is damaged or missing; " +
            (previous ? "using its previous version" : "so is its previous version: starting without data"));
        // Moves the damaged file away. Otherwise the next write would keep it as the previous version. An error is
        // ignored, because the file may be missing.
        std::error_code error;
        fs::rename(file, WithSuffix(file, ".damaged"), error);
        if (previous) values = std::move(*previous);
        // Has the recovered values written to the main file even if nothing else changes.
        MarkChanged();
    }

    static std::optional<StoredValues> Read(const fs::path& from) {
        auto text = ReadFile(from);
        return text ? ParseValues(*text) : std::nullopt;
    }

    // After a failure the clock starts at 1 - 10 = -9 s and, as `changed` is set, later changes
    // don't reset it. Flush ignores the clock and tries at once.
    bool HandleWriteResult(bool succeeded) {
        writeFailed = !succeeded;
        if (succeeded) {
            failureReported = false;
        } else {
            changed = true;
            secondsSinceChange = WriteDelaySeconds - RetryDelaySeconds;  // retries after RetryDelaySeconds
        }
        return succeeded;
    }
    void FinishWriting() {
        if (writing.valid()) HandleWriteResult(writing.get());
    }

    // Either number type can be read as the other: a stored 2.7 gives the int 2. Text gives the
    // fallback.
    template <class Number>
    Number Get(const std::string& key, Number fallback) const {
        auto found = values.find(key);
        if (found == values.end()) return fallback;
        if (auto integer = std::get_if<int64_t>(&found->second))
            return Clamped<Number>(static_cast<double>(*integer));
        if (auto real = std::get_if<double>(&found->second)) return Clamped<Number>(*real);
        return fallback;
    }

    void Set(const std::string& key, Value value) {
        auto [entry, isNew] = values.try_emplace(key);
        // A new key counts as a change even if its value equals the default one. Equality includes
        // the type, so replacing the integer 1 by the real 1.0 is a change too.
        if (!isNew && entry->second == value) return;
        entry->second = std::move(value);
        MarkChanged();
    }
};

KeyValueStore::KeyValueStore() : data(std::make_unique<Data>()) {}
KeyValueStore::~KeyValueStore() { Flush(); }

void KeyValueStore::Open(const fs::path& file) {
    // Saves the pending changes of the old data, which the next line discards.
    Flush();
    data = std::make_unique<Data>();
    data->file = file;
    data->Load();
}

bool KeyValueStore::HasKey(const std::string& key) const { return data->values.contains(key); }
int KeyValueStore::GetInt(const std::string& key, int fallback) const { return data->Get(key, fallback); }
float KeyValueStore::GetFloat(const std::string& key, float fallback) const {
    return data->Get(key, fallback);
}

std::string KeyValueStore::GetString(const std::string& key, const std::string& fallback) const {
    auto found = data->values.find(key);
    auto text = found == data->values.end() ? nullptr : std::get_if<std::string>(&found->second);
    return text ? *text : fallback;
}

std::vector<std::string> KeyValueStore::Keys() const { return KeysOf(data->values); }

void KeyValueStore::SetInt(const std::string& key, int value) { data->Set(key, int64_t{value}); }
void KeyValueStore::SetFloat(const std::string& key, float value) { data->Set(key, double{value}); }
void KeyValueStore::SetString(const std::string& key, const std::string& value) { data->Set(key, value); }

void KeyValueStore::DeleteKey(const std::string& key) {
    if (data->values.erase(key)) data->MarkChanged();
}

void KeyValueStore::DeleteAll() {
    if (!data->values.empty()) data->MarkChanged();
    data->values.clear();
}

// Undoes all changes since its start if `changes` throws. Nested batches each keep a copy, so an
// outer one that catches the exception goes on with the values from before the inner one.
void KeyValueStore::Batch(const std::function<void()>& changes) {
    auto before = data->values;
    ++data->openBatches;
    try {
        changes();
    } catch (...) {
        data->values = std::move(before);
        data->wasBatchUndone = true;
        --data->openBatches;
        throw;
    }
    // A Flush requested in an inner batch waits for the outermost: with two open, the end of the
    // inner one leaves a count of 1 and keeps the request; the end of the outer one reaches 0 and
    // flushes.
    if (--data->openBatches == 0 && std::exchange(data->flushAfterBatch, false)) Flush();
}

bool KeyValueStore::TakeUndoneBatch() { return std::exchange(data->wasBatchUndone, false); }

bool KeyValueStore::Flush() {
    data->flushAfterBatch = data->openBatches > 0;
    if (data->openBatches) return false;  // Batch calls Flush again at its end
    if (data->file.empty()) return true;  // in memory only
    // Must come before the look at `changed`, which a failed background write sets again. It also
    // keeps two writes of the same file from overlapping.
    data->FinishWriting();
    if (!std::exchange(data->changed, false)) return true;
    return data->HandleWriteResult(Write(data->file, FormatValues(data->values)));
}

void KeyValueStore::WriteWhenDue(float frameSeconds) {
    if (data->writing.valid() && data->writing.wait_for(std::chrono::seconds(0)) == std::future_status::ready)
        data->FinishWriting();
    if (!data->changed || data->file.empty()) return;
    data->secondsSinceChange += frameSeconds;
    if (data->secondsSinceChange < WriteDelaySeconds || data->openBatches || data->writing.valid()) return;
    data->changed = false;
    // The arguments are built here, on the calling thread, so the writer works on its own copies.
    // Later changes set `changed` again and go into the next write.
    data->writing = std::async(std::launch::async, Write, data->file, FormatValues(data->values));
}

// Stays false after MarkWriteErrorReported while retries keep failing; a successful write makes
// the next failure reportable.
bool KeyValueStore::HasUnreportedWriteError() const { return data->writeFailed && !data->failureReported; }
void KeyValueStore::MarkWriteErrorReported() { data->failureReported = true; }

KeyValueStore& Storage() {
    // Initialises OpenSSL first, so that it is shut down after the storage, whose last write needs a checksum.
    static const std::string emptyDigest = Sha256("");
    static KeyValueStore storage;
    return storage;
}

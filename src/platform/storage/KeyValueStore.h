// The player's settings and progress: integers, floats and strings by key. Reads come from memory. Changes
// reach the disk within a second, those of one Batch together, by replacing the whole file. If the process is
// killed, at most that second is lost. If the file is damaged, its previous version is used.
#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <variant>
#include <vector>

class KeyValueStore {
  public:
    using Value = std::variant<int64_t, double, std::string>;

    KeyValueStore();  // in memory only, until Open
    ~KeyValueStore();
    void Open(const std::filesystem::path& file);

    bool HasKey(const std::string& key) const;
    int GetInt(const std::string& key, int fallback = 0) const;  // a stored 3.0 reads as 3, and vice versa
    float GetFloat(const std::string& key, float fallback = 0) const;
    std::string GetString(const std::string& key, const std::string& fallback = "") const;
    std::vector<std::string> Keys() const;

    void SetInt(const std::string& key, int value);
    void SetFloat(const std::string& key, float value);
    void SetString(const std::string& key, const std::string& value);
    void DeleteKey(const std::string& key);
    void DeleteAll();

    // Changes made inside `changes` reach the disk together or, if it throws, not at all. Batches may nest.
    void Batch(const std::function<void()>& changes);
    // Writes pending changes now; also called when the game goes to the background. Returns false if the
    // write failed (it is retried later) or if it has to wait for the end of a Batch.
    bool Flush();
    void Step(float seconds);  // called every frame; writes one second after the first change

    bool HasUnreportedWriteError() const;  // a write failed, and the player has not been told
    void MarkWriteErrorReported();

  private:
    struct Data;
    std::unique_ptr<Data> data;
};

KeyValueStore& Storage();

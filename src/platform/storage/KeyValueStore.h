// Local storage for the player's settings and progress: integers, floats and strings by key. Reads come from
// memory. Changes are written about a second later, by replacing the whole file, so a killed process loses only the
// latest ones. If the file is damaged, its previous version is used.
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

    KeyValueStore();  // writes nothing to disk until Open
    ~KeyValueStore();
    void Open(const std::filesystem::path& file);  // throws if the file exists but can't be read

    bool HasKey(const std::string& key) const;
    int GetInt(const std::string& key, int fallback = 0) const;        // converts stored floats
    float GetFloat(const std::string& key, float fallback = 0) const;  // converts stored integers
    std::string GetString(const std::string& key, const std::string& fallback = "") const;
    std::vector<std::string> Keys() const;

    void SetInt(const std::string& key, int value);
    void SetFloat(const std::string& key, float value);
    void SetString(const std::string& key, const std::string& value);
    void DeleteKey(const std::string& key);
    void DeleteAll();

    // Runs `changes`, which sets or deletes values. All its changes are written to disk together. If it throws, they
    // are undone. Batches may nest.
    void Batch(const std::function<void()>& changes);
    bool TakeUndoneBatch();  // whether a Batch has been undone since the last call
    // Writes pending changes now, for example when the game goes to the background. Returns false if this failed
    // (WriteWhenDue tries again later) or if a Batch is running (the changes are then written at its end).
    bool Flush();
    // Called in every frame. Writes in the background, a second after the first change.
    void WriteWhenDue(float frameSeconds);

    bool HasUnreportedWriteError() const;  // the last write failed, and the player doesn't know yet
    void MarkWriteErrorReported();

  private:
    struct Data;
    std::unique_ptr<Data> data;
};

// The player's local storage. A value set here stays on this device. To sync it with the game server, too, set it
// with UserDataUtils instead.
KeyValueStore& Storage();

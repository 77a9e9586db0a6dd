// The player's settings and progress: whole numbers, decimals and texts by key. Answers come from memory.
// Changes reach the disk within a second, all of one Batch together, by replacing the file; a kill at any
// moment loses at most that second. A damaged file falls back to the version before it.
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
    int GetInt(const std::string& key,
               int otherwise = 0) const;  // a stored 3.0 reads as 3 and the other way round
    float GetFloat(const std::string& key, float otherwise = 0) const;
    std::string GetString(const std::string& key, const std::string& otherwise = "") const;
    std::vector<std::string> Keys() const;

    void SetInt(const std::string& key, int value);
    void SetFloat(const std::string& key, float value);
    void SetString(const std::string& key, const std::string& value);
    void DeleteKey(const std::string& key);
    void DeleteAll();

    // Everything that `changes` writes reaches the disk as one: all of it or nothing. Batches may nest.
    void Batch(const std::function<void()>& changes);
    // Writes now what is not written yet; also called when the game goes to the background. False if the disk refused, which
    // is tried again later, or if it has to wait for the end of a Batch.
    bool Flush();
    void Step(float seconds);  // called once a frame: writes when a second has gone by since the first change

    bool MustTellTrouble() const;  // the disk refuses, and the player has not heard of it
    void NoteTroubleTold();

  private:
    struct Data;
    std::unique_ptr<Data> data;
};

KeyValueStore& Store();

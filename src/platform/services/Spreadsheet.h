// Tables that the developers keep online, such as gift codes and newsletter subscribers. A row is an object
// of strings and numbers. This stand-in stores each table in the data folder, as tables/NAME.json. It starts
// with the web host's copy, in which "THIS DEVICE" stands for the ID of the requesting device.
//
//     TheSpreadsheet()->Find("GiftCode", "code", typed, *this, [this](const Spreadsheet::Rows& rows) { ... });
//
// An operation is carried out even if its owner is gone by then; only the callback is skipped.
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "platform/base/Json.h"
#include "platform/base/Ref.h"

class Spreadsheet {
  public:
    using Rows = std::optional<Json::List>;  // nullopt if no response arrived
    using Found = std::function<void(const Rows& rows)>;
    using Written = std::function<void(bool done)>;

    virtual ~Spreadsheet() = default;
    virtual void Create(const std::string& table, const Json& row, Removable& owner, Written callback = {}) = 0;
    // Finds the rows whose `field` has this value.
    virtual void Find(const std::string& table, const std::string& field, const std::string& value,
                      Removable& owner, Found callback) = 0;
    virtual void Update(const std::string& table, const std::string& field, const std::string& value,
                        const Json& changes, Removable& owner, Written callback = {}) = 0;
};

std::unique_ptr<Spreadsheet>& TheSpreadsheet();  // tests install their own

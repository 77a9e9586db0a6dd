// Tables that the makers of the game keep online: gift codes, who wants the newsletter. A row is an object of texts and
// numbers. The stand-in here keeps a table as a file in the data folder, tables/NAME.json; it begins with the one of the
// web host, where "THIS DEVICE" means whoever asks.
//
//     TheSpreadsheet()->Find("GiftCode", "code", typed, *this, [this](const Spreadsheet::Rows& rows) { ... });
//
// What was asked for happens even if the owner is gone by then; only the answer is for him.
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "platform/base/Json.h"
#include "platform/base/Ref.h"

class Spreadsheet {
  public:
    using Rows = std::optional<Json::List>;  // none: no answer came
    using Found = std::function<void(const Rows& rows)>;
    using Written = std::function<void(bool done)>;

    virtual ~Spreadsheet() = default;
    virtual void Create(const std::string& table, const Json& row, Removable& owner, Written answer = {}) = 0;
    // Rows whose field has this value.
    virtual void Find(const std::string& table, const std::string& field, const std::string& value,
                      Removable& owner, Found answer) = 0;
    virtual void Update(const std::string& table, const std::string& field, const std::string& value,
                        const Json& changes, Removable& owner, Written answer = {}) = 0;
};

std::unique_ptr<Spreadsheet>& TheSpreadsheet();  // a test puts its own there

#include "state/StoredTime.h"

#include "platform/storage/KeyValueStore.h"
#include "state/CleanName.h"
#include "state/UserDataUtils.h"

namespace {
const DateTime noon = DateTime::Of(2026, 6, 1, 12);

TEST(StoredTime, AWrongClockCostsOneWaitAtMost) {
    DateTime now = noon;
    SetNow([&] { return now; });
    Storage().DeleteAll();
    EXPECT_FALSE(StoredTime("FreeSpin"));
    EXPECT_FALSE(Storage().HasKey("FreeSpin"));
    UserDataUtils::SetString("FreeSpin", "2026-06-01 11:59:59");
    EXPECT_EQ(StoredTime("FreeSpin"), noon + -1);
    for (const char* wrong : {"2031-01-01 00:00:00", "01/06/2026 11:00"}) {
        now = noon;
        UserDataUtils::SetString("FreeSpin", wrong);
        EXPECT_EQ(StoredTime("FreeSpin"), noon) << wrong;
        now = noon + 60;
        EXPECT_EQ(StoredTime("FreeSpin"), noon) << wrong << ": the corrected time should not move";
    }
    Storage().SetInt("FreeSpin", 7);
    EXPECT_EQ(StoredTime("FreeSpin"), now);

    Storage().SetString("Sale", (now + 3600).Text());
    EXPECT_EQ(StoredEnd("Sale"), now + 3600);
    Storage().SetString("Sale", "soon");
    EXPECT_LT(StoredEnd("Sale"), now);
    Storage().DeleteAll();
    SetNow(nullptr);
}

TEST(CleanName, RemovesMarkupAndControlCharacters) {
    struct Case {
        std::string name, clean;
    };
    for (auto& [name, clean] : {
             Case{"Zoë Ngọc 店長", "Zoë Ngọc 店長"},
             Case{"<b>Ann</b> <color=#ff0000>K.", "Ann K."},
             Case{"<<b>b>Ann", "b>Ann"},
             Case{" Ann\r\n\x1b[31m\u202e\u0085", "Ann[31m"},
             Case{"A\xff\xc3 n\xc0\xbc"
                  "b",
                  "A nb"},
             Case{" \u200b ", ""},
             Case{std::string(30, 'a'), std::string(24, 'a')},
             Case{"ééééééééééééééééééééééééééé", "éééééééééééééééééééééééé"},
         })
        EXPECT_EQ(CleanName(name), clean) << name;
}
}  // namespace

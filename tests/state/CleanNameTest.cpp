#include <gtest/gtest.h>

#include <string>

#include "state/CleanName.h"

TEST(CleanName, RemovesMarkupAndWhatCannotBeShown) {
    struct Case {
        std::string name, clean;
    };
    for (auto& [name, clean] : {
             Case{"Zoë Ngọc 店長", "Zoë Ngọc 店長"},
             Case{"<b>Ann</b> <color=#ff0000>K.", "Ann K."},
             // Removing the inner tag forms a new one, "<b>", so its "<" is removed, too.
             Case{"<<b>b>Ann", "b>Ann"},
             // Control characters and a change of the text direction, U+202E.
             Case{" Ann\r\n\x1b[31m\u202e\u0085", "Ann[31m"},
             // Invalid UTF-8, such as "<" in two bytes, C0 BC.
             Case{"A\xff\xc3 n\xc0\xbc"
                  "b",
                  "A nb"},
             Case{"A\xf8\x90\x80\x80", "A"},
             // A zero-width space.
             Case{" \u200b ", ""},
             // Emoji, one of them made of several characters, and Arabic letters: no font has them.
             Case{"🌸 Mia 👩‍🍳❤️ Lee 🙂", "Mia Lee"},
             Case{"محمد", ""},
             Case{"𠮷田 ★", "𠮷田 ★"},
             // At most 24 characters, however many bytes they have.
             Case{std::string(30, 'a'), std::string(24, 'a')},
             Case{"ééééééééééééééééééééééééééé", "éééééééééééééééééééééééé"},
         })
        EXPECT_EQ(CleanName(name), clean) << name;
}

TEST(CleanName, PeopleWithoutANameAreCalledChef) {
    EXPECT_EQ(CleanNameOrChef("🙂🙂"), "chef");
    EXPECT_EQ(CleanNameOrChef(" Mia 🙂"), "Mia");
}

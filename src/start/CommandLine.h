// Begins elsewhere than at the title, or only takes a picture:
//   skillet-legend --scene NAME --screenshot FILE.png [--after SECONDS] [--size 1280x720] [--tap NODE]...
//   skillet-legend --level 1-4-2 ...       restaurant 1, level 4, star 2, instead of a scene
//   ... --popup NAME                       opens that screen, before the wait
//   ... --stored Levels1=17                as if the player had come that far
// Taps follow each other half a second apart, after the wait. What is wrong in it is thrown.
#pragma once
#include <array>
#include <string>
#include <vector>

class CommandLine {
  public:
    explicit CommandLine(const std::vector<std::string>& words);

    bool WantsPicture() const { return !screenshot.empty(); }
    void Begin() const;  // opens window and scene
    void TakePicture() const;

  private:
    std::string FirstScene() const;

    std::string scene, screenshot, popup;
    std::array<int, 3> level{};  // restaurant, level, star
    double after = 1;
    int width = 0, height = 0;  // 0: as the settings say
    std::vector<std::string> taps, stored;
};

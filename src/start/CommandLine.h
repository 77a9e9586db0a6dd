// Begins elsewhere than at the title, or only takes a picture: `--help` tells the options. What is wrong in them is thrown.
#pragma once
#include <array>
#include <string>
#include <vector>

class CommandLine {
  public:
    explicit CommandLine(const std::vector<std::string>& words);

    static const char* const Help;
    bool WantsHelp() const { return help; }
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
    bool help = false;
};

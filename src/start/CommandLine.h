// The command-line options, listed by `--help`: they start the game at another scene than the title, or only take a
// screenshot. Invalid options throw.
#pragma once
#include <array>
#include <string>
#include <vector>

class CommandLine {
  public:
    explicit CommandLine(const std::vector<std::string>& arguments);

    static const char* const Help;
    bool WantsHelp() const { return help; }
    bool WantsPicture() const { return !screenshot.empty(); }
    void Begin() const;  // opens the window and the first scene
    void TakePicture() const;

  private:
    std::string FirstScene() const;

    std::string scene, screenshot, popup;
    std::array<int, 3> level{};  // restaurant, level, star
    double after = 1;
    int width = 0, height = 0;  // 0: as in the settings
    std::vector<std::string> taps, stored;
    bool help = false;
};

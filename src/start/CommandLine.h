// The command-line options, which `--help` lists. They can start the game in any scene or level, or take a
// screenshot instead of starting it. Invalid options throw an exception.
#pragma once
#include <array>
#include <string>
#include <vector>

class CommandLine {
  public:
    CommandLine(int argc, char** argv);

    static const char* const HelpText;
    bool WantsHelp() const { return wantsHelp; }
    bool WantsScreenshot() const { return !screenshotFile.empty(); }
    void OpenFirstScene() const;  // also opens the window
    void SaveScreenshot() const;

  private:
    bool SkipsTitle() const { return !scene.empty() || level[0]; }
    std::string PrepareFirstScene() const;  // returns its name

    std::string scene, screenshotFile, popup;
    std::array<int, 3> level{};             // restaurant, level, star; 0 without --level
    double secondsToWait = 1;               // before the screenshot
    int windowWidth = 0, windowHeight = 0;  // 0: as in the settings
    std::vector<std::string> taps;          // names of the nodes to tap before the screenshot
    std::vector<std::string> storedValues;  // "KEY=VALUE"
    bool wantsHelp = false;
};

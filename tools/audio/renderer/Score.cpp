/*
 * Turns the text of a song into a `Song` in two stages. While lines are read, settings and tracks
 * go straight into the song, and patterns, grooves and sections are kept by name as text. After
 * the last line, the sections named by `form` are laid end to end, each adding its chords first
 * and then the notes of its tracks, which are resolved against those chords. So a mistake inside a
 * bar surfaces in the second stage, with the section, track and bar in the message instead of the
 * line.
 */
#include "Score.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <sstream>
#include <stdexcept>
#include <utility>

#include "Harmony.h"
#include "Words.h"

namespace {

using Bars = std::vector<std::string>;

// "4" is a quarter note, "8." a dotted eighth, "8t" one note of an eighth-note triplet.
double NoteLength(const std::string& text) {
    // `used` is the number of characters that form the number; the mark follows them. "8." gives 4
    // / 8 * 1.5 = 0.75 beats and "8t" a third of a beat. Text without a leading number makes
    // std::stoi throw.
    size_t used = 0;
    double beats = 4.0 / std::stoi(text, &used);
    const std::string mark = text.substr(used);
    if (mark == ".") beats *= 1.5;
    else if (mark == "t") beats *= 2.0 / 3;
    else if (!mark.empty()) throw std::runtime_error("unknown length: " + text);
    return beats;
}

template <class Value>
const Value& LookUp(const std::map<std::string, Value>& values, const std::string& name, const std::string& kind) {
    const auto found = values.find(name);
    if (found == values.end()) throw std::runtime_error("unknown " + kind + ": " + name);
    return found->second;
}

class Parser {
  public:
    Song Parse(const std::string& text) {
        std::istringstream in(text);
        std::string line;
        // Blank lines and comments count too, so that the number matches the line in the text.
        for (int number = 1; std::getline(in, line); ++number) {
            try {
                const auto first = line.find_first_not_of(" \t\r");
                if (first != std::string::npos && line[first] != '#') ReadLine(line);
            } catch (const std::exception& error) {
                throw std::runtime_error("line " + std::to_string(number) + ": " + error.what());
            }
        }
        // Waiting for the last line lets `form` come before the sections it names, and applies the
        // final meter and track settings to all bars.
        for (const std::string& name : form) AddSection(name);
        return song;
    }

  private:
    struct Section {
        std::map<std::string, Bars> rows;
        std::map<std::string, bool> inherited;
    };

    void ReadLine(const std::string& line) {
        std::istringstream in(line);
        std::string word, rest;
        in >> word;
        std::getline(in, rest);
        const Words values(rest);
        // A word that is no keyword must be "chords" or a track's name; `AddRow` rejects the rest.
        // Several `form` lines continue one another, and each `groove` line sets the steps of one
        // drum, so a groove can be built from several lines.
        if (word == "tempo") song.tempo = values.Number(0);
        else if (word == "swing") song.swing = values.Number(0);
        else if (word == "loudness") song.loudness = ClassLoudness(values[0]);
        else if (word == "play") song.loops = values[0] == "loop";
        else if (word == "meter") ReadMeter(values[0]);
        else if (word == "key")
            song.keyRoot = ParseChord(values[0], 0).root, song.minor = values[1] == "minor";
        else if (word == "track") AddTrack(values);
        else if (word == "pattern")
            patterns[values[0]] = Split(rest.substr(rest.find(values[0]) + values[0].size()), '|');
        else if (word == "groove") grooves[values[0]][DrumKey(values[1])] = values[2];
        else if (word == "section") StartSection(values);
        else if (word == "form")
            for (size_t i = 0; i < values.Size(); ++i) form.push_back(values[i]);
        else AddRow(word, rest);
    }

    void ReadMeter(const std::string& text) {
        const auto slash = text.find('/');
        if (slash == std::string::npos) throw std::runtime_error("a meter reads like 3/4");
        const int count = std::stoi(text), unit = std::stoi(text.substr(slash + 1));
        // 3/4 gives 3 beats with a pulse of 1. 6/8 gives 4 * 6 / 8 = 3 beats too, but a pulse of
        // 1.5 and so two accents per bar. 7/8 has 3.5 beats and keeps the pulse of 1.
        song.beatsPerBar = 4.0 * count / unit;
        song.pulse = unit == 8 && count % 3 == 0 ? 1.5 : 1;
    }

    void AddTrack(const Words& values) {
        Track track;
        track.name = values[0];
        track.player.instrument = values[1];
        for (size_t i = 2; i < values.Size(); i += 2) {
            const std::string& name = values[i];
            if (name == "level") track.level = values.Number(i + 1);
            else if (name == "pan") track.player.pan = values.Number(i + 1);
            else if (name == "room") track.player.room = values.Number(i + 1);
            else if (name == "around") track.around = NoteKey(values[i + 1]);
            else if (name == "gate") track.gate = values.Number(i + 1);
            else if (name == "strum") track.strum = values.Number(i + 1);
            else throw std::runtime_error("unknown setting: " + name);
        }
        song.tracks.push_back(track);
    }

    void StartSection(const Words& values) {
        Section section;
        if (values.Size() > 1) {
            if (values[1] != "like")
                throw std::runtime_error("a section is like another one or stands alone");
            section = LookUp(sections, values[2], "section");
            for (const auto& [name, bars] : section.rows) section.inherited[name] = true;
        }
        current = values[0];
        sections[current] = section;
    }

    // A row replaces the one inherited from another section. A second row of the same name continues the first.
    void AddRow(const std::string& name, const std::string& text) {
        const bool known =
            name == "chords" || std::any_of(song.tracks.begin(), song.tracks.end(),
                                            [&](const Track& track) { return track.name == name; });
        if (!known || current.empty()) throw std::runtime_error("unknown word: " + name);
        Section& section = sections[current];
        Bars& bars = section.rows[name];
        // This reads the mark and clears it in one step: the first row of this name empties the
        // inherited bars, the second finds the mark false and appends. For a new row, the map
        // creates the mark as false.
        if (std::exchange(section.inherited[name], false)) bars.clear();
        if (const Words values(text); values[0] == "like") {
            bars = LookUp(section.rows, values[1], "row");
            return;
        }
        for (const std::string& bar : Split(text, '|')) {
            const Words inside(bar);
            // Only a bar of a single word can name a pattern, which then puts in all its bars. The
            // pattern must come earlier in the text; otherwise the word is kept and read later as
            // a note or groove.
            const auto pattern = inside.Size() == 1 ? patterns.find(inside[0]) : patterns.end();
            if (pattern == patterns.end()) bars.push_back(bar);
            else bars.insert(bars.end(), pattern->second.begin(), pattern->second.end());
        }
    }

    void AddSection(const std::string& name) {
        const auto& rows = LookUp(sections, name, "section").rows;
        const Bars& chords = LookUp(rows, "chords", "row");
        // The loop over the chords moves `song.beats` to the end of the section, so the start is
        // saved for the tracks.
        const double start = song.beats;
        for (const std::string& bar : chords) {
            const Words names(bar);
            // The chords of a bar share it evenly: two chords in a bar of 4 beats that starts at
            // beat 8 fall on beats 8 and 10.
            for (size_t i = 0; i < names.Size(); ++i)
                song.chords.push_back(ParseChord(names[i], song.beats + song.beatsPerBar * i / names.Size()));
            song.beats += song.beatsPerBar;
        }
        for (Track& track : song.tracks) {
            const auto row = rows.find(track.name);
            if (row == rows.end()) continue;
            if (row->second.size() > chords.size())
                throw std::runtime_error("section " + name + ", " + track.name + ": more bars than chords");
            for (size_t bar = 0; bar < chords.size(); ++bar) {
                const std::string& text = row->second[bar % row->second.size()];
                const double beat = start + bar * song.beatsPerBar;
                try {
                    if (track.player.instrument == "drums") AddDrums(track, text, beat);
                    else AddNotes(track, text, beat);
                } catch (const std::exception& error) {
                    throw std::runtime_error("section " + name + ", " + track.name + ", bar " +
                                             std::to_string(bar + 1) + ": " + error.what());
                }
            }
        }
    }

    void AddDrums(Track& track, const std::string& text, double start) const {
        for (const std::string& name : Words(text)) {
            if (name == ".") continue;
            for (const auto& [key, steps] : LookUp(grooves, name, "groove")) {
                // The number of characters sets the grid of this drum alone: in 4/4, 8 steps last
                // 0.5 beats each and 12 steps a third of a beat.
                const double step = song.beatsPerBar / steps.size();
                for (size_t i = 0; i < steps.size(); ++i) {
                    const int velocity = steps[i] == 'X'   ? 112
                                         : steps[i] == 'x' ? 84
                                         : steps[i] == 'o' ? 52
                                                           : 0;
                    if (velocity) track.notes.push_back({start + i * step, step, key, velocity, 1});
                }
            }
        }
    }

    void AddNotes(Track& track, const std::string& text, double start) const {
        // A length holds until another word of the bar sets one, and each bar starts again with a
        // quarter note.
        double position = 0, length = 1;
        size_t previousNotes = 0;  // number of notes started by the previous word
        for (const std::string& word : Words(text)) {
            if (word == ".") return;  // a bar of rest
            std::string written = word;
            int velocity = position == 0 ? 92 : std::fmod(position, song.pulse) == 0 ? 86 : 78;
            double gate = track.gate;
            // Marks are taken off the end one by one, in either order, so a word can have both.
            // The check of the size leaves at least one character as the name.
            for (; written.size() > 1 && (written.back() == '!' || written.back() == '*'); written.pop_back()) {
                if (written.back() == '!') velocity += 18;
                else gate = std::min(gate, 0.45);
            }
            const auto slash = written.find('/');
            const std::string name = written.substr(0, slash);
            if (slash != std::string::npos) length = NoteLength(written.substr(slash + 1));
            // `previousNotes` isn't reset here, so several "-" in a row keep extending the same
            // chord.
            if (name == "-") {
                // At the start of a bar, this extends the last note of the previous bar.
                for (size_t i = 0; i < std::max<size_t>(previousNotes, 1) && i < track.notes.size(); ++i)
                    track.notes[track.notes.size() - 1 - i].length += length;
            } else if (name == "r") {
                previousNotes = 0;
            } else {
                previousNotes = 0;
                // A word can start several notes at once, joined by "+" or from one name that
                // `Pitches` turns into several. They are stored one after another, so "-" finds
                // them by counting back from the end.
                for (const std::string& one : Split(name, '+'))
                    for (int key : Pitches(one, song.ChordAt(start + position), track.around)) {
                        track.notes.push_back({start + position, length, key, velocity, gate});
                        ++previousNotes;
                    }
            }
            position += length;
        }
        // The tolerance is for triplets: a third has no exact binary value, so their sum can miss
        // the length of the bar by a tiny amount.
        if (std::abs(position - song.beatsPerBar) > 1e-6) {
            std::ostringstream message;
            message << "lasts " << position << " beats instead of " << song.beatsPerBar << ":" << text;
            throw std::runtime_error(message.str());
        }
    }

    Song song;
    std::map<std::string, Bars> patterns;
    std::map<std::string, std::map<int, std::string>> grooves;
    std::map<std::string, Section> sections;
    std::vector<std::string> form;
    std::string current;
};

}

Song ParseSong(const std::string& text) { return Parser().Parse(text); }

/*
 * Turns the text of the tunes into timed notes. readTunes hands the lines one by one to readLine,
 * which gathers everything in one Book and remembers which tune is being written, so the order of
 * lines matters: a drum must be named before a beat uses it, and a tune begun before its chords
 * and voices. Once all is read, the jingles marked with a star are replaced by a copy for each
 * room, and a Player then walks the voices of every tune. Times are counted in eighths all the way
 * until Player::add turns them into seconds.
 */
#include "Tunes.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <fstream>
#include <set>
#include <sstream>
#include <stdexcept>

namespace sample {

namespace {

// Programs from 128 up are drum kits, and what is left after 128 is the kit's own number: 136 is
// kit 8.
constexpr int kDrumChannel = 9, kFirstKit = 128;
constexpr std::string_view kRoomMusic = "_level_bgm";

using Chord = std::vector<int>;  // half-tones above c

// What text means depends on the voice: names of beats for a kit, "@" with a lowest note and rows
// of signs for an accompaniment, otherwise written notes.
struct Voice {
    std::string sound;
    int loudness = 0, place = 0;
    std::string text = {};
};

struct Tune {
    bool loops = false;
    // A swing of 1 leaves the eighths even; above 1 the second one is late.
    double tempo = 0, gain = 0, swing = 1;
    int bar = 8, beat = 2;  // in eighths
    int up = 0;             // half-tones
    // One entry for each bar, holding the chords that share it evenly.
    std::vector<std::vector<Chord>> chords = {};
    std::vector<Voice> voices = {};

    // The chords alone decide how long a tune is; sung notes don't lengthen it.
    double length() const { return static_cast<double>(chords.size()) * bar; }
};

struct Book {
    // Sounds and drums share programs, as a program number and as a drum's key, so a name can
    // serve only one of them. What leads holds is a loudness in percent.
    std::map<std::string, int> programs, leads;
    std::map<std::string, std::map<int, std::string>> beats;  // rows by the drum's key
    std::map<std::string, Tune> tunes;
};

// C is 60, c 72; every b is flat unless it is written =b.
int pitch(const std::string& note) {
    // A note without a letter makes at() throw.
    const size_t place = note.find_first_of("ABCDEFGabcdefg");
    const char letter = note.at(place);
    constexpr int kSteps[] = {9, 11, 0, 2, 4, 5, 7};
    // The sign counts only as the very first character, so nothing may stand before it.
    const int sign = note[0] == '^'   ? 1
                     : note[0] == '_' ? -1
                     : note[0] == '=' ? 0
                                      : -(letter == 'b' || letter == 'B');
    const auto octaves = std::ranges::count(note, '\'') - std::ranges::count(note, ',');
    // Setting bit 32 makes an ASCII letter small, so one table serves both cases. "^f'" is 72 + 5
    // + 1 + 12 = 90, and "B," is 60 + 11 - 1 - 12 = 58.
    return (letter >= 'a' ? 72 : 60) + kSteps[(letter | 32) - 'a'] + sign + 12 * static_cast<int>(octaves);
}

// In eighths: "", "3", "/", "3/2".
double lengthOf(const std::string& text) {
    const size_t slash = text.find('/');
    const std::string top = text.substr(0, slash),
                      bottom = slash == std::string::npos ? "" : text.substr(slash + 1);
    // A missing top counts as 1, and a slash with nothing after it as 2: "/" is 0.5, "3/2" is 1.5.
    return (top.empty() ? 1 : std::stod(top)) / (!bottom.empty()              ? std::stod(bottom)
                                                 : slash == std::string::npos ? 1
                                                                              : 2);
}

// "P( … )" is played, and played again wherever P stands alone.
std::string withRepeats(const std::string& text) {
    std::map<char, std::string> parts;
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        // The letters P to Z are free for parts because notes end at G and no kind of chord uses
        // them.
        if (text[i] < 'P' || text[i] > 'Z') {
            result += text[i];
            continue;
        }
        const char name = text[i];
        if (i + 1 < text.size() && text[i + 1] == '(') {
            const size_t end = text.find(')', i);
            // A part is kept as it is written and ends at the first closing bracket, so parts
            // don't nest. Its name is known only within this one text.
            parts[name] = text.substr(i + 2, end - i - 2);
            i = end;
        }
        // The blanks keep a part from growing together with its neighbours, which would spoil the
        // names of chords.
        result += " " + parts[name] + " ";
    }
    return result;
}

// Reads the root, a "b" that may follow it, and the kind; an unknown kind throws. "Bbm7" has the
// root 11 - 1 = 10 and gives 10, 13, 17, 20.
Chord chordOf(const std::string& name) {
    // The fifth stands twice in "5" so that it has three tones like the others, and the signs 3
    // and 5 in a row both find it.
    static const std::map<std::string, Chord> kinds = {
        {"", {0, 4, 7}},       {"m", {0, 3, 7}},    {"7", {0, 4, 7, 10}}, {"m7", {0, 3, 7, 10}},
        {"M7", {0, 4, 7, 11}}, {"6", {0, 4, 7, 9}}, {"sus", {0, 5, 7}},   {"5", {0, 7, 7}}};
    const bool isFlat = name.size() > 1 && name[1] == 'b';
    // A letter by itself is told without the rule for b.
    const int root = pitch("=" + name.substr(0, 1)) % 12 - isFlat;
    Chord chord = kinds.at(name.substr(isFlat ? 2 : 1));
    for (int& tone : chord)
        tone += root;
    return chord;
}

// An empty piece in the middle is kept, but nothing comes after a separator that ends the text, so
// a closing bar line adds no bar.
std::vector<std::string> split(const std::string& text, char separator) {
    std::vector<std::string> parts;
    std::istringstream stream(text);
    for (std::string part; std::getline(stream, part, separator);)
        parts.push_back(part);
    return parts;
}

std::string withoutBlanks(std::string text) {
    std::erase(text, ' ');
    return text;
}

// Plays the voices of one tune, in eighths, and writes them down in seconds.
class Player {
  public:
    Player(const Book& book, const Tune& tune) : book_(book), tune_(tune) {}

    Score play() {
        score_ = {.seconds = secondsAt(tune_.length()), .gain = tune_.gain, .loops = tune_.loops};
        for (size_t i = 0; i < tune_.voices.size(); ++i) {
            const Voice& voice = tune_.voices[i];
            const int program = book_.programs.at(voice.sound), channel = static_cast<int>(i);
            const bool isKit = program >= kFirstKit;
            // Melodic voices step over the drums' channel, so the voice with index 9 gets channel
            // 10. All kits share channel 9.
            channel_ = isKit ? kDrumChannel : channel + (channel >= kDrumChannel);
            score_.parts.push_back(
                {channel_, program % kFirstKit, isKit, isKit ? 100 : voice.loudness, voice.place});
            // The channel must be set by now, because add writes it into each note. A kit's own
            // loudness goes into its strokes, which is why its part has a fixed 100.
            isKit ? drum(voice) : voice.text.starts_with('@') ? accompany(voice.text) : sing(voice.text);
        }
        return std::move(score_);
    }

  private:
    // With swing the second eighth of a beat comes later.
    double secondsAt(double time) const {
        const double beats = std::floor(time / tune_.beat), part = time - beats * tune_.beat;
        // From swing 1 up, the smaller of the two lines is the right one: the first for the first
        // eighth, the second after it. With swing 1.2 and tempo 120, time 1 becomes 1.2 eighths or
        // 0.3 s, not 0.25, while a beat of two eighths still ends at 0.5 s.
        const double swung = std::min(part * tune_.swing, tune_.swing + (part - 1) * (2 - tune_.swing));
        return (beats + swung / tune_.beat) * 60 / tune_.tempo;
    }

    void add(double time, double length, int key, int strength) {
        const double start = secondsAt(time);
        // Both ends are converted, because with swing a length depends on where it lies: in that
        // same example the first eighth lasts 0.3 s and the second 0.2 s.
        score_.notes.push_back({start, secondsAt(time + length) - start, channel_, key, strength});
    }

    void addTone(double time, double length, int key) {
        // The first note of a bar is the strongest and one on a beat comes next. Lengths are cut a
        // little so that a repeated key is let go before it is struck again. Drums go straight to
        // add, without accent, cut or lift.
        const bool isBar = std::fmod(time, tune_.bar) == 0, isBeat = std::fmod(time, tune_.beat) == 0;
        add(time, length * 0.95, key + tune_.up, isBar ? 104 : isBeat ? 94 : 84);
    }

    void sing(const std::string& notes) {
        const std::string text = withRepeats(notes);
        double time = 0;
        for (size_t i = 0; i < text.size();) {
            // Bar lines are only for the reader: they neither move the time nor check it.
            if (std::strchr(" |", text[i])) {
                ++i;
                continue;
            }
            std::vector<int> keys;
            const bool isStack = text[i] == '[';
            i += isStack;
            do {
                // A note reaches from its sign over the letter to the last octave mark. At the end
                // of the text this finds npos, hence the min below.
                const size_t end = text.find_first_not_of("',", text.find_first_of("ABCDEFGabcdefgz", i) + 1);
                const std::string note = text.substr(i, end - i);
                if (note != "z") keys.push_back(pitch(note));
                i = std::min(end, text.size());
            } while (isStack && text.at(i) != ']');
            i += isStack;
            // One length follows the whole stack, after its bracket. A rest has no keys but still
            // moves the time on.
            const size_t end = std::min(text.find_first_not_of("0123456789/", i), text.size());
            const double length = lengthOf(text.substr(i, end - i));
            for (const int key : keys)
                addTone(time, length, key);
            time += length;
            i = end;
        }
    }

    // Signs of a row share its bar evenly, "-" holds the one before; the rows come back until the end.
    template <class Visit>
    void eachStep(const std::vector<std::string>& rows, const Visit& visit) const {
        for (size_t bar = 0; bar < tune_.chords.size(); ++bar) {
            // With 8 eighths to the bar, "x-.o" has steps of 2: x starts at 0 and lasts 4, o
            // starts at 6 and lasts 2. Nothing is held over a bar line, so a "-" that begins a row
            // is silent.
            const std::string row = withoutBlanks(rows[bar % rows.size()]);
            const double step = tune_.bar / static_cast<double>(row.size());
            for (size_t i = 0; i < row.size(); ++i) {
                if (row[i] == '.' || row[i] == '-') continue;
                const size_t end = std::min(row.find_first_not_of('-', i + 1), row.size());
                visit(static_cast<double>(bar) * tune_.bar + static_cast<double>(i) * step,
                      static_cast<double>(end - i) * step, row[i]);
            }
        }
    }

    // And how long it lasts from there.
    std::pair<const Chord&, double> chordAt(double time) const {
        // Past the last bar it wraps to the first, so the end of a loop can look ahead to its
        // beginning. With two chords in a bar of 8, time 13 is 5 into the second bar: its second
        // chord, lasting 3 more.
        const auto& bar = tune_.chords[static_cast<size_t>(time / tune_.bar) % tune_.chords.size()];
        const double part = tune_.bar / static_cast<double>(bar.size());
        return {bar[static_cast<size_t>(std::fmod(time, tune_.bar) / part)], part - std::fmod(time, part)};
    }

    void accompany(const std::string& text) {
        const size_t blank = text.find(' ');
        const int low = pitch(text.substr(1, blank - 1));
        // Moves a tone by octaves into the twelve keys from low up. The second remainder is there
        // because C++ gives negative ones: with low 55, tone 0 leaves -7, then 5, and becomes 60.
        const auto place = [low](int tone) { return low + ((tone - low) % 12 + 12) % 12; };
        eachStep(split(text.substr(blank), '|'), [&](double time, double length, char sign) {
            // The small limit keeps rounding in uneven steps from leaving a sliver that would
            // sound as a note of its own.
            while (length > 1e-6) {  // what is held is struck again when the chord changes
                const auto [tones, lasts] = chordAt(time);
                const double held = std::min(length, lasts);
                // The set sorts the tones from the lowest up and drops doubles.
                std::set<int> keys;
                for (const int tone : tones)
                    keys.insert(place(tone));
                const std::vector<int> stack(keys.begin(), keys.end());
                // The sign's place in "1357" picks the tone, wrapping round when the chord has
                // fewer: a 7 on a triad is its root again.
                if (const char* degree = std::strchr("1357", sign)) {
                    addTone(time, held,
                            place(tones[static_cast<size_t>(degree - strchr("1357", '1')) % tones.size()]));
                } else if (sign == '>') {  // the step below the next chord's root
                    // The next chord is the one at the end of what is held. Only f and b flat are
                    // approached by a half-tone, others by a whole one: 48 from 46, 53 from 52.
                    const int root = place(chordAt(time + length).first[0]);
                    addTone(time, held, root - (root % 12 == 5 || root % 12 == 10 ? 1 : 2));
                } else if (sign == 'x') {  // strummed
                    for (size_t i = 0; i < stack.size(); ++i)
                        addTone(time + 0.04 * static_cast<double>(i), held, stack[i]);
                } else {  // a b c …: its tones from the lowest up
                    // Letters beyond the chord go on an octave higher: on a triad, d is the lowest
                    // tone plus 12.
                    const auto step = static_cast<size_t>(sign - 'a');
                    addTone(time, held,
                            stack[step % stack.size()] + 12 * static_cast<int>(step / stack.size()));
                }
                time += held;
                length -= held;
            }
        });
    }

    void drum(const Voice& voice) {
        std::vector<const std::map<int, std::string>*> bars;
        std::set<int> keys;
        std::istringstream names(voice.text);
        for (std::string name; names >> name;) {
            bars.push_back(&book_.beats.at(name));
            for (const auto& [key, row] : *bars.back())
                keys.insert(key);
        }
        for (const int key : keys) {
            std::vector<std::string> rows;
            // A drum missing from one beat gets a silent bar there, so that its rows stay in step
            // with the other drums.
            for (const auto* bar : bars)
                rows.push_back(bar->contains(key) ? bar->at(key) : ".");
            eachStep(rows, [&](double time, double length, char sign) {
                // Signs other than x are soft strokes: a loudness of 80 gives 50.
                add(time, length, key, sign == 'x' ? voice.loudness : voice.loudness * 5 / 8);
            });
        }
    }

    // Both are only referred to and must outlive the Player.
    const Book& book_;
    const Tune& tune_;
    Score score_;
    int channel_ = 0;
};

Tune beginTune(bool loops, std::istringstream& line) {
    Tune tune{.loops = loops};
    int top = 4, bottom = 4;
    char slash = 0;
    // In percent of the beat, where its second eighth falls: 50 is even, 60 becomes a swing of
    // 1.2.
    double swing = 50;
    line >> tune.tempo >> top >> slash >> bottom >> tune.gain;
    if (!line) throw std::runtime_error("a tune without tempo, metre or gain");
    if (line >> swing) tune.swing = swing / 50;
    tune.bar = top * 8 / bottom;
    // 3/4 and 6/8 both have bars of 6 eighths, but beats of 2 and of 3.
    tune.beat = bottom == 8 ? 3 : 2;
    return tune;
}

void readLine(const std::string& text, Book& book, Tune*& tune) {
    std::istringstream line(text);
    std::string word, name, value;
    line >> word;
    if (word == "sound" || word == "drum" || word == "leads") {
        while (line >> name >> value)
            (word == "leads" ? book.leads : book.programs)[name] = std::stoi(value);
    } else if (word == "beat") {
        std::string drum;
        line >> name;
        while (line >> drum >> value)
            book.beats[name][book.programs.at(drum)] = value;
    } else if (word == "tune" || word == "jingle") {
        line >> name;
        // The pointer stays good while further tunes are added, since a std::map doesn't move its
        // entries.
        tune = &(book.tunes[name] = beginTune(word == "tune", line));
    } else if (word == "lift") {  // the tune so far, faster and higher; the lines below are added to it
        line >> name;
        Tune lifted = *tune;
        // The lift is set, not added: lifting a lifted tune counts from the notes as written.
        line >> lifted.tempo >> lifted.gain >> lifted.up;
        tune = &(book.tunes[name] = lifted);
    } else if (word == "chords") {
        // In a lifted tune this drops the chords it took over.
        tune->chords.clear();
        for (const std::string& bar : split(withRepeats(text.substr(word.size())), '|')) {
            auto& chords = tune->chords.emplace_back();
            std::istringstream names(bar);
            while (names >> name)
                chords.push_back(chordOf(name));
        }
    } else {
        // Any other first word is taken for the sound of a voice, so a misspelt one shows only
        // when Player looks up its program and throws.
        Voice voice{.sound = word};
        // The blanks must go, or the "@" wouldn't be the first character of the text.
        line >> voice.loudness >> voice.place >> std::ws;
        std::getline(line, voice.text);
        tune->voices.push_back(voice);
    }
}

// Each room has its own copy of such a jingle, led by the first voice of its music.
void shareOut(const std::string& name, const Tune& jingle, Book& book) {
    std::map<std::string, Tune> copies;
    for (const auto& [music, tune] : book.tunes) {
        if (!music.ends_with(kRoomMusic)) continue;
        Tune own = jingle;
        const std::string& lead = tune.voices.front().sound;
        for (Voice& voice : own.voices) {
            if (voice.sound != "lead") continue;
            voice.sound = lead;
            // A loudness of 80 with a lead of 75 percent becomes 60.
            voice.loudness = voice.loudness * book.leads.at(lead) / 100;
        }
        // "*_win" becomes "cars_win" beside "cars_level_bgm".
        copies[music.substr(0, music.size() - kRoomMusic.size()) + name.substr(1)] = own;
    }
    // merge leaves names that are already there, so a room's own tune wins over the shared one.
    book.tunes.merge(copies);
}

}  // namespace

std::map<std::string, Score> readTunes(const std::filesystem::path& file) {
    Book book;
    Tune* tune = nullptr;
    std::ifstream stream(file);
    for (std::string line; std::getline(stream, line);) {
        line = line.substr(0, line.find('#'));
        if (line.find_first_not_of(' ') != std::string::npos) readLine(line, book, tune);
    }
    // Walks a copy, because the loop takes tunes out of the book and puts others in.
    for (const auto& [name, jingle] : std::map(book.tunes)) {
        if (!name.starts_with('*')) continue;
        book.tunes.erase(name);
        shareOut(name, jingle, book);
    }
    std::map<std::string, Score> scores;
    for (const auto& [name, one] : book.tunes)
        scores[name] = Player(book, one).play();
    return scores;
}

}  // namespace sample

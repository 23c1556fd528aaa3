// Writes the sounds of the tools as WAV files to the given folder. Users hear them all day, so they are short
// and soft. Sounds for success rise, those for failure or removal fall.

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <numbers>
#include <vector>

namespace {

constexpr int kSamplesPerSecond = 44100;
// Low enough that a sample can't overflow. A note with its overtone stays below 1.2, and at most
// two notes of the table sound at once, so the sum stays below 2.4 * 0.16 = 0.384 of full scale.
constexpr double kLoudness = 0.16;
// The ramp takes about 132 samples. Without it a note would start abruptly, which is heard as a
// click.
constexpr double kAttackSeconds = 0.003;

/// A struck tone that glides from one pitch to another while it fades.
struct Note
{
    double startMs, lengthMs, fromHz, toHz;
};

struct Sound
{
    const char* name;
    std::vector<Note> notes;
};

const Sound kSounds[] = {
    {"ClosePolySnd", {{0, 70, 659, 659}, {55, 130, 988, 988}}},
    {"DownCountSnd", {{0, 60, 784, 784}, {50, 90, 587, 587}}},
    {"DropSnd", {{0, 130, 380, 1100}}},
    {"ExtendSnd", {{0, 150, 440, 660}}},
    {"IsOkaySnd", {{0, 140, 784, 784}, {0, 140, 1175, 1175}}},
    {"MiniDownCountSnd", {{0, 30, 880, 780}}},
    {"MiniUpCountSnd", {{0, 30, 1175, 1320}}},
    {"MissedPickSnd", {{0, 110, 240, 190}}},
    {"MissedPickSpecialSnd", {{0, 70, 262, 240}, {80, 100, 220, 190}}},
    {"NeedleSnd", {{0, 90, 1760, 1320}}},
    {"PickSnd", {{0, 45, 1047, 1047}}},
    {"PopSnd", {{0, 55, 700, 220}}},
    {"SipSnd", {{0, 140, 700, 1500}}},
    {"SnipSnd", {{0, 22, 2400, 1700}, {40, 32, 1900, 1200}}},
    {"SquiggleSnd", {{0, 50, 600, 800}, {40, 50, 800, 600}, {80, 70, 600, 800}}},
    {"SwitchSnd", {{0, 25, 900, 900}, {45, 40, 1350, 1350}}},
    {"TapSnd", {{0, 28, 620, 520}}},
    {"UpCountSnd", {{0, 60, 587, 587}, {50, 90, 784, 784}}},
};

// Adds the note to what is there and appends silence where the samples are too short, so notes may
// overlap. The first note of DownCountSnd makes 2646 samples; the second adds 3969 from 2205 on,
// which makes 6174.
void Mix(const Note& note, std::vector<double>& samples)
{
    const auto first = static_cast<std::size_t>(note.startMs * kSamplesPerSecond / 1000);
    const auto count = static_cast<std::size_t>(note.lengthMs * kSamplesPerSecond / 1000);
    samples.resize(std::max(samples.size(), first + count));
    // Summed up step by step because the pitch changes. With sin(2 * pi * pitch * time), a glide
    // from 380 to 1100 Hz would arrive at 1820 Hz.
    double phase = 0;
    for (std::size_t i = 0; i < count; ++i) {
        const double progress = static_cast<double>(i) / static_cast<double>(count);
        const double attack = std::min(1.0, static_cast<double>(i) / (kAttackSeconds * kSamplesPerSecond));
        phase += 2 * std::numbers::pi * std::lerp(note.fromHz, note.toHz, progress) / kSamplesPerSecond;
        samples[first + i] +=
            attack * std::pow(1 - progress, 3) * (std::sin(phase) + 0.2 * std::sin(2 * phase));
    }
}

// Writes the low byte first, as the format wants it, whatever the byte order of the machine: 44100
// in four bytes becomes 44 AC 00 00.
void Put(std::ostream& out, std::size_t value, int bytes)
{
    for (int i = 0; i < bytes; ++i)
        out.put(static_cast<char>(value >> (8 * i)));
}

bool WriteWave(const std::filesystem::path& path, const std::vector<double>& samples)
{
    constexpr int kSampleBytes = 2;
    const std::size_t dataBytes = samples.size() * kSampleBytes;
    std::ofstream out(path, std::ios::binary);
    out << "RIFF";
    // The bytes after this field: 4 for WAVE, 8 + 16 for the format, 8 for the head of the data,
    // then the samples.
    Put(out, 36 + dataBytes, 4);
    out << "WAVEfmt ";
    Put(out, 16, 4); // length of the format
    Put(out, 1, 2);  // uncompressed
    Put(out, 1, 2);  // one channel
    Put(out, kSamplesPerSecond, 4);
    Put(out, kSamplesPerSecond * kSampleBytes, 4);
    Put(out, kSampleBytes, 2);
    Put(out, 8 * kSampleBytes, 2);
    out << "data";
    Put(out, dataBytes, 4);
    // The cast turns negative samples into two's complement: -1 becomes 65535, written as FF FF.
    for (const double sample : samples)
        Put(out, static_cast<std::uint16_t>(std::lround(sample * kLoudness * INT16_MAX)), kSampleBytes);
    // The flush brings out errors of bytes that are still buffered. A file that couldn't be opened
    // ends here too, since the stream ignores writes after a failure.
    return out.flush().good();
}

} // namespace

// Returns 2 for wrong arguments and 1 at the first file that fails. Files written before that one
// stay.
int main(int argc, char** argv)
{
    if (argc != 2) {
        std::fputs("Usage: MakeSounds FOLDER\n", stderr);
        return 2;
    }
    const std::filesystem::path folder = argv[1];
    std::filesystem::create_directories(folder);
    for (const Sound& sound : kSounds) {
        std::vector<double> samples;
        for (const Note& note : sound.notes)
            Mix(note, samples);
        if (!WriteWave((folder / sound.name).replace_extension("wav"), samples)) {
            std::perror(sound.name);
            return 1;
        }
    }
}

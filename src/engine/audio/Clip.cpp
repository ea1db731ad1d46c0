/*
 * Turns the bytes of a sound file into an unchanging Clip of float samples. LoadClip() reads a
 * file into memory and hands it to DecodeClip(), which lets libsndfile read the bytes through
 * MemoryFile. Size, format, channels, rate and claimed length are checked before ReadAll()
 * decodes, and the true length is checked while it does. Each refusal is thrown by Refuse().
 */
#include "engine/audio/Clip.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <sndfile.h>
#include <stdexcept>

namespace Engine {

namespace {

// Together with the highest rate this bounds one piece in ReadAll(): 8 · 192,000 = 1,536,000
// samples.
constexpr int maxChannels = 8;
constexpr int maxRate = 192000;

/// Lets the decoder read from memory as from a file.
struct MemoryFile {
    std::string_view bytes;
    sf_count_t at = 0;

    static sf_count_t Size(void* self) { return sf_count_t(static_cast<MemoryFile*>(self)->bytes.size()); }
    static sf_count_t Tell(void* self) { return static_cast<MemoryFile*>(self)->at; }

    // The result stays between 0 and the size, which Read() relies on: in 100 bytes, -10 from the
    // end gives 90, and +10 gives 100.
    static sf_count_t Seek(sf_count_t offset, int whence, void* self) {
        auto& file = *static_cast<MemoryFile*>(self);
        sf_count_t from = whence == SEEK_CUR ? file.at : whence == SEEK_END ? Size(self) : 0;
        return file.at = std::clamp<sf_count_t>(from + offset, 0, Size(self));
    }

    static sf_count_t Read(void* target, sf_count_t count, void* self) {
        auto& file = *static_cast<MemoryFile*>(self);
        // Near the end fewer bytes are handed out than asked for, and at the end 0, which tells
        // the decoder that the file is over.
        count = std::clamp<sf_count_t>(count, 0, Size(self) - file.at);
        std::memcpy(target, file.bytes.data() + file.at, size_t(count));
        file.at += count;
        return count;
    }

    static sf_count_t Write(const void*, sf_count_t, void*) { return 0; }
};

bool IsKnownFormat(int format) {
    // The format also carries the sample encoding and byte order; the mask leaves the container
    // type.
    int type = format & SF_FORMAT_TYPEMASK;
    return type == SF_FORMAT_WAV || type == SF_FORMAT_WAVEX || type == SF_FORMAT_OGG ||
           type == SF_FORMAT_MPEG;
}

[[noreturn]] void Refuse(const std::string& name, const std::string& why) {
    throw std::runtime_error("Can't read the sound " + name + ": " + why);
}

std::vector<float> ReadAll(SNDFILE* file, const SF_INFO& info, const std::string& name) {
    // Decoded piece by piece: the length in a file's header is only a claim.
    const size_t piece = size_t(info.samplerate) * size_t(info.channels);
    // DecodeClip() has already refused claims above the limit, so the memory reserved from this
    // stays bounded.
    const size_t claimed = size_t(std::max<sf_count_t>(info.frames, 0)) * size_t(info.channels);
    std::vector<float> samples;
    // The extra piece leaves room for the last read: two seconds of sound take a third read, which
    // finds nothing, and the vector needn't move for it.
    samples.reserve(claimed + piece);
    for (size_t length = 0;;) {
        samples.resize(length + piece);
        size_t got =
            size_t(sf_readf_float(file, samples.data() + length, info.samplerate)) * size_t(info.channels);
        length += got;
        samples.resize(length);
        // Checked after every piece, so a file longer than its header says goes at most one piece
        // too far.
        if (length > maxClipSamples) Refuse(name, "it is too long");
        if (got < piece) break;
    }
    // Float files can hold values outside -1..1, infinities and NaN; the last two become silence.
    for (float& sample : samples)
        sample = std::isfinite(sample) ? std::clamp(sample, -1.f, 1.f) : 0;
    return samples;
}

} // namespace

ClipRef DecodeClip(std::string_view bytes, std::string name) {
    if (bytes.size() > maxClipFileBytes) Refuse(name, "the file is too large");
    // Declared before the decoder's handle and so destroyed after it, since the handle keeps a
    // pointer to it.
    MemoryFile memory{bytes};
    SF_VIRTUAL_IO access{MemoryFile::Size, MemoryFile::Seek, MemoryFile::Read, MemoryFile::Write,
                         MemoryFile::Tell};
    SF_INFO info{};
    std::unique_ptr<SNDFILE, decltype(&sf_close)> file(sf_open_virtual(&access, SFM_READ, &info, &memory),
                                                       sf_close);
    if (!file) Refuse(name, sf_strerror(nullptr));
    bool sane = info.channels >= 1 && info.channels <= maxChannels && info.samplerate >= 1 &&
                info.samplerate <= maxRate;
    if (!IsKnownFormat(info.format) || !sane) Refuse(name, "its format isn't supported");
    // Multiplied as doubles, because a huge claimed frame count could overflow an integer.
    if (double(info.frames) * info.channels > double(maxClipSamples)) Refuse(name, "it is too long");

    auto samples = ReadAll(file.get(), info, name);
    if (samples.empty()) Refuse(name, "it holds no sound");
    return MakeClip(std::move(samples), info.samplerate, info.channels, std::move(name));
}

ClipRef LoadClip(const std::string& file) {
    std::filesystem::path path(file);
    std::error_code error;
    auto size = std::filesystem::file_size(path, error);
    if (error) Refuse(path.string(), error.message());
    if (size > maxClipFileBytes) Refuse(path.string(), "the file is too large");
    std::string bytes(size, '\0');
    std::ifstream stream(path, std::ios::binary);
    // Also fails when the file has become shorter since its size was taken.
    if (!stream.read(bytes.data(), std::streamsize(size))) Refuse(path.string(), "the file can't be read");
    // The clip is named after the file without folder and extension: "sounds/bell.ogg" gives
    // "bell".
    return DecodeClip(bytes, path.stem().string());
}

// Checks nothing itself: `channels` must not be 0, since Clip::Frames() divides by it.
ClipRef MakeClip(std::vector<float> samples, int rate, int channels, std::string name) {
    return std::make_shared<const Clip>(Clip{std::move(name), rate, channels, std::move(samples)});
}

} // namespace Engine

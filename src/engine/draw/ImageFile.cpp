#include "engine/draw/ImageFile.h"

#include "engine/draw/Image.h"

#include <cstdint>
#include <stdexcept>

namespace Engine {

namespace {

constexpr size_t maxFile = 32 << 20;

int BigEndian(std::string_view bytes, size_t at, size_t length) {
    unsigned value = 0;
    for (size_t i = 0; i < length; ++i)
        value = value << 8 | uint8_t(bytes[at + i]);
    return int(value & 0x7FFFFFFF);
}

/// Reads the size from the head of the file, before the decoder takes memory for it.
PixelSize SizeOfPng(std::string_view bytes) {
    if (bytes.size() < 24 || bytes.substr(12, 4) != "IHDR") return {};
    return {BigEndian(bytes, 16, 4), BigEndian(bytes, 20, 4)};
}

PixelSize SizeOfJpeg(std::string_view bytes) {
    for (size_t at = 2; at + 9 < bytes.size();) {
        if (bytes[at] != '\xFF') return {};
        int marker = uint8_t(bytes[at + 1]);
        if (marker == 0xFF) { // filling
            ++at;
            continue;
        }
        bool hasLength = marker > 0x01 && (marker < 0xD0 || marker > 0xD9);
        if (!hasLength) return {}; // nothing of the kind belongs before the size
        bool isFrame = marker >= 0xC0 && marker <= 0xCF && marker != 0xC4 && marker != 0xC8 && marker != 0xCC;
        if (isFrame) return {BigEndian(bytes, at + 7, 2), BigEndian(bytes, at + 5, 2)};
        at += 2 + size_t(BigEndian(bytes, at + 2, 2));
    }
    return {};
}

bool PngHasEnd(std::string_view bytes) {
    for (size_t at = 8; at + 12 <= bytes.size(); at += 12 + size_t(BigEndian(bytes, at, 4)))
        if (bytes.substr(at + 4, 4) == "IEND") return true;
    return false;
}

/// Behind the pixels of a scan, too, which hold marks of their own.
size_t NextMark(std::string_view jpeg, size_t at) {
    for (; (at = jpeg.find('\xFF', at)) != jpeg.npos && at + 1 < jpeg.size(); ++at) {
        int mark = uint8_t(jpeg[at + 1]);
        if (mark > 0x01 && mark != 0xFF && (mark < 0xD0 || mark > 0xD7)) return at;
    }
    return jpeg.npos;
}

/// An end mark somewhere isn't enough: thumbnails have theirs, too, and some phones put a whole film behind
/// the photo.
bool JpegHasEnd(std::string_view jpeg) {
    for (size_t at = 2; (at = NextMark(jpeg, at)) != jpeg.npos;) {
        if (jpeg[at + 1] == '\xD9') return true;
        if (at + 4 > jpeg.size()) return false;
        at += 2 + size_t(BigEndian(jpeg, at + 2, 2));
    }
    return false;
}

} // namespace

PixelSize CheckPictureFile(std::string_view bytes) {
    if (bytes.size() > maxFile) throw std::runtime_error("Picture file too large");
    bool isPng = bytes.starts_with("\x89PNG");
    bool isJpeg = bytes.starts_with("\xFF\xD8\xFF");
    if (!isPng && !isJpeg) throw std::runtime_error("Neither PNG nor JPEG");
    PixelSize size = isPng ? SizeOfPng(bytes) : SizeOfJpeg(bytes);
    if (size.width <= 0 || size.height <= 0) throw std::runtime_error("Unreadable picture");
    if (size.width > Image::maxSide || size.height > Image::maxSide)
        throw std::runtime_error("Picture too large");
    // A decoder fills with grey what is missing.
    if (!(isPng ? PngHasEnd(bytes) : JpegHasEnd(bytes)))
        throw std::runtime_error("Only the beginning of a picture");
    return size;
}

} // namespace Engine

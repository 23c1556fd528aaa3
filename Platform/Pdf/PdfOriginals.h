#pragma once

#include "Platform/Graphics/Picture.h"

#include <vector>

class QPDF;

namespace Platform {

/// Embeds pictures in a PDF file with the original data of their files, each once. QPdfWriter only accepts
/// pixels, so it gets a small placeholder image for each, which is replaced in the finished file.
class PdfOriginals
{
public:
    bool AreNone() const { return mOriginals.empty(); }
    /// Returns the placeholder to paint. Null if PDF viewers would not show the original data correctly.
    QImage StandInFor(const Picture& picture);
    /// Replaces the placeholders with the pictures.
    void PutInto(QPDF& file) const;

private:
    struct Original
    {
        Picture picture;
        QImage standIn;
        QByteArray bytes;
        QByteArray entries; ///< entries of the image dictionary that tell how to decode the bytes
    };
    std::vector<Original> mOriginals;
};

} // namespace Platform

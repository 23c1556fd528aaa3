#pragma once

#include "Platform/Graphics/Picture.h"

#include <vector>

class QPDF;

namespace Platform {

/// Pictures that stand in a PDF file with the bytes of their own files, each once. Qt's writer takes pixels
/// only, so it is given a small image for each, by which the place is found when the file is written.
class PdfOriginals
{
public:
    /// Null for what readers of PDF files would not show as we do.
    QImage StandInFor(const Picture& picture);
    /// In place of their stand-ins.
    void PutInto(QPDF& file) const;

private:
    struct Original
    {
        Picture picture;
        QImage standIn;
        QByteArray bytes;
        QByteArray entries; ///< of the dictionary that says how to read them
    };
    std::vector<Original> mOriginals;
};

} // namespace Platform

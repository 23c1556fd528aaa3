#pragma once

#include <QHash>
#include <QString>

#include "Platform/Pdf/Qpdf.h"

#include <string>
#include <vector>

namespace Platform {

/// How a font of a PDF file reads: its bytes are numbers of glyphs, or letters in one of several encodings.
class PdfFont
{
public:
    PdfFont() = default;
    explicit PdfFont(QPDFObjectHandle font);

    /// PostScript name, without the mark of a subset.
    const QString& Name() const { return mName; }

    struct Glyph
    {
        QString text;
        double width; ///< for size 1
        bool isSpace; ///< which word spacing widens
    };
    std::vector<Glyph> Read(const std::string& bytes) const;

private:
    void ReadEncoding(QPDFObjectHandle encoding);
    void ReadWidths(QPDFObjectHandle font);
    void ReadWideWidths(QPDFObjectHandle widths);

    QString mName;
    int mBytesPerGlyph = 1;
    QHash<int, QString> mTexts;
    QHash<int, double> mWidths;
    double mUsualWidth = 0; ///< 0: as the installed font has it
};

} // namespace Platform

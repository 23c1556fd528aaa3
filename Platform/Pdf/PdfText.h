#pragma once

#include <QHash>
#include <QString>

#include "Platform/Pdf/Qpdf.h"

#include <string>
#include <vector>

namespace Platform {

/// Decodes text in a font of a PDF file. Its bytes are either glyph numbers or characters in one of several
/// encodings.
class PdfFont
{
public:
    PdfFont() = default;
    explicit PdfFont(QPDFObjectHandle font);

    /// The PostScript name, without the prefix of a font subset.
    const QString& Name() const { return mName; }

    struct Glyph
    {
        QString text;
        double width; ///< for font size 1
        bool isSpace; ///< whether word spacing applies to it
    };
    std::vector<Glyph> Read(const std::string& bytes) const;

private:
    void ReadEncoding(QPDFObjectHandle encoding, QPDFObjectHandle program);
    void ReadOwnNames(QPDFObjectHandle program);
    void SetName(int code, const QByteArray& name);
    void ReadWidths(QPDFObjectHandle font);
    void ReadWideWidths(QPDFObjectHandle widths);

    QString mName;
    int mBytesPerGlyph = 1;
    bool mCodesAreText = false; ///< whether each code is a UTF-16 character
    QHash<int, QString> mTexts;
    QHash<int, double> mWidths;
    double mUsualWidth = 0; ///< 0 means the width in the installed font
};

/// QPdfWriter writes tables from glyphs to text that many programs misread, and that name a space a tab. This
/// writes them again, so that people find and copy what they typed. Call it before fonts from other files
/// are added. Throws the exceptions of qpdf.
void MendTextTables(QPDF& file);

} // namespace Platform

#pragma once

#include "Shimlayer/QDFonts.h"

#include <QStringList>

class TGStreamBase;

/// The fonts that one drawing file names by number. While the mapper of a file lives, its table is the one
/// that numbers are looked up in everywhere; afterwards the table from before counts again.
///
/// Fonts of present drawings stand in the file by name, so a table that is written is empty.
class CFontMapper
{
public:
    CFontMapper();
    explicit CFontMapper(TGStreamBase& stream);
    ~CFontMapper();
    CFontMapper(const CFontMapper&) = delete;
    CFontMapper& operator=(const CFontMapper&) = delete;

    void ReadFontTable(TGStreamBase& stream);
    void WriteFontTable(TGStreamBase& stream) const;

    /// The number to use for a number that was read. That of a font that is not installed stays too, so that
    /// the drawing keeps its name; it is remembered for the report.
    qint16 GetFontIdentity(qint16 number);
    /// Logs the fonts that are not installed.
    void ReportUnmappedFonts();

private:
    QD::FontMap mFontTable;
    QD::FontMap mSavedFontMap;
    QStringList mUnmappedFonts;
};

#pragma once

#include "Shimlayer/QDFonts.h"

#include <QStringList>

class TGStreamBase;

/// The fonts that one drawing file identifies by number. While the mapper exists, its table is used
/// everywhere to look up font numbers; afterwards the previous table applies again.
///
/// Current drawings store fonts by name, so a table that is written is empty.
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

    /// Returns the number to use for a number that was read. A font that is not installed keeps its number,
    /// too, so that the drawing keeps the font's name; it is noted for the report.
    qint16 GetFontIdentity(qint16 number);
    /// Logs the fonts that are not installed.
    void ReportUnmappedFonts();

private:
    QD::FontMap mFontTable;
    QD::FontMap mSavedFontMap;
    QStringList mUnmappedFonts;
};

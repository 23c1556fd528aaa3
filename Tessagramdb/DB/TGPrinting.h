#pragma once

#include "Platform/PrintInfo.h"
#include "Tessagramdb/DB/TGDB.h"

#include <QVariantMap>

/// Where on the paper something lies that does not fill its pages.
enum class TGPrintDestination : int { topLeft = 0, centerOfPrintableArea = 1, centerOfPaper = 2 };

/// The options of a print job, in the dictionary of its print information. Reading one that is missing enters
/// its default.
namespace TGPrinting {

#define PRINT_OPTION(TYPE, STORED, GETTER, SETTER, KEY, DEFAULT)                                             \
    inline void SETTER(QVariantMap& options, TYPE value)                                                     \
    {                                                                                                        \
        options.insert(QStringLiteral(KEY), STORED(value));                                                  \
    }                                                                                                        \
    inline TYPE GETTER(QVariantMap& options)                                                                 \
    {                                                                                                        \
        if (!options.contains(QStringLiteral(KEY)))                                                          \
            SETTER(options, DEFAULT);                                                                        \
        return TYPE(options.value(QStringLiteral(KEY)).value<STORED>());                                     \
    }

// Files hold the first key with its missing letter.
PRINT_OPTION(TGPrintSource, int, PrintSource, SetPrintSource, "TGrintSource", TGPrintSource::drawing)
PRINT_OPTION(bool, bool, UsePrinterMargins, SetUsePrinterMargins, "TGPrintUsePrinterMargins", true)
PRINT_OPTION(bool, bool, SinglePage, SetSinglePage, "TGPrintSinglePage", false)
PRINT_OPTION(double, double, PageOverlap, SetPageOverlap, "TGPrintPageOverlap", 0)
PRINT_OPTION(bool, bool, TGPrintSettingPrintPageBreaks, SetTGPrintSettingPrintPageBreaks, "TGPrintPageBreaks",
             false)
PRINT_OPTION(TGPrintDestination, int, PrintPageLocation, SetPrintPageLocation, "TGPrintPageLocation",
             TGPrintDestination::topLeft)
PRINT_OPTION(bool, bool, PrintPoints, SetPrintPoints, "TGPrintPoints", false)
PRINT_OPTION(bool, bool, PrintGrayPatterns, SetPrintGrayPatterns, "TGPrintGrayPatterns", false)
PRINT_OPTION(bool, bool, PrintTimestamp, SetPrintTimestamp, "TGPrintTimeStamp", false)
// A job takes this one from the drawing, as whether the printer's margins are in force, and gives them back.
PRINT_OPTION(bool, bool, CropMarks, SetCropMarks, "TGPrintCropMarks", false)

#undef PRINT_OPTION

/// Those in force, as the paper lies.
inline QMarginsF Margins(Platform::PrintInfo& job)
{
    return UsePrinterMargins(job.dictionary) ? job.format.Margins() : job.margins;
}

/// Reads them all, so that two jobs compare by what was chosen for them.
inline void EnterDefaults(QVariantMap& options)
{
    PrintSource(options), UsePrinterMargins(options), SinglePage(options), PageOverlap(options);
    TGPrintSettingPrintPageBreaks(options), PrintPageLocation(options), PrintPoints(options);
    PrintGrayPatterns(options), PrintTimestamp(options), CropMarks(options);
}

} // namespace TGPrinting

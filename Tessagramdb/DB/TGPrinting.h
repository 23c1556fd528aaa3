#pragma once

#include "Platform/PrintInfo.h"
#include "Tessagramdb/DB/TGDB.h"

#include <QVariantMap>

/// The position on the paper of a drawing that does not fill its pages.
enum class TGPrintDestination : int { topLeft = 0, centerOfPrintableArea = 1, centerOfPaper = 2 };

/// The options of a print job, stored in the dictionary of its print information. Reading a missing option
/// stores its default.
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

// The letter missing in the first key is part of the file format.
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
// A print job copies this option and UsePrinterMargins from the drawing, and copies them back afterwards.
PRINT_OPTION(bool, bool, CropMarks, SetCropMarks, "TGPrintCropMarks", false)

#undef PRINT_OPTION

/// The margins in use, for the current orientation of the paper.
inline QMarginsF Margins(Platform::PrintInfo& job)
{
    return UsePrinterMargins(job.dictionary) ? job.format.Margins() : job.margins;
}

/// Stores the defaults of all missing options, so that two jobs can be compared.
inline void EnterDefaults(QVariantMap& options)
{
    PrintSource(options), UsePrinterMargins(options), SinglePage(options), PageOverlap(options);
    TGPrintSettingPrintPageBreaks(options), PrintPageLocation(options), PrintPoints(options);
    PrintGrayPatterns(options), PrintTimestamp(options), CropMarks(options);
}

} // namespace TGPrinting

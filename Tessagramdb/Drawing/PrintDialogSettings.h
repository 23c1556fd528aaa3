// Nothing in the program calls this.

#pragma once

#include <QtGlobal>

namespace Platform {
class PrintInfo;
}

// The settings of a print dialog in the dictionary of the print information. Their keys are
// "Tessagram.print.printsettingticket." followed by the end of the function's name. If a value is missing or
// has the wrong type, the result is false or 0.

bool GetPDEFitToPage(const Platform::PrintInfo& info);
qint8 GetPDEPrintDest(const Platform::PrintInfo& info);
qint8 GetPDEPrintSource(const Platform::PrintInfo& info);
/// Also returns true if the source is not 0.
bool GetPDEPrintPartialPages(const Platform::PrintInfo& info);
bool GetPDEPrintPoints(const Platform::PrintInfo& info);
bool GetPDEPrintTimeStamp(const Platform::PrintInfo& info);

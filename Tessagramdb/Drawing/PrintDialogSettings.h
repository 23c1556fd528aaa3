// Nothing in the program calls this.

#pragma once

#include <QtGlobal>

namespace Platform {
class PrintInfo;
}

// What a print dialog has left in the print information's dictionary, under
// "Tessagram.print.printsettingticket." and the end of the function's name. A value that is missing or of
// another type reads as false or 0.

bool GetPDEFitToPage(const Platform::PrintInfo& info);
qint8 GetPDEPrintDest(const Platform::PrintInfo& info);
qint8 GetPDEPrintSource(const Platform::PrintInfo& info);
/// Also true whenever the source is not 0.
bool GetPDEPrintPartialPages(const Platform::PrintInfo& info);
bool GetPDEPrintPoints(const Platform::PrintInfo& info);
bool GetPDEPrintTimeStamp(const Platform::PrintInfo& info);

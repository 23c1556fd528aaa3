/*
 * Reads print dialog settings from the dictionary of the print information. Each function passes
 * the end of a key to a helper that adds the common prefix and accepts the value only if its type
 * fits.
 */
#include "Tessagramdb/Drawing/PrintDialogSettings.h"

#include "Platform/PrintInfo.h"
#include "Platform/Values.h"

using Platform::PrintInfo;

namespace {

QVariant Setting(const PrintInfo& info, const char* name)
{
    return info.dictionary.value(u"Tessagram.print.printsettingticket."_qs + QLatin1StringView(name));
}

bool Switch(const PrintInfo& info, const char* name)
{
    const QVariant value = Setting(info, name);
    return value.typeId() == QMetaType::Bool && value.toBool();
}

qint8 Choice(const PrintInfo& info, const char* name)
{
    const QVariant value = Setting(info, name);
    // Booleans are excluded, so a stored true gives 0 and not 1. The result keeps only the low
    // eight bits of larger numbers: 300 becomes 44.
    return Platform::IsNumber(value) && value.typeId() != QMetaType::Bool ? qint8(Platform::ToInteger(value))
                                                                          : 0;
}

} // namespace

bool GetPDEFitToPage(const PrintInfo& info)
{
    return Switch(info, "FitToPage");
}

qint8 GetPDEPrintDest(const PrintInfo& info)
{
    return Choice(info, "PrintDest");
}

qint8 GetPDEPrintSource(const PrintInfo& info)
{
    return Choice(info, "PrintSource");
}

bool GetPDEPrintPartialPages(const PrintInfo& info)
{
    return Switch(info, "PrintPartialPages") || GetPDEPrintSource(info) != 0;
}

bool GetPDEPrintPoints(const PrintInfo& info)
{
    return Switch(info, "PrintPoints");
}

bool GetPDEPrintTimeStamp(const PrintInfo& info)
{
    return Switch(info, "PrintTimeStamp");
}

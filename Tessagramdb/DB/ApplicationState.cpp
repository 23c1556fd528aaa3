/*
 * Holds program-wide flags as plain globals, and reaches the user's support folder and stored
 * settings through helper libraries. Cancelling is only a flag: CancelOperation raises it and it
 * stays raised until ClearCancel runs, so a long operation has to poll OperationCanceled itself.
 */
#include "Tessagramdb/DB/ApplicationState.h"

#include "BMUtilities/FourCharCode.h"
#include "BMUtilities/PreferenceManager.h"
#include "Kitextras/Files.h"
#include "QuorCommon/TGLog.h"

#include <QDir>
#include <QFileInfo>
#include <QtEndian>

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

bool gPrinting = false;
bool gPrintingPoints = true;
bool gTraceCanvasEvents = false;
bool gShowCanvasEvents = false;
bool gCancelIt = false;

QString ResourceKey(quint32 type, short number)
{
    return u"%1(%2)"_qs.arg(FourCharCodeText(type)).arg(number);
}

} // namespace

bool Printing()
{
    return gPrinting;
}

bool SetPrinting(bool printing)
{
    return std::exchange(gPrinting, printing);
}

bool PrintingPoints()
{
    return gPrintingPoints;
}

bool SetPrintingPoints(bool on)
{
    return std::exchange(gPrintingPoints, on);
}

bool TraceCanvasEvents()
{
    return gTraceCanvasEvents;
}

bool ShowCanvasEvents()
{
    return gShowCanvasEvents;
}

// Both flags change but only the old trace flag comes back, so a caller that wants to restore the
// other must read ShowCanvasEvents first.
bool SetTraceCanvasEvents(bool trace, bool show)
{
    gShowCanvasEvents = show;
    return std::exchange(gTraceCanvasEvents, trace);
}

void CancelOperation()
{
    gCancelIt = true;
}

void ClearCancel()
{
    gCancelIt = false;
}

bool OperationCanceled()
{
    return gCancelIt;
}

QUrl FindPreferencesFolder()
{
    return ApplicationSupportURL();
}

void DeleteApplicationSupportFile(const QString& name)
{
    // An empty name would be the folder itself, and ".." is outside it.
    const bool isPlainName = !name.isEmpty() && name != u"." && name != u".." && !name.contains(u'/');
    const QString folder = ApplicationSupportPath();
    if (!isPlainName || folder.isNull())
        return;
    const QFileInfo file(QDir(folder).filePath(name));
    // A link to a folder counts as a file, so that only the link is removed and not the contents
    // of the folder.
    const bool isFolder = file.isDir() && !file.isSymLink();
    const bool isRemoved =
        isFolder ? QDir(file.filePath()).removeRecursively() : QFile::remove(file.filePath());
    if (!isRemoved)
        TGLog("removeItemAtURL error: %s", qUtf8Printable(file.filePath()));
}

QByteArray GetDefaultsResource(quint32 type, short number)
{
    return CPreferenceManager::GetData(ResourceKey(type, number));
}

void SetDefaultsResource(const QByteArray& bytes, quint32 type, short number)
{
    CPreferenceManager::Set(ResourceKey(type, number), bytes);
}

double CapText(double size)
{
    constexpr double kSmallest = 0.001;
    constexpr double kLargest = 16380;
    // NaN is passed through because clamp can't order it. Otherwise -12 gives 12, 0 gives 0.001
    // and 20000 gives 16380.
    return std::isnan(size) ? size : std::clamp(std::abs(size), kSmallest, kLargest);
}

qint64 CheckSumPtr(const char* data, long length)
{
    constexpr long kWord = sizeof(quint32);
    quint64 sum = 0;
    long at = 0;
    for (; at + kWord <= length; at += kWord)
        sum += qFromLittleEndian<quint32>(data + at);
    // At most three bytes remain. They are sign-extended, so a last byte of 0xFF subtracts 1: the
    // bytes 01 00 00 00 FF give 0.
    for (; at < length; ++at)
        sum += quint64(qint8(data[at]));
    return qint64(sum);
}

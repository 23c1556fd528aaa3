#pragma once

#include "BMUtilities/ApplicationFiles.h"
#include "Tessagramdb/DB/TGDBApplication.h"

#include <QByteArray>
#include <QString>
#include <QUrl>

// The state of the whole program, and the location of the user's files.

/// Whether objects are being drawn for printing. The setter returns the previous state.
bool Printing();
bool SetPrinting(bool printing);
/// Whether point objects are printed.
bool PrintingPoints();
bool SetPrintingPoints(bool on);

/// Whether the canvas logs that it receives events, and whether it logs their details. The setter returns the
/// previous value of the first.
bool TraceCanvasEvents();
bool ShowCanvasEvents();
bool SetTraceCanvasEvents(bool trace, bool show);

void CancelOperation();
void ClearCancel();
bool OperationCanceled();

// These are forwarded to the application.
inline bool AppIsModal()
{
    return TGDBDelegate::Current()->InModal();
}
inline void AppBeginModal()
{
    TGDBDelegate::Current()->BeginModal();
}
inline void AppEndModal()
{
    TGDBDelegate::Current()->EndModal();
}
inline bool AppInTool()
{
    return TGDBDelegate::Current()->InTool();
}
inline void AppBeginTool()
{
    TGDBDelegate::Current()->BeginTool();
}
inline void AppEndTool()
{
    TGDBDelegate::Current()->EndTool();
}

/// The user's folder for tables, key commands and stationery. Empty if it can't be created.
QUrl FindPreferencesFolder();
/// All versions of the program share the user's files.
inline QString GetDefaultsName(const QString& name, const QString& /*version*/)
{
    return name;
}
inline QUrl GetDefaultsURL(const QString& name, const QString& version)
{
    return FindPrefsFile(GetDefaultsName(name, version));
}
/// Removes a file or folder from the preferences folder. Does nothing if the name is not a plain file name.
void DeleteApplicationSupportFile(const QString& name);

/// Settings that tools store as bytes, identified by a four-character type and a number. Null if there are
/// none.
QByteArray GetDefaultsResource(quint32 type, short number);
void SetDefaultsResource(const QByteArray& bytes, quint32 type, short number);

/// The size that a text can have: never below 0.001 or above 16380, and never negative.
double CapText(double size);

/// Adds the block's little-endian 32-bit words, and the remaining bytes as signed numbers.
qint64 CheckSumPtr(const char* data, long length);
inline qint64 CheckSumHndl(const QByteArray& data)
{
    return CheckSumPtr(data.constData(), long(data.size()));
}

#pragma once

#include "BMUtilities/ApplicationFiles.h"
#include "Tessagramdb/DB/TGDBApplication.h"

#include <QByteArray>
#include <QString>
#include <QUrl>

// What the whole program is doing, and where it keeps the user's files.

/// Whether a print pass is drawing; objects draw themselves for paper then. The setter gives back the state
/// before.
bool Printing();
bool SetPrinting(bool printing);
/// Whether that pass draws point objects.
bool PrintingPoints();
bool SetPrintingPoints(bool on);

/// Whether the canvas logs the events that it gets, and the events themselves. The setter gives back the
/// first.
bool TraceCanvasEvents();
bool ShowCanvasEvents();
bool SetTraceCanvasEvents(bool trace, bool show);

void CancelOperation();
void ClearCancel();
bool OperationCanceled();

// Asked of and told to the application.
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

/// The user's folder of tables, key commands and stationery; empty when it cannot be made.
QUrl FindPreferencesFolder();
/// All versions share the user's files.
inline QString GetDefaultsName(const QString& name, const QString& /*version*/)
{
    return name;
}
inline QUrl GetDefaultsURL(const QString& name, const QString& version)
{
    return FindPrefsFile(GetDefaultsName(name, version));
}
/// Removes a file or folder in it; a name that is no plain one removes nothing.
void DeleteApplicationSupportFile(const QString& name);

/// Settings that tools keep as bytes, under a four-character type and a number. Null when there are none.
QByteArray GetDefaultsResource(quint32 type, short number);
void SetDefaultsResource(const QByteArray& bytes, quint32 type, short number);

/// The size that a text can have: never below 0.001 or above 16380, and never negative.
double CapText(double size);

/// The sum of a block's little-endian words of four bytes, and of the bytes left over as signed numbers.
qint64 CheckSumPtr(const char* data, long length);
inline qint64 CheckSumHndl(const QByteArray& data)
{
    return CheckSumPtr(data.constData(), long(data.size()));
}

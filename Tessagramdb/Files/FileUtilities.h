// Nothing in the program calls this.

#pragma once

#include "QuorCommon/TGPtr.h"

#include <QUrl>

#include <vector>

class QImage;
class TGDB;
class TGSymbolDataRef;
class TGUUID;

/// Reads the time log from the folder of the drawing's file, if there is one, and notes the opening.
void ReadLogInfo(const QUrl& drawing, TGPtr<TGDB> db);

/// Writes a TIFF file.
bool ImageWriteToURL(const QImage& image, const QUrl& url);

/// Returns an unused file name in the user's own folder for temporary files.
QUrl TemporaryFileURL();

/// Symbol definitions that any code can add for the whole program. Streams do not use them.
std::vector<TGSymbolDataRef>& SymbolRecords();
/// Returns one of them. If none has the identifier, returns an empty one and logs it.
TGSymbolDataRef FindSymbolRecord(const TGUUID& id);

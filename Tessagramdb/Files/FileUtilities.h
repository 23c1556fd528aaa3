// Nothing in the program calls this.

#pragma once

#include "QuorCommon/TGPtr.h"

#include <QUrl>

#include <vector>

class QImage;
class TGDB;
class TGSymbolDataRef;
class TGUUID;

/// Takes over the time log that lies beside the drawing's file, if there is one, and notes the opening.
void ReadLogInfo(const QUrl& drawing, TGPtr<TGDB> db);

/// As a TIFF file.
bool ImageWriteToURL(const QImage& image, const QUrl& url);

/// A name that is free now, in the user's own folder for temporary files.
QUrl TemporaryFileURL();

/// Definitions that whoever wants to can leave for the whole program. Streams find their own.
std::vector<TGSymbolDataRef>& SymbolRecords();
/// One of those; an empty one, and a line in the log, when none has the identifier.
TGSymbolDataRef FindSymbolRecord(const TGUUID& id);

#pragma once

#include "QuorCommon/TGPtr.h"

#include <QUrl>

class QImage;
class TGDB;

/// Takes over the time log that lies beside the drawing's file, if there is one, and notes the opening.
void ReadLogInfo(const QUrl& drawing, TGPtr<TGDB> db);

/// As a TIFF file.
bool ImageWriteToURL(const QImage& image, const QUrl& url);

/// A name that is free now, in the user's own folder for temporary files.
QUrl TemporaryFileURL();

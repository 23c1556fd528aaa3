#pragma once

#include "QuorCommon/TGPtr.h"

#include <QByteArray>
#include <QImage>
#include <QString>

class TGDB;

/// Returns a picture of the whole drawing with its visible layers, as it is printed. Null if there is not
/// enough memory.
QImage DrawingPicture(TGPtr<TGDB> db, double pixelsPerPoint);

// The parts of a drawing file for other programs, which display and search drawings without knowing the
// format.

/// Returns a PDF page of the visible objects, or of a picture of them if there are very many. Empty if the
/// user has turned off previews.
QByteArray DrawingPreview(TGPtr<TGDB> db);
/// Returns the texts of the drawing, each one after a space.
QString DrawingText(TGPtr<TGDB> db);

#pragma once

#include "QuorCommon/TGPtr.h"

#include <QByteArray>
#include <QImage>
#include <QString>

class TGDB;

/// The whole sheet with its visible layers, as it is printed; null when there is no memory for it.
QImage DrawingPicture(TGPtr<TGDB> db, double pixelsPerPoint);

// What a drawing file holds for other programs, which show and search drawings without understanding them.

/// A PDF page with what is visible, as a picture when that is very much; empty when the user does without it.
QByteArray DrawingPreview(TGPtr<TGDB> db);
/// The texts of the drawing, each behind a space.
QString DrawingText(TGPtr<TGDB> db);

#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class QByteArray;
class QClipboard;
class QMimeData;
class TGDB;
class TGObject;

// Converts clipboard data of this or other programs to objects of a drawing. The objects are added to the
// drawing, except that data of a whole drawing replaces its contents. Data from other programs is placed in
// the visible part of the drawing. Each function returns false if it added nothing.

bool ImportPasteboardToDB(QClipboard* pasteboard, TGPtr<TGDB> db);
/// Imports the best type that contains data. Several files are imported one after the other.
bool ImportPasteboardToDB(const QMimeData& data, TGPtr<TGDB> db);

bool ImportNativeData(const QByteArray& data, TGPtr<TGDB> db);
/// Centers the page on the point or, if `atPoint` is false, in the visible part of the drawing.
bool ImportPDF(const QByteArray& data, TGPtr<TGDB> db, bool atPoint = false, const TGPoint& point = {});
/// Imports a picture in any format that can be decoded.
bool ImportGraphics(const QByteArray& data, TGPtr<TGDB> db);
bool ImportRTF(const QByteArray& data, TGPtr<TGDB> db);
bool ImportString(const QByteArray& data, TGPtr<TGDB> db);

/// Returns an upright bitmap in the size that its file specifies, or an empty object if the data can't be
/// decoded.
TGObject CreateBitsFromImageData(const QByteArray& data);

/// Moves the object to the center of the visible part of the drawing. If `fit` is true, an object that is too
/// large is aligned to the upper left corner instead, inset by the margin (in screen units).
void CenterObjectInView(TGObject& object, TGPtr<TGDB> db, bool fit, double margin);
/// Returns the frame for a pasted text.
TGRect CalcBestPasteTextRect(TGPtr<TGDB> db, double margin);

#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class QByteArray;
class QClipboard;
class QMimeData;
class TGDB;
class TGObject;

// What other programs, or this one, have put on the clipboard becomes objects of a drawing. Everything is
// added to what the drawing holds, but for data of whole drawings, which takes its place. What is not from
// this program lands in the part of the drawing that is seen. Each function is false when it added nothing.

bool ImportPasteboardToDB(QClipboard* pasteboard, TGPtr<TGDB> db);
/// The best form that there is something in; files one after the other.
bool ImportPasteboardToDB(const QMimeData& data, TGPtr<TGDB> db);

bool ImportNativeData(const QByteArray& data, TGPtr<TGDB> db);
/// With its middle on the point; else in the middle of what is seen.
bool ImportPDF(const QByteArray& data, TGPtr<TGDB> db, bool atPoint = false, const TGPoint& point = {});
/// A picture in any format that can be decoded.
bool ImportGraphics(const QByteArray& data, TGPtr<TGDB> db);
bool ImportRTF(const QByteArray& data, TGPtr<TGDB> db);
bool ImportString(const QByteArray& data, TGPtr<TGDB> db);

/// A bitmap, upright and as large as its file says; an empty object when the data cannot be decoded.
TGObject CreateBitsFromImageData(const QByteArray& data);

/// Moves the object into the middle of what is seen. With `fit`, one that is larger begins at the upper left
/// corner instead, a margin of screen units inside.
void CenterObjectInView(TGObject& object, TGPtr<TGDB> db, bool fit, double margin);
/// Where a pasted text goes.
TGRect CalcBestPasteTextRect(TGPtr<TGDB> db, double margin);

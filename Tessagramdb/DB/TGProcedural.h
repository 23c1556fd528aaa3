#pragma once

#include "Platform/Bundle.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <QByteArray>
#include <QString>

class TGDB;
class TGObject;
class TGStreamBase;

// Functions of the drawing database for tools and plug-ins. Most of them work on the active drawing.

/// Seconds since 1 January 2001.
double Time();
/// The maximum time between the clicks of a double click, in sixtieths of a second.
double GetDblTime();
/// Blocks the program for this time.
void Delay(double seconds);

// Objects

/// Whether the object would be invisible at the active drawing's zoom.
bool EmptyObject(const TGObject& object);
/// Delete the object so that undo can restore it.
void DeleteUObj(TGPtr<TGDB> db, TGObject* object);
void DeleteUObj(TGPtr<TGDB> db, long index, const TGObjectList& list);
void DeleteUObj(TGPtr<TGDB> db, TGObjectSpec object);
/// These do nothing. Use TGObjectSpec::Delete to remove an object permanently.
void DeleteObj(const TGObjectSpec& object);
void DeleteObj(long index, TGObjectList list);
/// Makes the target a full copy of the source, but with its own identifier.
void CloneItem(const TGObject* source, TGObject& target);
long LastObjIndex(TGObjectList list);
TGObjectList GetCurrentList(TGPtr<TGDB> db);
/// Whether the distance between the segment and the point is within the tolerance.
bool TestLine(const TGPoint& start, const TGPoint& end, const TGPoint& point, double tolerance);

unsigned long CountListSatisfyingFilter(TGObjectList list, TGObjectTest test);
/// Counts the entries of the list itself, not the members of groups. Deleted and empty entries are only
/// counted if requested.
unsigned long DoCountList(TGObjectList list, bool deleted, bool empty);

// Filters for iterators. VisibleObjects also accepts hidden objects.

bool AllObjects(const TGObject* object);
bool AllObjects(long index, TGObjectList list);
bool VisibleObjects(const TGObject* object);
bool VisibleObjects(long index, TGObjectList list);
bool LockedObjects(const TGObject* object);
bool LockedObjects(long index, TGObjectList list);
bool SelectedObjects(const TGObject* object);
bool SelectedObjects(long index, TGObjectList list);

// Snapping in the active drawing. If there is none, all settings are on. The setters return the previous
// value.

bool GetGridSnap();
bool SetGridSnap(bool on);
bool GetObjectSnap();
bool SetObjectSnap(bool on);
void GetSnap(bool& grid, bool& object);
void SetSnap(bool grid, bool object);
TGPoint SnapOrGridPt(TGPtr<TGDB> db, TGPoint point, bool unused);
TGPoint SnapOrGridPt(TGPoint point);
TGPoint GetSnappedPt();
void Restrict(TGPoint anchor, TGPoint& point);

// Streams

void PutDPoint(const TGPoint& point, TGStreamBase& stream);
TGPoint GetDPoint(TGStreamBase& stream);
void PutDRect(const TGRect& rect, TGStreamBase& stream);
TGRect GetDRect(TGStreamBase& stream);

// Resources of the tool library

const Platform::Bundle& TXProFrameworkBundle();
QString TXProframeworkResourcePath();
QString GetTXProFrameworkLocalizedNSString(const QString& key);
QString GetTXProFrameworkLocalizedCStr255(const QString& key);
/// The name must begin with a slash.
QString GetTGProFrameworkResourceString(const QString& name);
/// Encodes the text as in old records.
QByteArray ConvertStringToHandle(const QString& text);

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

// The drawing database as tools and plug-ins call it: plain functions, most of them on the active drawing.

/// Seconds since 1 January 2001.
double Time();
/// The longest time between the clicks of a double click, in sixtieths of a second.
double GetDblTime();
/// Waits; nothing else happens meanwhile.
void Delay(double seconds);

// Objects

/// Whether nothing of the object would be seen at the active drawing's zoom.
bool EmptyObject(const TGObject& object);
/// These delete so that undo can bring the object back.
void DeleteUObj(TGPtr<TGDB> db, TGObject* object);
void DeleteUObj(TGPtr<TGDB> db, long index, const TGObjectList& list);
void DeleteUObj(TGPtr<TGDB> db, TGObjectSpec object);
/// These do nothing; TGObjectSpec::Delete removes an object for good.
void DeleteObj(const TGObjectSpec& object);
void DeleteObj(long index, TGObjectList list);
/// The target becomes a full copy with an identifier of its own.
void CloneItem(const TGObject* source, TGObject& target);
long LastObjIndex(TGObjectList list);
TGObjectList GetCurrentList(TGPtr<TGDB> db);
/// Whether the segment passes the point within the tolerance.
bool TestLine(const TGPoint& start, const TGPoint& end, const TGPoint& point, double tolerance);

unsigned long CountListSatisfyingFilter(TGObjectList list, TGObjectTest test);
/// Entries of the list alone, the members of groups not counted; deleted and empty ones only when asked for.
unsigned long DoCountList(TGObjectList list, bool deleted, bool empty);

// Filters for walks. VisibleObjects passes hidden objects too.

bool AllObjects(const TGObject* object);
bool AllObjects(long index, TGObjectList list);
bool VisibleObjects(const TGObject* object);
bool VisibleObjects(long index, TGObjectList list);
bool LockedObjects(const TGObject* object);
bool LockedObjects(long index, TGObjectList list);
bool SelectedObjects(const TGObject* object);
bool SelectedObjects(long index, TGObjectList list);

// Snapping on the active drawing. Everything counts as on while there is none. Setters give the value before.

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
/// The name begins with a slash.
QString GetTGProFrameworkResourceString(const QString& name);
/// The text's bytes, in the encoding of old records.
QByteArray ConvertStringToHandle(const QString& text);

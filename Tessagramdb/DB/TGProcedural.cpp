/*
 * Forwards plain function calls to the active drawing, a given drawing, an object, a list or a
 * stream. The functions that take no drawing ask ActiveDrawingWindow() anew on each call and fall
 * back to a fixed answer if it returns none, such as zoom 1 or snapping switched on. Functions
 * with a drawing parameter mostly use it unchecked. The filters come in pairs, and where a filter
 * looks at the object, the form with an index calls the form with a pointer.
 */
#include "Tessagramdb/DB/TGProcedural.h"

#include "BMUtilities/SystemExtensions.h"
#include "BMUtilities/TGStreamBase.h"
#include "Kitextras/Strings.h"
#include "Platform/Clock.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Intersections.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QGuiApplication>
#include <QStyleHints>

#include <algorithm>
#include <cmath>

// Time

double Time()
{
    return Platform::Time();
}

double GetDblTime()
{
    // Sixty ticks make a second. An interval of 410 ms is 24.6 ticks and is rounded down to 24, so
    // the result never exceeds the desktop's setting.
    constexpr double kTicksPerMillisecond = 60 / 1000.0;
    return std::floor(QGuiApplication::styleHints()->mouseDoubleClickInterval() * kTicksPerMillisecond);
}

void Delay(double seconds)
{
    BMU::Delay(seconds);
}

// Objects

bool EmptyObject(const TGObject& object)
{
    const TGPtr<TGDB> active = ActiveDrawingWindow();
    return EmptyObject(object, active ? active->Zoom() : 1);
}

void DeleteUObj(TGPtr<TGDB> db, TGObject* object)
{
    // A null object is ignored here. The other two overloads need an existing object.
    if (object)
        object->VirtualDelete(db);
}

void DeleteUObj(TGPtr<TGDB> db, long index, const TGObjectList& list)
{
    // The index must lie in the list: the cast would turn -1, which LastObjIndex() returns for an
    // empty list, into a huge position.
    list[(unsigned long)index].VirtualDelete(db);
}

void DeleteUObj(TGPtr<TGDB> db, TGObjectSpec object)
{
    object->VirtualDelete(db);
}

void DeleteObj(const TGObjectSpec&) {}

void DeleteObj(long, TGObjectList) {}

void CloneItem(const TGObject* source, TGObject& target)
{
    // Without a source, the target keeps its contents.
    if (source)
        target = source->Copy();
}

long LastObjIndex(TGObjectList list)
{
    // The size is converted before the subtraction, so that an empty list gives -1 instead of
    // wrapping around.
    return long(list.size()) - 1;
}

TGObjectList GetCurrentList(TGPtr<TGDB> db)
{
    return db->CurrentList();
}

bool TestLine(const TGPoint& start, const TGPoint& end, const TGPoint& point, double tolerance)
{
    return HitTestScaled(TGLine(start, end), point, tolerance);
}

unsigned long CountListSatisfyingFilter(TGObjectList list, TGObjectTest test)
{
    return list.Count(test);
}

unsigned long DoCountList(TGObjectList list, bool deleted, bool empty)
{
    // Each flag switches one test off. With five entries, one of them deleted and another one
    // empty, two false flags give 3, deleted alone gives 4, and both give 5.
    return (unsigned long)std::count_if(list.begin(), list.end(), [=](const TGObject& object) {
        return (deleted || !object.Deleted()) && (empty || object.NotEmptyObject());
    });
}

// Filters

bool AllObjects(const TGObject*)
{
    // Never looks at the object, whereas the other filters dereference the pointer.
    return true;
}

bool AllObjects(long, TGObjectList)
{
    return true;
}

bool VisibleObjects(const TGObject* object)
{
    return !object->Deleted();
}

bool VisibleObjects(long index, TGObjectList list)
{
    return VisibleObjects(&list[(unsigned long)index]);
}

bool LockedObjects(const TGObject* object)
{
    return object->Locked();
}

bool LockedObjects(long index, TGObjectList list)
{
    return LockedObjects(&list[(unsigned long)index]);
}

bool SelectedObjects(const TGObject* object)
{
    return object->Selected();
}

bool SelectedObjects(long index, TGObjectList list)
{
    return SelectedObjects(&list[(unsigned long)index]);
}

// Snapping. These settings do not affect whether the grid is visible.

bool GetGridSnap()
{
    const TGPtr<TGDB> active = ActiveDrawingWindow();
    return !active || active->GridSnap();
}

bool SetGridSnap(bool on)
{
    const TGPtr<TGDB> active = ActiveDrawingWindow();
    // Without a drawing nothing is stored, and the result agrees with GetGridSnap().
    return !active || active->SetGridSnap(on);
}

bool GetObjectSnap()
{
    const TGPtr<TGDB> active = ActiveDrawingWindow();
    return !active || active->ObjectSnap();
}

bool SetObjectSnap(bool on)
{
    const TGPtr<TGDB> active = ActiveDrawingWindow();
    return !active || active->SetObjectSnap(on);
}

void GetSnap(bool& grid, bool& object)
{
    grid = GetGridSnap();
    object = GetObjectSnap();
}

void SetSnap(bool grid, bool object)
{
    // The previous values are dropped here. A caller that wants to restore them must call
    // GetSnap() first.
    SetGridSnap(grid);
    SetObjectSnap(object);
}

TGPoint SnapOrGridPt(TGPtr<TGDB> db, TGPoint point, bool)
{
    // Without a drawing there is nothing to snap to, so the point comes back unchanged.
    return db ? db->SnapOrGridPt(point) : point;
}

TGPoint SnapOrGridPt(TGPoint point)
{
    return SnapOrGridPt(ActiveDrawingWindow(), point, true);
}

TGPoint GetSnappedPt()
{
    const TGPtr<TGDB> active = ActiveDrawingWindow();
    return active ? active->SnappedPt() : TGPoint();
}

void Restrict(TGPoint anchor, TGPoint& point)
{
    if (const TGPtr<TGDB> active = ActiveDrawingWindow())
        active->Restrict(anchor, point);
}

// Streams

void PutDPoint(const TGPoint& point, TGStreamBase& stream)
{
    stream.PutTGPoint(point);
}

TGPoint GetDPoint(TGStreamBase& stream)
{
    return stream.GetTGPoint();
}

void PutDRect(const TGRect& rect, TGStreamBase& stream)
{
    stream.PutTGRect(rect);
}

TGRect GetDRect(TGStreamBase& stream)
{
    return stream.GetTGRect();
}

// Resources of the tool library

const Platform::Bundle& TXProFrameworkBundle()
{
    // Created at the first call and kept until the program ends, so callers may hold on to the
    // reference.
    static const Platform::Bundle bundle(TXProframeworkResourcePath());
    return bundle;
}

QString TXProframeworkResourcePath()
{
    return QStringLiteral(":/TessagramPro");
}

QString GetTXProFrameworkLocalizedNSString(const QString& key)
{
    return TXProFrameworkBundle().Text(key);
}

QString GetTXProFrameworkLocalizedCStr255(const QString& key)
{
    return GetTXProFrameworkLocalizedNSString(key);
}

QString GetTGProFrameworkResourceString(const QString& name)
{
    // Joined without a separator: "/a.txt" gives ":/TessagramPro/a.txt".
    return TXProframeworkResourcePath() + name;
}

QByteArray ConvertStringToHandle(const QString& text)
{
    return MacRomanBytes(text);
}

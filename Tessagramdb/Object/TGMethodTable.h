#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Object/TGObjectType.h"

#include <QVariantMap>

#include <cstddef>
#include <initializer_list>

class DictionaryAdapter;
class TGAttributeRec;
class TGDB;
class TGObject;
class TGStreamBase;
class TGStretchHandlerBase;
class TGStrokeworks;
class TGUnitRecord;
class TGUUID;
struct FacePickRec;
struct TGOwnPoints;

/// The functions that differ between kinds of objects; null where a kind has none. There is one table for
/// each built-in kind, and one for each kind that a plug-in defines. Plug-ins address the functions by their
/// numbers, so the order must not change.
struct TGMethodTable
{
    using DrawProcedure = void (*)(TGStrokeworks*, const TGObject*, const TGRect* dirty);
    using BoxProcedure = TGRect (*)(TGPtr<TGDB>, TGObject*);
    using MeasureProcedure = double (*)(const TGObject*);
    using PointSnapProcedure = bool (*)(TGPtr<TGDB>, const TGObject*, TGPoint& point);
    using HandlerFactory = TGStretchHandlerBase* (*)();

    void (*Init)(TGObject*);                                        // 0
    DrawProcedure Frame;                                            // 1: outline without fill
    DrawProcedure Draw;                                             // 2
    long (*FindHndl)(TGPtr<TGDB>, const TGPoint&, const TGObject*); // 3
    void (*PaintHndls)(TGStrokeworks*, const TGObject*);            // 4
    bool (*Pick)(TGPtr<TGDB>, const TGPoint&, const TGObject*);     // 5
    BoxProcedure CalcExtents;                                       // 6
    void (*Clone)(TGObject*);                                       // 7: gives a new copy its own records
    void (*DeleteU)(TGPtr<TGDB>, TGObject*);                        // 8
    BoxProcedure CalcBBox;                                          // 9
    bool (*ObjectAttr)(short, TGObject*, TGAttributeRec&);          // 10
    MeasureProcedure Area;                                          // 11
    MeasureProcedure Perimeter;                                     // 12
    void (*AlignObj)(TGObject*, const TGUnitRecord&);               // 13
    TGPolygonRef (*BuildPoly)(const TGObject*, double);             // 14
    const TGOwnPoints* OwnPoints;                                   // 15: the points by which it is moved
    TGObject (*ObjToPoly)(const TGObject*, double);                 // 16
    bool (*CanSelect)(const TGObject*);                             // 17
    void (*Offset)(TGPtr<TGDB>, TGObject*, const TGPoint&);         // 18
    void (*Map)(TGPtr<TGDB>, TGObject*, const TGRect& from, const TGRect& to); // 19
    void (*Snap)(TGPtr<TGDB>, short, TGPoint& target, TGPoint& out, const TGObject*, double& best,
                 const TGRect&);                  // 20
    PointSnapProcedure CenterSnap;                // 21
    void (*ObjCenter)(const TGObject*, TGPoint&); // 22
    void (*SurfaceSnap)(TGPtr<TGDB>, TGPoint& target, TGPoint& out, const TGObject*, double& best,
                        const TGRect&);                                                     // 23
    PointSnapProcedure PercentSnap;                                                         // 24
    bool (*EndPtSnap)(TGPtr<TGDB>, const TGObject*, TGPoint&, double& best, const TGRect&); // 25
    void (*RotateObj)(TGPtr<TGDB>, TGObject*, double angle, const TGPoint& center);         // 26
    FacePickRec (*PickFace)(TGPtr<TGDB>, const TGPoint&, const TGObject&);                  // 27
    void (*Get)(TGObject*, TGStreamBase&);                                                  // 28
    void (*Put)(const TGObject*, TGStreamBase&);                                            // 29
    void (*GetDictionary)(TGObject*, DictionaryAdapter*, const QVariantMap&);               // 30
    QVariantMap (*PutDictionary)(const TGObject*, DictionaryAdapter*);                      // 31
    PointSnapProcedure DistSnap;                                                            // 32
    bool (*OffsetSnap)(TGPtr<TGDB>, const TGObject&, TGPoint&);                             // 33
    bool (*CanChangeAttr)(const TGObject*, long);                                           // 34
    HandlerFactory DragHandler;                                                             // 35
    HandlerFactory StretchHandler;                                                          // 36
    HandlerFactory ReshapeHandler;                                                          // 37
    void (*Remeasure)(TGPtr<TGDB>, TGObject*, double scale); // 38: updates the values that it shows
    void (*ModalEdit)(TGObject*);                            // 39
};
static_assert(sizeof(TGMethodTable) == 40 * sizeof(void*));

/// Returns the table of a built-in kind, or an empty table if the kind has none.
const TGMethodTable& MethodTable(TGObjectType type);

/// Fills the built-in tables. The first lookup does this too.
void InitMethods();

/// Adds functions to the tables of built-in kinds. The file that implements them defines a static object:
///
///     static const TGMethods lines({TGObjectType::line, TGObjectType::guideLine},
///                                  [](TGMethodTable& table) { table.Pick = LinePick; });
class TGMethods
{
public:
    using Fill = void (*)(TGMethodTable&);

    TGMethods(std::initializer_list<TGObjectType> types, Fill fill);
};

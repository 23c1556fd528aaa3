#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectList.h"

#include <QTransform>

class TGDB;
class TGObject;

// A symbol instance shows the objects of its definition. These have the definition's coordinates; the
// insertion point, the scales and the angle of the instance place them in the drawing.

/// The distance from the definition's origin to the insertion point: the offset for TransformUserItem().
TGPoint CalcUserOffsetAmnt(TGPtr<TGDB> db, const TGObject& instance);
/// Moves a copy of an object in the definition to where the instance shows it.
void TransformUserItem(TGPtr<TGDB> db, const TGObject& instance, TGObject& member, TGPoint offset);

/// Returns a copy of an object in the definition, placed where the instance shows it. If its kind can't
/// represent the result, such as a rotated rectangle in a symbol that is stretched in one direction, the copy
/// is its outline: a polygon or a curve.
TGObject ShownPart(TGPtr<TGDB> db, const TGObject& instance, const TGObject& part);

/// The transform from the definition's coordinates to the drawing.
class TGSymbolTransformer
{
public:
    /// Both may be null. Without an instance, the transform is the identity.
    TGSymbolTransformer(TGPtr<TGDB> db, const TGObject* instance);

    static QTransform LocalTransform(const TGObject& instance);
    const QTransform& CTM() const { return mTransform; }
    void ResetCTM() { mTransform.reset(); }
    /// Returns false if there is no inverse because a scale is 0.
    bool InverseCTM(QTransform& inverse) const;
    /// The definition's objects.
    const TGObjectList& List() const { return mList; }

private:
    QTransform mTransform;
    TGObjectList mList;
};

/// Sets `out` to a copy of the object in the definition that the last hit test found, placed where it is seen
/// in the drawing. Leaves `out` unchanged if there is none.
void GetSelUserObject(TGPtr<TGDB> db, const TGObject& instance, TGObject& out);

/// Sets the drawing whose symbol list receives the definitions of all instances that are copied from now on.
/// Returns the previous drawing. StAddSymbolsToList sets and restores it for a block.
TGPtr<TGDB> SetAddSymbols(TGPtr<TGDB> db);

/// Clears the Written() flag of all definitions that the list uses, directly or in other symbols.
void ClearSymbolFlags(const TGObjectList& list);

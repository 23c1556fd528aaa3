#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectList.h"

#include <QTransform>

class TGDB;
class TGObject;

// Symbol instances show the objects of their definition, each in the definition's own space, where the
// insertion point, the scales and the angle put them.

/// The first step of TransformUserItem: from the definition's origin to the insertion point.
TGPoint CalcUserOffsetAmnt(TGPtr<TGDB> db, const TGObject& instance);
/// Carries a copy of a definition's object to where the instance shows it.
void TransformUserItem(TGPtr<TGDB> db, const TGObject& instance, TGObject& member, TGPoint offset);

/// A copy of a definition's object, where the instance shows it. What its kind cannot hold there, such as a
/// turned rectangle in a symbol that is stretched one way, is its outline: a polygon or a curve.
TGObject ShownPart(TGPtr<TGDB> db, const TGObject& instance, const TGObject& part);

/// The same as a transform from the definition's space to the drawing.
class TGSymbolTransformer
{
public:
    /// Both may be missing; without an instance nothing is moved.
    TGSymbolTransformer(TGPtr<TGDB> db, const TGObject* instance);

    static QTransform LocalTransform(const TGObject& instance);
    const QTransform& CTM() const { return mTransform; }
    void ResetCTM() { mTransform.reset(); }
    /// False when there is none, since a scale is 0.
    bool InverseCTM(QTransform& inverse) const;
    /// The definition's objects.
    const TGObjectList& List() const { return mList; }

private:
    QTransform mTransform;
    TGObjectList mList;
};

/// A copy, where it is seen in the drawing, of the definition's object that the last pick hit. The result
/// stays as it is when there is none.
void GetSelUserObject(TGPtr<TGDB> db, const TGObject& instance, TGObject& out);

/// The drawing whose symbol list takes up the definitions of all instances copied from now on. Gives the
/// previous one; StAddSymbolsToList does both for a block.
TGPtr<TGDB> SetAddSymbols(TGPtr<TGDB> db);

/// Clears the written marks of all definitions reached from a list.
void ClearSymbolFlags(const TGObjectList& list);

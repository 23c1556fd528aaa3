#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Edit/EditRecords.h"

class TGDB;
class TGObject;
class TGUnitRecord;

// Writes edit records to objects. A value that the object already has is not changed, not even by rounding.

/// Whether a side has no length, apart from rounding.
inline bool IsFlat(double side)
{
    return std::abs(side) < 1e-6;
}

/// Converts the rotation of an object to the angle in a record.
double ShownRotation(double rotation);

// These return false, and write nothing, if the record would flatten the object.

/// For circles, ovals and their arcs, rotated or not.
bool OvalEditRecToObj(TGPtr<TGDB> db, const EllipseEditRec& record, TGObject& object);
bool CircleEditRecToObj(TGPtr<TGDB> db, const CircleEditRec& record, TGObject& object);
/// For rectangles, including rotated and rounded ones, and texts.
bool RectEditRecToObj(const RectEditRec& record, TGObject& object);
/// For all objects that are mapped from their bounds, and for pictures.
bool PolyEditRecToObj(TGPtr<TGDB> db, const RectEditRec& record, TGObject& object);
bool ImageEditRecToObj(TGPtr<TGDB> db, const RectEditRec& record, TGObject& object);

void SymbolEditRecToObj(const GroupEditRec& record, TGObject& object);
/// A width or height that differs from `before` is the size to reach, unless that axis has a scale.
void GroupEditRecToObj(TGPtr<TGDB> db, const GroupEditRec& record, const GroupEditRec& before,
                       TGObject& object);
void ReferenceEditRecToObj(TGPtr<TGDB> db, const GroupEditRec& record, TGObject& object);
void DimEditRecToObj(TGPtr<TGDB> db, const LineEditRec& record, const TGUnitRecord& units, TGObject& object);

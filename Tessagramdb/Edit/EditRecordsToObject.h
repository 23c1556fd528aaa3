#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Edit/EditRecords.h"

class TGDB;
class TGObject;
class TGUnitRecord;

// Writing edit records into objects. A value that the object has already is left alone, to the last digit.

/// A side on which nothing can stand, but for rounding.
inline bool IsFlat(double side)
{
    return std::abs(side) < 1e-6;
}

/// A rotation as records have it.
double ShownRotation(double rotation);

// These answer false, and write nothing, where the record would press the object flat.

/// Circles, ovals and their arcs, turned or not.
bool OvalEditRecToObj(TGPtr<TGDB> db, const EllipseEditRec& record, TGObject& object);
bool CircleEditRecToObj(TGPtr<TGDB> db, const CircleEditRec& record, TGObject& object);
/// Rectangles, turned and rounded ones, and texts.
bool RectEditRecToObj(const RectEditRec& record, TGObject& object);
/// Whatever is mapped from its bounds, and pictures.
bool PolyEditRecToObj(TGPtr<TGDB> db, const RectEditRec& record, TGObject& object);
bool ImageEditRecToObj(TGPtr<TGDB> db, const RectEditRec& record, TGObject& object);

void SymbolEditRecToObj(const GroupEditRec& record, TGObject& object);
/// A width or height that differs from the one before is the size to reach, unless that axis has a scale.
void GroupEditRecToObj(TGPtr<TGDB> db, const GroupEditRec& record, const GroupEditRec& before,
                       TGObject& object);
void ReferenceEditRecToObj(TGPtr<TGDB> db, const GroupEditRec& record, TGObject& object);
void DimEditRecToObj(TGPtr<TGDB> db, const LineEditRec& record, const TGUnitRecord& units, TGObject& object);

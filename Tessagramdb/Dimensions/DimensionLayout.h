#pragma once

#include "BMUtilities/TGUnitRecord.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Commands/TGToolID.h"
#include "Tessagramdb/Object/TGObject.h"

class TGDB;

// What a dimension says and where its text stands. The drawing may be missing.

/// What a dimension's TextJustification means.
enum DimensionTextPlacement {
    kTextByUser,
    kTextAbove,
    kTextCentered,
    kTextBelow,
    kTextBeyondRight,
    kTextBeyondLeft
};

/// Measure the dimension, write its text anew and place it.
void DimLine(TGPtr<TGDB> db, TGObject& dimension, TGUnitRecord units);
void DimLine(TGPtr<TGDB> db, TGObject& dimension, double scale);
/// At the scale of the layer whose list that is.
void DimLine(TGPtr<TGDB> db, const TGObjectList& list, TGObject& dimension);
void DimArc(TGPtr<TGDB> db, TGObject& dimension);
/// Keeps the number; for a changed font or text.
void RecalDimTextRect(TGPtr<TGDB> db, TGObject& dimension);

// Place the text, unless the user did.
void InitDimLineTextLoc(TGPtr<TGDB> db, TGObject& dimension);
void InitDimArcTxtLoc(TGObject& dimension);

/// The kinds of dimensions that have settings of their own.
enum DimensionKind : short { kLinearDimension, kAngularDimension, kRadiusDimension, kDiameterDimension };
/// Linear for every tool that makes no other.
DimensionKind KindMadeBy(const TGToolID& tool);

/// The settings of dimensions start with inches, written as .85, which are of no use in a metric drawing.
void DimensionInOwnUnits(TGDB& db);

/// Give a new dimension the record that the drawing's settings have for the tool that makes it. What the
/// object's record held before, its line too, is gone.
void InitDimHandle(TGPtr<TGDB> db, TGObject& dimension, const TGToolID& tool);
/// For the current tool.
void InitDimHandle(TGPtr<TGDB> db, TGObject& dimension);
void InitDimArcHandle(TGPtr<TGDB> db, TGObject& dimension);

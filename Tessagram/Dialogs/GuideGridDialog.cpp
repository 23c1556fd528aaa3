// Covers the drawing with a grid of guide lines, with the spacing and the angles that the user types.

#include "QuorCommon/Turns.h"
#include "QuorCommon/WholeNumbers.h"
#include "Tessagram/Dialogs/RememberedValue.h"
#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagramdb/Drawing/RulerRec.h"
#include "Tessagramdb/Edit/GuideLineAiming.h"

namespace {

/// With more lines, nobody could tell them apart.
constexpr double kMostLines = 5000;

/// Adds the guide lines in this direction that cross the drawing. They are `distance` apart.
void AddLines(TGPtr<TGDB> db, TGObjectList lines, const TGPoint& origin, const TGPoint& direction,
              double distance)
{
    const TGRect sheet = db->DrawingRect();
    // The direction turned by a right angle. Both must have length 1, or the lines would not be
    // `distance` apart.
    const TGPoint across(-direction.v, direction.h);
    double first = INFINITY, last = -INFINITY;
    for (const TGPoint& corner :
         {sheet.TopLeft(), sheet.TopRight(), sheet.BottomLeft(), sheet.BottomRight()}) {
        const TGPoint offset = corner - origin;
        const double place = (offset.h * across.h + offset.v * across.v) / distance;
        first = std::min(first, place);
        last = std::max(last, place);
    }
    for (const qint64 place : WholeNumbers(first, last)) {
        // Each position is multiplied out from the origin instead of added up, so rounding errors
        // don't grow, and place 0 passes through the origin itself.
        const TGLine line = GuideLineAcross(sheet, origin + across * (double(place) * distance), direction);
        TGObject guide(TGObjectType::guideLine);
        guide.SetLinePts(line.p1, line.p2);
        lines.Append(db, guide);
    }
}

void MakeGuideGrid(TGPtr<TGDB> db)
{
    // Part of the keys below, so that drawings in inches and in other units remember separate
    // distances.
    const QString system = db->EffectiveUnits().IsInches() ? u"English"_qs : u"Metric"_qs;
    BMDialogBase dialog(u"GuideGrid"_qs, u"Guide Grid"_qs);
    dialog.setDb(db);
    double& angle = Remembered<double>(dialog, u"GuidelineGridAngle"_qs);
    const TGPoint usual = db->GetRuler()->DrawnGridSize();
    double& across = RememberedLength(dialog, u"GuidelineGridXincr"_qs + system, usual.h);
    double& down = RememberedLength(dialog, u"GuidelineGridYincr"_qs + system, usual.v);
    // A plain local variable, unlike the angle and the distances, which are references to
    // remembered values. It starts at the zero point of the units each time.
    TGPoint origin = db->EffectiveUnits().ZeroPt();

    const TGPoint size = db->DrawingRect().Size();
    // For a level grid this keeps both directions together to about kMostLines: a drawing of 1000
    // by 800 allows 0.36, which gives some 2800 upright and 2200 level lines.
    const double least = (size.h + size.v) / kMostLines;
    dialog.length({"xField", "Horizontal distance:"}, across).Range(least);
    dialog.length({"yField", "Vertical distance:"}, down).Range(least);
    dialog.angle({"angleField", "Angle:"}, angle);
    dialog.field({"originXField", "Through X:"}, kXCoordinateUnit, origin.h);
    dialog.field({"originYField", "Through Y:"}, kYCoordinateUnit, origin.v);
    // The database is tested again because the dialog ran in between. AddLines() divides by the
    // distances, so zero must not pass, and written this way the test also stops NaN.
    if (dialog.runModal() != BMDialogBase::kAccepted || !db || !(across > 0 && down > 0))
        return;

    const TGGesture step(db);
    db->SetUndo();
    // The sine is negated because v grows downward: a positive angle turns the lines
    // counterclockwise.
    const TGPoint level(std::cos(angle), -std::sin(angle));
    TGObject grid(TGObjectType::grp);
    // Level lines are stacked vertically, so they take the vertical distance. The second call
    // turns the direction by a right angle and takes the horizontal one.
    AddLines(db, grid.GroupList(), origin, level, down);
    AddLines(db, grid.GroupList(), origin, {-level.v, level.h}, across);
    db->GuideLineList().Append(db, grid);
    db->SetGuidelinesVisible(true);
    db->InvalWindow();
}

const Commands kCommands{{cmdMakeGrid, OnDrawing<MakeGuideGrid>}};

} // namespace

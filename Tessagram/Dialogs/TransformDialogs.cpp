// Rotates, flips, shears, moves and repeats the selection, by typed values or with a tool.

#include "Platform/Defaults.h"
#include "QuorCommon/TGAngles.h"
#include "QuorCommon/Turns.h"
#include "Tessagram/Dialogs/TypedStep.h"
#include "Tessagram/Documents/AttributeCommands.h"
#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagram/Inspectors/TGAssignedUUID.h"
#include "Tessagram/Inspectors/TGFloatingInspectorManager.h"
#include "TessagramPro/Operations/KeptShapes.h"
#include "TessagramPro/Operations/MatrixSet.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Operations/TransformSelection.h"
#include "TessagramPro/Text/UnitText.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Object/RotateObject.h"
#include "Tessagramdb/Operations/ChangeSelected.h"
#include "Tessagramdb/Operations/Mirror.h"
#include "Tessagramdb/Operations/RotateSelection.h"
#include "Tessagramdb/Preferences/PreferredLength.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

using Platform::Defaults;

namespace {

// Common start of the dialogs below. Each function keeps its dialog as a local declared before the
// undo step, so the layer scope in mLayer is still in place when the change is made and when the
// step ends.
class TransformDialog : public BMDialogBase
{
public:
    TransformDialog(const QString& name, const QString& title, TGPtr<TGDB> db)
        : BMDialogBase(name, title), mLayer(db, ListOfSelection(db))
    {
        setDb(db);
    }

    /// Returns false if the drawing was closed in the meantime.
    bool IsAccepted() { return runModal() == kAccepted && db(); }

private:
    // Initialized before the constructor body calls setDb, and held until the dialog is destroyed,
    // not just until it closes.
    const StLayerOfList mLayer;
};

/// The direction in which a positive typed angle rotates.
QString SenseOfTurns(TGPtr<TGDB> db)
{
    // Azimuths are counted clockwise from north. This yields the words shown after the field; it
    // does not alter the typed value.
    return db->EffectiveUnits().AngleUnits() == kAzimuth ? u"clockwise"_qs : u"counter-clockwise"_qs;
}

void RotateByAngle(TGPtr<TGDB> db)
{
    // The numbers are compared with the stored preference RotateType, so renumbering them would
    // change what a saved choice means. The enums of the other dialogs that go with a preference
    // have the same constraint.
    enum About { middle = 1, ownMiddles, lastClick };
    TransformDialog dialog(u"ModalRotate"_qs, u"Rotate"_qs, db);
    // The fields edit these variables in place through the references, and the code after
    // IsAccepted reads the typed values from them.
    double& angle = dialog.Copy(PREFERRED(RotateAngle));
    int& about = dialog.Copy(PREFERRED(RotateType));
    bool& turnsHatches = dialog.Copy(PREFERRED(RotateHatch));
    dialog.field({"angleField", "Angle:"}, kDeltaAngle, angle).Suffix(SenseOfTurns(db));
    dialog.radio({"aboutControl", "Around:"},
                 {{"The center of the selection", middle},
                  {"The center of each object", ownMiddles},
                  {"The last click", lastClick}},
                 about);
    dialog.check({"hatchButton", "Rotate hatches too"}, turnsHatches);
    // IsAccepted has to come first, since it runs the dialog and the angle is not final before
    // that. An angle of zero leaves before an undo step is opened.
    if (!dialog.IsAccepted() || angle == 0)
        return;
    // Covers both the objects and their hatches, so that a single undo takes back the two
    // rotations together.
    const TGGesture step(db);
    // Worked out once, before anything turns: the bounds change with each rotated object, and a
    // centre read inside the loop would drift. With ownMiddles the value is not used.
    const TGPoint centre = about == lastClick ? db->LastClick() : db->CalcSelectBounds().MidPt();
    const bool isTurned = ChangeSelected(db, [&](const TGObjectSpec& object) {
        RotateObj(db, object, -angle, about == ownMiddles ? ObjCenterPt(object) : centre);
    });
    // Skipped if ChangeSelected reports that nothing was changed, so hatches don't turn while
    // their objects stay put.
    if (isTurned && turnsHatches)
        RotateSelectedHatch(db, -angle);
}

void MirrorAcrossLine(TGPtr<TGDB> db)
{
    enum Axis { upright = 1, level, slanted };
    TransformDialog dialog(u"ModalMirror"_qs, u"Mirror"_qs, db);
    int& axis = dialog.Copy(PREFERRED(MirBut));
    bool& keepsOriginal = dialog.Copy(PREFERRED(MirCopy));
    // By default, flips across the right edge: completing a symmetric half is more common than flipping in
    // place.
    TGPoint through = db->CalcSelectBounds().BottomRight();
    // 45 degrees in radians. Unlike the axis and the copy option, the angle is not taken from a
    // preference, so each dialog starts with this value.
    double angle = kPi / 4;
    dialog.radio({"axisControl", "Mirror line:"},
                 {{"Vertical", upright}, {"Horizontal", level}, {"At an angle", slanted}}, axis);
    dialog.angle({"angleField", "Angle:"}, angle).VisibleWhen([&] { return axis == slanted; });
    // A vertical line is fixed by X alone, a horizontal one by Y alone, and a slanted one needs
    // both. A hidden coordinate keeps its initial value, which does no harm: it merely slides the
    // point along the same line.
    dialog.field({"xField", "Through X:"}, kXCoordinateUnit, through.h).VisibleWhen([&] {
        return axis != level;
    });
    dialog.field({"yField", "Through Y:"}, kYCoordinateUnit, through.v).VisibleWhen([&] {
        return axis != upright;
    });
    dialog.check({"copyButton", "Keep the original"}, keepsOriginal);
    if (!dialog.IsAccepted())
        return;

    // The mirror line is given by two points, and their distance does not affect which line it is,
    // as long as it isn't zero.
    constexpr double kLength = 100;
    // Direction in radians, counter-clockwise from the horizontal. The sine is negated below
    // because vertical coordinates grow downward: 45 degrees gives a second point about 70.7 to
    // the right and 70.7 up, and the upright axis gives one 100 straight up.
    const double direction = axis == upright ? kPi / 2 : axis == level ? 0 : angle;
    // Must be declared before the mirroring, because its destructor checks the result when the
    // function ends.
    const TypedStep step(db);
    // With the original kept, locked objects are not altered, so the short circuit skips the
    // question about unlocking them.
    if (keepsOriginal || db->UnlockedOrModifyPermissionGranted())
        MirrorSelection(db, through, through + TGPoint(std::cos(direction), -std::sin(direction)) * kLength,
                        keepsOriginal);
}

void ShearByAngles(TGPtr<TGDB> db)
{
    // The tangent of a shear angle grows without limit toward 90 degrees. At 80 degrees it is
    // about 5.67, so a line of length 1 is already shifted by more than five times its length.
    constexpr double kSteepest = DegToRad(80);
    TransformDialog dialog(u"ModalShear"_qs, u"Shear"_qs, db);
    double across = 0, up = 0;
    bool isIsometric = false;
    // A function instead of a value, so that the fields can ask for the units when they need them.
    const auto openings = [db] { return UnitsOfOpenings(db->EffectiveUnits()); };
    dialog.field({"horizontalField", "Horizontally:"}, kDeltaAngle, across)
        .Range(-kSteepest, kSteepest)
        .InUnits(openings)
        .Tip(u"How far vertical lines lean to the right"_qs);
    dialog.field({"verticalField", "Vertically:"}, kDeltaAngle, up)
        .Range(-kSteepest, kSteepest)
        .InUnits(openings)
        .Tip(u"How far horizontal lines rise to the right"_qs);
    dialog.check({"isometricButton", "Isometric: horizontal and vertical lines keep their length"},
                 isIsometric);
    if (!dialog.IsAccepted() || (across == 0 && up == 0))
        return;

    aMatrixSet shear;
    // The fields hold radians, as their range shows, while the matrix set takes degrees.
    shear.SetUp(isIsometric, 1, true, false, 0, 0, RadToDeg(across), RadToDeg(up));
    // Set once before the loop, so that all objects are sheared about the same point and keep
    // their places relative to each other.
    shear.SetAboutPt(db->CalcSelectBounds().MidPt());
    std::vector<TGObjectSpec> sheared;
    ChangeSelected(db, [&](const TGObjectSpec& object) {
        sheared.push_back(object);
        shear.ShearObj(db, *object);
    });
    // The remark comes after the change and looks at the objects collected in the loop. The
    // predicate accepts every object, so none is left out of the remark beforehand.
    SayEachUntilNextPress(WhatKeepsItsShape(sheared, [](const TGObject&) { return true; }));
}

/// The last typed step, with the same real-world length on every layer. By default, copies are placed side by
/// side.
TGPoint& StepOfCopies(BMDialogBase& dialog, TGPtr<TGDB> db)
{
    const QString scale = u"TX10.DupFPtScale"_qs;
    Defaults& stored = Defaults::Standard();
    // The functions can be called after this one has returned. They therefore hold copies of the
    // key and the drawing pointer, and a reference only to the shared defaults.
    return dialog.Copy(
        [=, &stored] {
            const TGPoint last = TGUserDefaults::DupFPt() * LengthTypedAt(stored.Real(scale), 1, db);
            // A step of zero would put the copies on top of the original. The fallback is the size
            // of the selection: for one 30 wide and 20 high, the step is 30 to the right and 20
            // down.
            return last.Null() ? db->CalcSelectBounds().Size() : last;
        },
        [=, &stored](const TGPoint& step) {
            // The step and its scale belong together. If just one were stored, the next reading
            // would convert the length by the wrong factor.
            TGUserDefaults::SetDupFPt(step);
            stored.Set(scale, db->EffectiveScale());
        });
}

void DuplicateInArray(TGPtr<TGDB> db)
{
    enum Array { line = 1, grid, circle };
    enum Distance { toNext = 1, between };
    constexpr int kMost = 1000;
    // Measured before any copy exists, so the gaps in a grid refer to the original selection.
    const TGRect bounds = db->CalcSelectBounds();
    TransformDialog dialog(u"ModalDuplicate"_qs, u"Duplicate"_qs, db);
    int& array = dialog.Copy(PREFERRED(DupBtn));
    int& copies = dialog.Copy(PREFERRED(CircleNumOfTimes));
    int& columns = dialog.Copy(PREFERRED(DupCols));
    int& rows = dialog.Copy(PREFERRED(DupRows));
    int& distance = dialog.Copy(PREFERRED(DupArrayBut));
    TGPoint& step = StepOfCopies(dialog, db);
    double& angle = dialog.Copy(PREFERRED(DupAng));
    bool& turns = dialog.Copy(PREFERRED(DupRot));
    // Starts at the last click and is not stored as a preference, unlike the angle and the number
    // of copies.
    TGPoint centre = db->LastClick();

    const auto isCircle = [&] { return array == circle; };
    const auto isGrid = [&] { return array == grid; };
    dialog.radio({"arrayControl", "Copies:"},
                 {{"In a line", line}, {"In rows and columns", grid}, {"Around a point", circle}}, array);
    dialog.integer({"copiesField", "Number of copies:"}, copies).Range(1, kMost).VisibleWhen([&] {
        return array != grid;
    });
    dialog.integer({"columnsField", "Columns:"}, columns).Range(1, kMost).VisibleWhen(isGrid);
    dialog.integer({"rowsField", "Rows:"}, rows).Range(1, kMost).VisibleWhen(isGrid);
    dialog.length({"stepXField", "To the right:"}, step.h).VisibleWhen([&] { return array != circle; });
    dialog.length({"stepYField", "Down:"}, step.v).VisibleWhen([&] { return array != circle; });
    dialog
        .radio({"distanceControl", "Measure:"},
               {{"From copy to copy", toNext}, {"The gap between copies", between}}, distance)
        .VisibleWhen(isGrid);
    dialog.field({"angleField", "Angle between copies:"}, kDeltaAngle, angle)
        .Suffix(SenseOfTurns(db))
        .VisibleWhen(isCircle);
    dialog.field({"centreXField", "Center X:"}, kXCoordinateUnit, centre.h).VisibleWhen(isCircle);
    dialog.field({"centreYField", "Center Y:"}, kYCoordinateUnit, centre.v).VisibleWhen(isCircle);
    dialog.check({"turnButton", "Rotate the copies"}, turns).VisibleWhen(isCircle);
    if (!dialog.IsAccepted())
        return;

    // The choice of distance is hidden outside the grid but may still hold "between" from an
    // earlier use, so the kind of array is tested too.
    const bool hasGaps = array == grid && distance == between;
    // Turns gaps into distances from copy to copy: a gap of 5 in a selection 30 wide gives an
    // offset of 35.
    const TGPoint offset = hasGaps ? step + TGPoint(bounds.Width(), bounds.Height()) : step;
    const auto place = [&](TGObject& copy, long number) {
        // Copies of a locked original start unlocked, so they can be edited right away.
        copy.SetLocked(false);
        // Each copy is placed from the original position, not from the copy before it, so rounding
        // does not add up. With 60 degrees and 5 copies, they land at 60 to 300 degrees and close
        // the circle with the original. SpinObj is used when the copies are not to be rotated
        // themselves.
        if (array == circle)
            return turns ? RotateTheObj(db, &copy, -RadToDeg(angle) * double(number), centre)
                         : SpinObj(copy, -RadToDeg(angle) * double(number), centre);
        // The original takes cell 0 of the grid, and copies fill it row by row. With 3 columns,
        // copy 4 goes to column 1, row 1, counted from zero. In a line, both axes advance with
        // each copy.
        const TGPoint steps = array == grid ? TGPoint(double(number % columns), double(number / columns))
                                            : TGPoint(double(number), double(number));
        copy.Offset(db, {steps.h * offset.h, steps.v * offset.v});
    };
    const TypedStep inOne(db);
    // The grid counts the original as one of its cells: 3 columns and 2 rows need 5 copies. In a
    // line or circle, the typed number is that of the copies alone.
    CopySelection(db, IsSelected, array == grid ? long(columns) * rows - 1 : copies, place);
}

template <const TGToolID& tool>
constexpr Command WithTool(qint64 number)
{
    // The tool is a template argument, so the lambdas capture nothing and the command can be a
    // constant. The same lookup serves as the condition: without such a tool, the command can't
    // run.
    return {number, [](TGDrawingDocument&) { SetCurrentTool(TGPickboard::GetToolByToolID(tool)); },
            [](TGDrawingDocument&) { return bool(TGPickboard::GetToolByToolID(tool)); }};
}

// The commands that take typed values need a selection. Those that pick a tool just need the tool,
// since objects can be selected afterwards.
const Commands kCommands{
    {cmdModalRotate, OnDrawing<RotateByAngle>, HasSelection},
    {cmdModalMirror, OnDrawing<MirrorAcrossLine>, HasSelection},
    {cmdShear, OnDrawing<ShearByAngles>, HasSelection},
    {cmdModalDuplicate, OnDrawing<DuplicateInArray>, HasSelection},
    // The pane keeps the last values, and stays open for further moves.
    {cmdModalMove,
     [](TGDrawingDocument&) {
         TGFloatingInspectorManager::sharedManager().askWithUUID(TGAssignedUUID::moveSettingsID);
     },
     HasSelection},
    WithTool<kRotateToolID>(cmdRotate),
    WithTool<fwMirrorPointsToolID>(cmdMirror),
    WithTool<linearMoveToolID>(cmdMove),
};

} // namespace

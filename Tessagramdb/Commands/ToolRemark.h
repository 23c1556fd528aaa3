#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

#include <QStringList>

#include <functional>

class TGDB;
class TGObject;
class TGObjectSpec;

/// Shows a remark of the current tool in Tool Settings, in place of the tool's tip. It disappears when the
/// number of points of the entry changes, when the entry ends, or when another tool is chosen. An empty text
/// removes it at once.
void SayInStrip(const QString& remark);
/// Shows what the last press did, or why it did nothing. The remark remains after the entry, until the next
/// press or until another tool is chosen.
void SayUntilNextPress(const QString& remark);
/// Shows all texts that are not empty.
void SayEachUntilNextPress(QStringList remarks);
/// Shows the remark if `isTrue`; otherwise removes it, if it is still shown.
void SayUntilNextPress(const QString& remark, bool isTrue);
QString RemarkOfLastPress();

// Remarks that several tools use after a press

/// For example "2 references stay as they are". Empty if the count is 0.
QString HowManyStay(size_t count, const QString& noun);

/// For a dragged frame, and for a line that is dragged across objects. The canvas adds a hint if there are
/// objects on another layer.
inline const QString kNothingEnclosed = QStringLiteral("There is nothing inside");
inline const QString kNothingCrossed = QStringLiteral("The line crosses nothing");
/// For a frame or line that was started with a click or typed coordinates.
inline const QString kClickWhereItEnds = QStringLiteral("Click where the frame or line ends; Escape cancels");
inline const QString kCutsNoHole =
    QStringLiteral("A shape can't have a hole: select both, and choose Format ▸ Hatch as One Region");
/// For a corner of a region that can't be deleted.
inline const QString kRunsToHole =
    QStringLiteral("This corner connects the outline to a hole: it can only be moved");
inline const QString kRunningNumbersStay =
    QStringLiteral("Running dimensions do not update: check their numbers");
inline const QString kMeasureIsLost =
    QStringLiteral("Dimensions of angles and radii do not update: measure again");
inline const QString kLiesInSymbol = QStringLiteral("It is part of a symbol: convert that to objects first");
inline const QString kLeavesNothing = QStringLiteral("Nothing would be left");
inline const QString kTakesShapes = QStringLiteral("Works on rectangles, ovals, polygons and curves");
/// Show it before other remarks about the same press, which are then added to it or replace it.
inline const QString kLengthsHaveChanged = QStringLiteral("The scales differ, so lengths have changed");
/// For a command that is about to change a selection that nobody sees. A gesture without changes removes it.
inline const QString kChangedOutOfView =
    QStringLiteral("This changed the selection, which was out of view. To restore it, undo");
/// Whether an object that keeps its size on paper gets another real size on a layer with another scale.
bool LengthsChange(const TGObject& object, double before, double now);
inline const QString kBricksStay =
    QStringLiteral("Bricks and tiles stay as they are: delete them, then draw new ones");
/// Says that a new object can't be seen if `length`, its size or its distance from the original, is smaller
/// than two pixels. Otherwise the user tries again, and each attempt adds another object.
void SayIfUnseen(TGPtr<TGDB> db, double length);
/// For a visible object on a layer where clicks and frames can't select it.
void SayWhyOutOfReach(TGPtr<TGDB> db, const TGObjectSpec& object);
/// Explains why a tool can't change the clicked object. If the tool does not support its kind, `taken` is the
/// text that says what the tool works on. Otherwise `taken` is empty, and the object is in a group, on
/// another layer, or locked.
void SayWhyNotTaken(TGPtr<TGDB> db, const TGObjectSpec& object, const QString& taken);
/// For tools that change everything in an area: names the hidden and locked layers with objects in it. Empty
/// if there are none, or if the tool only works on the current layer.
QString LayersThatStay(TGPtr<TGDB> db, const TGRect& area, const std::function<bool(const TGObject&)>& isIn);
/// The remark of the active drawing.
QString ToolRemark();
/// Empty if another drawing was active when the remark was made.
QString ToolRemark(TGPtr<TGDB> db);
/// Must be called when an entry continues or ends: removes the remark, so that Tool Settings show the next
/// step.
void ToolStepDidChange();

/// Must be called by everything that measures lengths in the drawing. If the visible layers differ in scale,
/// Tool Settings begin with the scale used for measuring, until another tool is chosen.
void SayWhichScaleCounts(const TGDB& db, double scale);
/// Uses the scale of the current layer, regardless of the layer of the measured object.
void SayWhichScaleCounts(const TGDB& db);
/// For a tool that has just been chosen.
void SayWhichScaleCounts();
/// Called when the user clicks an object to measure. If its scale differs, Tool Settings mention it.
void SayScaleOfClicked(TGPtr<TGDB> db, const TGPoint& click);
/// Called when another layer or another drawing becomes current.
void RenewRemarkOfScale(const TGDB& db);
void EndRemarkOfScale();
const QString& RemarkOfScale();

// Return to the Selection Tool after a quick click or a Shift-click. Since both can happen by accident, Tool
// Settings explain it.

void PutToolDownByQuickClick();
void PutToolDownByShiftClick();

/// Posted when the number of points of an entry changes, or when the entry ends.
inline const QString kToolStepDidChangeNotification = QStringLiteral("TGToolStepDidChangeNotification");
inline const QString kToolRemarkDidChangeNotification = QStringLiteral("TGToolRemarkDidChangeNotification");

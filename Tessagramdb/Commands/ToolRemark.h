#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

#include <QStringList>

#include <functional>

class TGDB;
class TGObject;
class TGObjectSpec;

/// What the tool at work has to say at this moment. The strip above the sheet shows it in place of the tool's
/// tip, until the entry has another number of points or is over, or another tool is taken. An empty text ends
/// it at once.
void SayInStrip(const QString& remark);
/// What came of a press, or why nothing did. It outlasts the entry, until the next press, or until the user
/// chooses another tool.
void SayUntilNextPress(const QString& remark);
/// Those that are not empty.
void SayEachUntilNextPress(QStringList remarks);
/// The same if it is true; else it is taken back, should it still stand there.
void SayUntilNextPress(const QString& remark, bool isTrue);
QString RemarkOfLastPress();

// What several tools say of a press

/// "2 references stay as they are"; empty when there are none.
QString HowManyStay(size_t count, const QString& noun);

/// Of a frame, and of a stroke. The canvas says more where another layer has something there.
inline const QString kNothingEnclosed = QStringLiteral("There is nothing inside");
inline const QString kNothingCrossed = QStringLiteral("The line crosses nothing");
/// Of a frame or stroke that was begun by a click or typed coordinates.
inline const QString kClickWhereItEnds = QStringLiteral("Click where the frame or line ends; Escape cancels");
inline const QString kCutsNoHole =
    QStringLiteral("A shape can't have a hole: choose Format ▸ Hatch as One Region instead");
/// Of a region's corner that can't be deleted.
inline const QString kRunsToHole =
    QStringLiteral("This corner connects the outline to a hole: it can only be moved");
inline const QString kRunningNumbersStay =
    QStringLiteral("Running dimensions do not update: check their numbers");
inline const QString kMeasureIsLost =
    QStringLiteral("Dimensions of angles and radii do not update: measure again");
inline const QString kLiesInSymbol = QStringLiteral("It is part of a symbol: convert that to objects first");
inline const QString kLeavesNothing = QStringLiteral("Nothing would be left");
inline const QString kTakesShapes = QStringLiteral("Works on rectangles, ovals, polygons and curves");
inline const QString kBricksStay =
    QStringLiteral("Bricks and tiles stay as they are: delete them, then draw new ones");
/// Of what is seen, and lies on a layer that clicks and frames pass by.
void SayWhyOutOfReach(TGPtr<TGDB> db, const TGObjectSpec& object);
/// Why a tool leaves alone what it was pointed at. Of a kind that it never takes, `taken` says what it does
/// take; otherwise the text is empty, and the object lies in a group or on another layer, or is locked.
void SayWhyNotTaken(TGPtr<TGDB> db, const TGObjectSpec& object, const QString& taken);
/// For tools that change all that lies in an area: names the layers that hold something of it and are hidden
/// or locked. Empty when there are none, or when only the current layer is meant.
QString LayersThatStay(TGPtr<TGDB> db, const TGRect& area, const std::function<bool(const TGObject&)>& isIn);
const QString& ToolRemark();
/// The entry has gone on, or is over: the remark ends, and the strip shows the step that is due.
void ToolStepDidChange();

/// For whatever measures lengths in the drawing. Where its visible layers differ in scale, the strip begins
/// with the one that is measured at, until another tool is chosen.
void SayWhichScaleCounts(const TGDB& db, double scale);
/// That of the current layer, whatever the layer of what is measured has.
void SayWhichScaleCounts(const TGDB& db);
/// For a tool that has just been taken.
void SayWhichScaleCounts();
/// Something has been clicked to be measured: the strip adds at which scale that lies, if it is another.
void SayScaleOfClicked(TGPtr<TGDB> db, const TGPoint& click);
/// Another layer has been chosen, or another drawing.
void RenewRemarkOfScale(const TGDB& db);
void EndRemarkOfScale();
const QString& RemarkOfScale();

// Two ways to go back to the arrow that a newcomer takes by accident, so the strip says what happened.

void PutToolDownByQuickClick();
void PutToolDownByShiftClick();

/// An entry has another number of points, or there is none any more.
inline const QString kToolStepDidChangeNotification = QStringLiteral("TGToolStepDidChangeNotification");
inline const QString kToolRemarkDidChangeNotification = QStringLiteral("TGToolRemarkDidChangeNotification");

#pragma once

#include "Kitextras/RGBColor.h"
#include "Platform/Color.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"

#include <QPoint>

class ColorWell;
class QMenu;
class TGDB;
class TGPickboard;

/// Creates a palette item for a procedural tool, in the group at `position`. Returns null if there is no
/// palette.
TGPickboardItemRef AddToolToPalette(unsigned long position, TGToolID id, TGToolType type,
                                    const std::shared_ptr<TGPickboard>& palette, const QString& name,
                                    short = 0);

/// Runs the options procedure of the current tool, if it has one.
void CallCurrentToolDialog(TGPtr<TGDB> db);
/// Removes the hover feedback from the screen.
void FernClearTickle(TGPtr<TGDB> db);

/// Whether the number of selected objects that tools remember may be outdated. Only tools set and clear this.
extern bool gCheckSelection;

/// The state of a long operation that shows the busy cursor.
struct aCursorInfo
{
    long cursorID = 0;
    double startTime = 0;
};
/// Animates the busy cursor. Fast enough to be called for every object, and does not process events. The
/// cursor stays until the tool sets another one.
void SpinBeachBall(aCursorInfo& progress);

Platform::Color RGBtoNSColor(RGBColor color);
RGBColor RGBfromColorWell(const ColorWell* well);

// Obsolete, since there are no numbered menus. Each only logs an error: no menu is found, and nothing is
// chosen.
QMenu* InsertPopup(short id);
bool DoTrackPopUp(QMenu* menu, QPoint where, short& item);
void KillPopup(short id, QMenu* menu);

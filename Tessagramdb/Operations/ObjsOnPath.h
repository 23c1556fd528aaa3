#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectList.h"

class TGDB;
class TGObject;

// Repeats points, the content of the clipboard or the current symbol along the outline of an object.

/// The preferences store the numbers of these four types.
enum class PathToolType { onPath = 1, alongLine = 2 };
enum class PathSource { points = 1, clipboard = 2, symbol = 3 };
enum class PathPlacement { byNumber = 1, byDistance = 2 };
enum class PathOffset { none = 1, beside = 2, alongLine = 4 };

constexpr double kMostObjsOnPath = 1e6;

struct ObjsOnPathOptions
{
    PathSource source = PathSource::points;
    PathPlacement placement = PathPlacement::byNumber;
    long number = 10;
    double distance = 72;
    bool addWidth = false; ///< the distance is the gap between the objects
    bool turn = false;     ///< rotates the objects in the direction of the path
    TGPointStyle pointStyle = 1;
    long pointSize = 4;
    PathOffset offsetKind = PathOffset::none;
    double offset = 18; ///< to the left of the path in its direction, and outward from a circle

    bool operator==(const ObjsOnPathOptions&) const = default;
};

ObjsOnPathOptions GetObjsOnPathDefaults(PathToolType tool);
void SetObjsOnPathDefaults(PathToolType tool, const ObjsOnPathOptions& options);

/// Appends the objects as one group and selects it. The caller opens the undo step. If there is nothing to
/// place or no place for it, beeps, returns false and doesn't change the drawing.
bool PlaceObjsOnPath(const TGObject& path, TGObjectList list, TGPtr<TGDB> db,
                     const ObjsOnPathOptions& options);

// These append selected objects at the point, rotated by the angle.

void AddPointToPath(TGObjectList list, TGPoint point, TGPointStyle style, long size);
/// An instance or a group, depending on the preference SymAsGroup.
void AddSymbolToPath(TGPtr<TGDB> db, TGObjectList list, TGPoint point, double angle);
/// The current content of the clipboard drawing, with its center at the point. If pasting through layers is
/// on, adds the objects to those layers instead of `list`.
void AddClipBoardToPath(TGPtr<TGDB> db, TGObjectList list, TGPoint point, double angle);

/// The direction of the polygon at the fraction t of its length. `lengths` is the result of BuildLTable().
double CalcPathAngle(double t, const std::vector<double>& lengths, const TGPolygonRef& polygon);

double GetCurrentSymbolWidth(TGPtr<TGDB> db);
/// The width of the current content of the clipboard drawing.
double GetClipBoardWidth();
double AddUsedObjWidth(PathSource source, TGPtr<TGDB> db);

#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

#include <functional>

class QCursor;
class TGDB;
class TGStrokeworks;

// What the tools that work on the selection share: they select by themselves while there is none, and with
// Shift.

/// As it is now; it is asked at each press and each update of the cursor.
bool HasSelection(TGPtr<TGDB> db);

struct SelectionPress
{
    std::function<bool()> plain;      ///< without a key, or with Command
    std::function<bool()> withOption; ///< takes its measure from the object that was clicked
};
/// Whoever has tried Option three times with nothing selected is shown the tool's help.
bool PressWithSelectionTool(TGPtr<TGDB> db, const SelectionPress& press);

/// The tool's own cursor while there is a selection and no key says otherwise.
void SetSelectionToolCursor(const QCursor& own);

/// A hover procedure's feedback at the pointer, shown while a press would begin the tool's gesture. Without
/// `draw` there is none.
void HoverWithSelectionTool(TGPtr<TGDB> db, bool active,
                            const std::function<void(TGStrokeworks*, TGPoint)>& draw);

/// How many steps of that size fit into a length or an angle; one that falls short by rounding alone counts.
double WholeSteps(double whole, double step);

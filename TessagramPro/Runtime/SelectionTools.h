#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Runtime/ClickRules.h"

#include <functional>

class QCursor;
class TGDB;
class TGStrokeworks;

// Shared by the tools that work on the selection. If nothing is selected, or with Shift held, these tools
// select objects themselves.

bool HasSelection(TGPtr<TGDB> db);

struct SelectionPress
{
    std::function<bool()> plain;      ///< without a key, or with Ctrl
    std::function<bool()> withOption; ///< with Alt: uses a measurement of the clicked object
};
/// Calls one of these functions, or selects objects. After three Alt-clicks with nothing selected, shows
/// the tool's help.
bool PressWithSelectionTool(TGPtr<TGDB> db, const SelectionPress& press, ModKeys keys = KeysOfPress());

/// Sets the tool's own cursor if there is a selection and the held keys do not require another one.
void SetSelectionToolCursor(const QCursor& own);

/// Shows hover feedback at the pointer, as long as a press would start the tool's gesture. Without `draw`,
/// shows nothing.
void HoverWithSelectionTool(TGPtr<TGDB> db, bool active,
                            const std::function<void(TGStrokeworks*, TGPoint)>& draw);

/// Returns how many steps of that size fit into a length or an angle. A step that only misses by a rounding
/// error counts.
double WholeSteps(double whole, double step);

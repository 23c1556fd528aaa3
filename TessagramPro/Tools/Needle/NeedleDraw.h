#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Runtime/ToolModeRec.h"
#include "TessagramPro/Tools/Needle/NeedleLook.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"

class TGStrokeworks;

// Shared by the needle and the line styles. The look that they apply is that of their palette item, which the
// attribute controls show and change.

struct Needle
{
    NeedleChoiceRec& choices;
    NeedleResults& results;
    ToolModeRec& mode; ///< mode 1 changes whole groups, mode 0 single members
    /// Line styles don't change gradients, and keep `results` when they pick up a look.
    bool isStyle = false;
};

/// Applies the look to the clicked object, or to all objects that are dragged across. With Alt, picks up the
/// look of the object. With Shift, applies the look to all objects that look like the clicked one.
bool PressNeedle(TGPtr<TGDB> db, const Needle& needle);
/// Picks up the look of the object at the point, as with Alt.
bool TakeUpLook(TGPtr<TGDB> db, const Needle& needle, TGPoint point);
/// Previews what a press would do.
void HoverNeedle(TGPtr<TGDB> db, bool active, const Needle& needle);
void SetNeedleToolCursor();

using Restyle = std::function<bool(TGObject&)>;
/// Draws the object as it would be after `restyle`, on a white background that covers its current look.
void ShowRestyled(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& object, const Restyle& restyle);

class FWDialog;
void AddGroupMode(FWDialog& dialog, ToolModeRec& mode);
/// Adds the choices for lines and fills.
void AddAttributeChoices(FWDialog& dialog, NeedleChoiceRec& choices);

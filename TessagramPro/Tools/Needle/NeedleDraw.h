#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Runtime/ToolModeRec.h"
#include "TessagramPro/Tools/Needle/NeedleLook.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"

class TGStrokeworks;

// What the needle and the line styles do alike. The look that they carry is that of their palette item, which
// the attribute controls show and change.

struct Needle
{
    NeedleChoiceRec& choices;
    NeedleResults& results;
    ToolModeRec& mode; ///< in mode 1 a group is one object, in mode 0 its parts count one by one
    /// A line style leaves gradients alone, and keeps its results whatever it takes up.
    bool isStyle = false;
};

/// Without a key: gives the look to the object that is clicked, or to all that a stroke crosses. With Option:
/// takes it up from the object. With Shift: gives it to all objects that look like the one that is clicked.
bool PressNeedle(TGPtr<TGDB> db, const Needle& needle);
/// What Option does.
bool TakeUpLook(TGPtr<TGDB> db, const Needle& needle, TGPoint point);
/// What the press would do.
void HoverNeedle(TGPtr<TGDB> db, bool active, const Needle& needle);
void SetNeedleToolCursor();

using Restyle = std::function<bool(TGObject&)>;
/// What that would make of the object, on a white ground, so that it is seen on the object as it is.
void ShowRestyled(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& object, const Restyle& restyle);

class FWDialog;
void AddGroupMode(FWDialog& dialog, ToolModeRec& mode);
/// Those of lines and fills.
void AddAttributeChoices(FWDialog& dialog, NeedleChoiceRec& choices);

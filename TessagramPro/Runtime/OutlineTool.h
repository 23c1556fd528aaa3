#pragma once

#include "Tessagramdb/Lists/TGObjectSpec.h"

class TGObject;
class TGStrokeworks;

/// A tool that draws one kind of outline and can also edit existing ones. A press draws; with Alt it edits
/// the object under the pointer, with Alt and Shift it converts that object to the tool's kind, and with
/// Shift it returns to the Selection Tool. The tool's card must have kToolKeepsShiftClicks, so that
/// Shift-clicks arrive here.
struct OutlineTool
{
    bool (*draw)(TGPtr<TGDB>, TGPoint click);
    bool (*canEdit)(const TGObject&);
    bool (*edit)(TGPtr<TGDB>, TGPoint click, const TGObjectSpec& object);
    /// Returns an empty object if the object cannot be converted.
    TGObject (*convert)(const TGObject&);
    /// The remark in Tool Settings after a click on an object that cannot be edited.
    const char* takes;

    bool Press(TGPtr<TGDB> db, TGPoint click) const;
    /// With Alt held, highlights the object that a press would edit.
    void Hover(TGPtr<TGDB> db, bool active) const;
    /// Draws only that highlight, for a tool that also has a preview of its own.
    void ShowWhatCanBeEdited(TGPtr<TGDB> db, TGStrokeworks* env) const;
    static void SetCursor();

private:
    bool Edit(TGPtr<TGDB> db, TGPoint click) const;
};

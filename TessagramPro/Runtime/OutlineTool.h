#pragma once

#include "Tessagramdb/Lists/TGObjectSpec.h"

class TGObject;
class TGStrokeworks;

/// A tool that draws one kind of outline and also takes hold of those that exist. A press draws; with Option
/// it edits the object under the pointer, with Option and Shift it turns that into the tool's kind, and with
/// Shift it leaves the tool. The card has kToolKeepsShiftClicks, so that such presses come here.
struct OutlineTool
{
    bool (*draw)(TGPtr<TGDB>, TGPoint click);
    bool (*canEdit)(const TGObject&);
    bool (*edit)(TGPtr<TGDB>, TGPoint click, const TGObjectSpec& object);
    /// Gives an empty object for what cannot become the tool's kind.
    TGObject (*convert)(const TGObject&);
    /// What the strip says where there is nothing to edit.
    const char* takes;

    bool Press(TGPtr<TGDB> db, TGPoint click) const;
    /// Shows with Option what a press would edit.
    void Hover(TGPtr<TGDB> db, bool active) const;
    /// The same, for a tool that also has a preview of its own.
    void ShowWhatCanBeEdited(TGPtr<TGDB> db, TGStrokeworks* env) const;
    static void SetCursor();

private:
    bool Edit(TGPtr<TGDB> db, TGPoint click) const;
};

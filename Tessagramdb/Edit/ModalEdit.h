#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

#include <optional>

class TGDB;
class TGObjectSpec;

/// The edit command: runs the editor that fits the object, in one undo step. Texts and leaders are edited in
/// place, a plug-in's objects by the plug-in, and dimensions are built anew from their settings. With several
/// objects selected, or an invalid spec, it works on the selected dimensions or on the defaults of the
/// current dimension tool.
void ModalEdit(TGPtr<TGDB> db, const TGObjectSpec& object);

/// Lets the user edit a text in place, within the present undo step. `leader` is the group that holds it, or
/// invalid. A text left empty is deleted, and its leader ungrouped.
void EditText(TGPtr<TGDB> db, const TGObjectSpec& text, const TGObjectSpec& leader, long caret = 0);
/// The same for the text at a point, also one in a group, with the caret there. It is one undo
/// step, or none when the text stays as it was.
void EditTextAt(TGPtr<TGDB> db, const TGPoint& point);
/// The same for a text that stands alone, or for one that a leader or a balloon has at the point. Without a
/// point the caret is at its beginning.
void EditTextOf(TGPtr<TGDB> db, const TGObjectSpec& object, const std::optional<TGPoint>& point = {});
/// The same for the text that has these bounds before it is turned. It was open a moment ago: the user has
/// given leave, and the editor knows the caret.
void GoOnWithText(TGPtr<TGDB> db, const TGRect& bounds);

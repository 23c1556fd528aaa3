#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

#include <optional>

class TGDB;
class TGObjectSpec;

/// The edit command: opens the editor for the object, in one undo step. Texts and leaders are edited in
/// place, objects of plug-ins by the plug-in, and dimensions are rebuilt from their settings. If several
/// objects are selected, or the spec is invalid, it edits the selected dimensions or the defaults of the
/// current dimension tool.
void ModalEdit(TGPtr<TGDB> db, const TGObjectSpec& object);

/// Lets the user edit a text in place, within the current undo step. `leader` is the group that contains the
/// text, or invalid. If the text is left empty, it is deleted and its leader ungrouped.
void EditText(TGPtr<TGDB> db, const TGObjectSpec& text, const TGObjectSpec& leader, long caret = 0);
/// The same for the text at a point, even in a group, with the caret at the point. Takes one undo step, or
/// none if the text does not change.
void EditTextAt(TGPtr<TGDB> db, const TGPoint& point);
/// The same for a single text, or for the text that a leader or a balloon has at the point. Without a point,
/// the caret is at the start.
void EditTextOf(TGPtr<TGDB> db, const TGObjectSpec& object, const std::optional<TGPoint>& point = {});
/// The same for the text that has these bounds before its rotation. It must have been open a moment ago: the
/// user is not asked again, and the editor knows the position of the caret.
void GoOnWithText(TGPtr<TGDB> db, const TGRect& bounds);

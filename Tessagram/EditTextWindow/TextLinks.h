#pragma once

class EditedText;
class QMenu;

// Links in the text that is being edited.

/// Whether characters are selected, or the caret is in a link.
bool CanEditLink(const EditedText& text);
/// Asks for the address of the selected characters, or of the link at the caret. One undo step.
void EditLink(EditedText& text);

/// Adds an item that opens the link at the position, if there is one. There is no other way to open a link.
void AddLinkItem(QMenu& menu, const EditedText& text, int position);

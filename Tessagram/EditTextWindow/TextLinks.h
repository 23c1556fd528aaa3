#pragma once

class EditedText;
class QMenu;

// Links in a text that is edited.

/// Words are selected, or the caret is in a link.
bool CanEditLink(const EditedText& text);
/// Asks where these words lead, or that link. One undo step.
void EditLink(EditedText& text);

/// For the link at the position, if there is one. Nothing else opens a link.
void AddLinkItem(QMenu& menu, const EditedText& text, int position);

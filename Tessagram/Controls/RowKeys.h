#pragma once

class QAbstractItemView;

/// After a click on a row, the arrow keys choose another row, F2 renames it, and Delete does nothing, until
/// the pointer leaves the list. The canvas keeps the keyboard focus, and gets all other keys.
void LetKeysChooseRows(QAbstractItemView& list);

#pragma once

#include "Tessagramdb/Commands/TGCommandTarget.h"

/// The Edit menu for the single-line text field with the keyboard focus. Undo and Redo go to the document if
/// the field has nothing to undo or redo.
class TextFieldCommands : public TGCommandTarget
{
public:
    Answer validateUserInterfaceItem(qint64 command) override;
    void performCommand(qint64 command) override;
};

#pragma once

#include "Tessagramdb/Commands/TGCommandTarget.h"

/// The Edit menu for the one-line field that has the keyboard, if one has. What the field has nothing to undo
/// or redo for is left to the document.
class TextFieldCommands : public TGCommandTarget
{
public:
    Answer validateUserInterfaceItem(qint64 command) override;
    void performCommand(qint64 command) override;
};

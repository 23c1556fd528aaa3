#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Commands/TGCommandTarget.h"

class EditedText;
class TGDB;

/// Handles the menus while a text is edited. Clipboard and undo commands apply to the text. Saving, printing
/// and closing interrupt the edit. View commands stay available, and commands that would change the drawing
/// are disabled.
class EditorCommands : public TGCommandTarget
{
public:
    EditorCommands(EditedText& text, TGPtr<TGDB> db) : mText(text), mDB(db) {}

    Answer validateUserInterfaceItem(qint64 command) override;
    void performCommand(qint64 command) override;

private:
    EditedText& mText;
    TGPtr<TGDB> mDB;
};

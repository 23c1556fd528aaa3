#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Commands/TGCommandTarget.h"

class EditedText;
class TGDB;

/// The menus while a text is edited. The clipboard and undo serve the text; saving, printing and closing
/// interrupt the edit; the view can be changed; whatever would change the drawing is off.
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

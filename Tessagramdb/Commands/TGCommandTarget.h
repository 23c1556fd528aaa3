#pragma once

#include <QtGlobal>

/// Whoever has a say in menu commands before the document does. They are asked in this order, both to enable
/// a command and to run it: the text editor that is running, the active tool, the widget with the keyboard
/// and those that hold it. A tool or a pane only has to derive from this.
class TGCommandTarget
{
public:
    enum class Answer { notMine, disabled, enabled, enabledAndChecked };

    virtual ~TGCommandTarget();

    /// Of the number of a menu command.
    virtual Answer validateUserInterfaceItem(qint64 command) = 0;
    /// Only for what it has just answered as enabled.
    virtual void performCommand(qint64 command) = 0;

    /// Null while no text is edited.
    static TGCommandTarget* TextEditor();
    static void SetTextEditor(TGCommandTarget* editor);
};

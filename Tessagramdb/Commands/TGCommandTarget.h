#pragma once

#include <QtGlobal>

/// An object that can handle menu commands before the document does. These targets are asked in this order,
/// both to enable a command and to run it: the active text editor, the current tool, the widget with the
/// keyboard focus and its parents. A tool or a pane only has to derive from this class.
class TGCommandTarget
{
public:
    enum class Answer { notMine, disabled, enabled, enabledAndChecked };

    virtual ~TGCommandTarget();

    /// `command` is the number of a menu command.
    virtual Answer validateUserInterfaceItem(qint64 command) = 0;
    /// Only called for a command that validateUserInterfaceItem() has just enabled.
    virtual void performCommand(qint64 command) = 0;

    /// Null while no text is being edited.
    static TGCommandTarget* TextEditor();
    static void SetTextEditor(TGCommandTarget* editor);
};

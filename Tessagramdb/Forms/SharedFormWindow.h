#pragma once

#include "Tessagramdb/Forms/Form.h"

#include <QDialog>
#include <QPointer>

/// A form in a window that exists only once, stays open while the user draws, and stores every change
/// immediately. A subclass adds its rows in its constructor (see Form.h). To open it:
///
///     SharedFormWindow::sharedDialog<TGAttachOptionsWindow>().showWindow();
class SharedFormWindow : public QDialog, public Form
{
public:
    /// Created by the first call. It exists until the program ends.
    template <typename Window>
    static Window& sharedDialog()
    {
        static QPointer<Window> window;
        if (!window)
            KeepUntilTheEnd(window = new Window);
        return *window;
    }

    /// Shows the window in front, at its last position.
    void showWindow();

    /// Whether the window keeps all key commands for itself. Only those to close it or to quit the program
    /// then have an effect behind it.
    virtual bool keepsKeys() const { return false; }

protected:
    /// The name of the window is also the name of its string table, and the key under which its position on
    /// the screen is stored.
    SharedFormWindow(const QString& windowName, const QString& title, Arrangement arrangement = Rows);

    /// Adds the button as the last row, with the outlet name "ok".
    void AddCloseButton();

    void keyPressEvent(QKeyEvent* event) override;
    void hideEvent(QHideEvent* event) override;

private:
    static void KeepUntilTheEnd(SharedFormWindow* window);
};

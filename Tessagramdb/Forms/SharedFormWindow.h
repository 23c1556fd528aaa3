#pragma once

#include "Tessagramdb/Forms/Form.h"

#include <QDialog>
#include <QPointer>

/// A form in a window that exists once, stays open while the user draws, and stores every change at once. A
/// subclass adds its rows in its constructor (see Form.h), and is opened by
///
///     SharedFormWindow::sharedDialog<TGAttachOptionsWindow>().showWindow();
class SharedFormWindow : public QDialog, public Form
{
public:
    /// Made at the first call; it lives until the program ends.
    template <typename Window>
    static Window& sharedDialog()
    {
        static QPointer<Window> window;
        if (!window)
            KeepUntilTheEnd(window = new Window);
        return *window;
    }

    /// Shows it in front, where it was left.
    void showWindow();

    /// Whether its keys are meant for it alone: no other command than to close or to quit reaches the drawing
    /// behind it.
    virtual bool keepsKeys() const { return false; }

protected:
    /// The window's name is that of its string table; its place on the screen is remembered by it.
    SharedFormWindow(const QString& windowName, const QString& title, Arrangement arrangement = Rows);

    /// As the last row, with the outlet name "ok".
    void AddCloseButton();

    void keyPressEvent(QKeyEvent* event) override;
    void hideEvent(QHideEvent* event) override;

private:
    static void KeepUntilTheEnd(SharedFormWindow* window);
};

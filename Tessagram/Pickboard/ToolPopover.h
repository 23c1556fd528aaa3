#pragma once

#include <QFrame>
#include <QPushButton>

#include <memory>

/// A tool's options beside its cell in the palette. Closes when the user clicks elsewhere or presses Escape.
/// Closing posts the notification for a changed tool, so that other views update their options.
class ToolPopover : public QFrame
{
public:
    static void showBeside(QWidget& cell, const QString& title, std::unique_ptr<QWidget> options);

protected:
    void resizeEvent(QResizeEvent* event) override;
    void closeEvent(QCloseEvent* event) override;

private:
    ToolPopover(QWidget& cell, const QString& title, std::unique_ptr<QWidget> options);
};

/// Closes the popover that contains it.
class TGPopoverCloseButton : public QPushButton
{
public:
    explicit TGPopoverCloseButton(const QString& title, QWidget* parent = nullptr);

    void closePopover();
};

#pragma once

#include <QFrame>
#include <QPushButton>

#include <memory>

/// A tool's options beside its cell in the palette. It goes away at a click elsewhere or at Escape, and then
/// announces the tool once more, so that other views of the same options are read again.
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

/// Closes the popover that it lies in.
class TGPopoverCloseButton : public QPushButton
{
public:
    explicit TGPopoverCloseButton(const QString& title, QWidget* parent = nullptr);

    void closePopover();
};

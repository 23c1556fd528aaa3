#pragma once

#include <QLabel>
#include <QScrollArea>

#include <memory>

class QGridLayout;

/// Holds one strip of options. One that is wider than the window scrolls, and does not widen it.
class TGToolSettingsViewController : public QScrollArea
{
public:
    TGToolSettingsViewController();

    /// In the place of the one before; null for none.
    void addToolSettingsView(std::unique_ptr<QWidget> view);

    /// As wide as the options, which may change.
    QSize sizeHint() const override;
    QSize minimumSizeHint() const override { return {0, 0}; }

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    /// Keys that the options leave are commands.
    void keyPressEvent(QKeyEvent* event) override;
};

/// A text that gives way to all that stands beside it. Where it is too long for one line it takes two,
/// somewhat smaller. It shows as much as it has room for, and nothing where that would say nothing.
class PromptLabel : public QLabel
{
public:
    explicit PromptLabel(const QString& outlet);

    void setPrompt(const QString& text);
    QSize minimumSizeHint() const override { return {0, QLabel::minimumSizeHint().height()}; }

protected:
    void paintEvent(QPaintEvent* event) override;
};

/// The strip above the canvas: the name of the current tool, its options, and behind them what the next click
/// does. A window that is narrow for its letters has this in a line of its own. The height is the same for
/// all tools.
class TGHorizontalInspectorView : public QWidget
{
public:
    TGHorizontalInspectorView();

    QString name() const;
    void setName(const QString& name);
    QString prompt() const { return mPrompt->text(); }
    void setPrompt(const QString& text) { mPrompt->setPrompt(text); }

    /// In the place of the one before; null for none.
    void addInspectorView(std::unique_ptr<QWidget> view) { mBodyView->addToolSettingsView(std::move(view)); }
    QWidget* controllerForContainedView() const { return mBodyView->widget(); }
    /// Puts the keyboard into the options. False when none of them takes it.
    bool becomeKeyResponder();

    QSize sizeHint() const override;

protected:
    void resizeEvent(QResizeEvent* event) override;
    void paintEvent(QPaintEvent* event) override;

private:
    /// By the width of the window, which is known before the first layout.
    bool promptNeedsOwnLine() const;

    QGridLayout* const mGrid;
    QLabel* const mInspectorTitle;
    TGToolSettingsViewController* const mBodyView;
    PromptLabel* const mPrompt;
    bool mPromptHasOwnLine = false;
};

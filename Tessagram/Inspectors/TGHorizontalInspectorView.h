#pragma once

#include <QLabel>
#include <QScrollArea>

#include <memory>

class QGridLayout;

/// Contains the options of a tool. If they are wider than the window, they scroll instead of widening it.
class TGToolSettingsViewController : public QScrollArea
{
public:
    TGToolSettingsViewController();

    /// Replaces the previous view; null removes it.
    void addToolSettingsView(std::unique_ptr<QWidget> view);

    /// The width of the options, which can change.
    QSize sizeHint() const override;
    QSize minimumSizeHint() const override { return {0, 0}; }

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    /// Keys that the options ignore are key commands.
    void keyPressEvent(QKeyEvent* event) override;
};

/// A text that leaves room for everything beside it. If it is too long for one line, it uses two, with
/// slightly smaller letters, or has narrower letters if there is no room for two. It is shortened to fit, or
/// hidden if too little would remain.
class PromptLabel : public QLabel
{
public:
    explicit PromptLabel(const QString& outlet);

    void setPrompt(const QString& text);
    QSize minimumSizeHint() const override { return {0, QLabel::minimumSizeHint().height()}; }

protected:
    void paintEvent(QPaintEvent* event) override;
};

/// The Tool Settings above the canvas: the name of the current tool, its options, and a prompt that tells
/// what the next click does. If the window is narrow for the font size, the prompt has one or two lines of
/// its own. The height is the same for all tools.
class TGHorizontalInspectorView : public QWidget
{
public:
    TGHorizontalInspectorView();

    QString name() const;
    void setName(const QString& name);
    QString prompt() const { return mPrompt->text(); }
    void setPrompt(const QString& text) { mPrompt->setPrompt(text); }

    /// Replaces the previous view; null removes it.
    void addInspectorView(std::unique_ptr<QWidget> view) { mBodyView->addToolSettingsView(std::move(view)); }
    QWidget* controllerForContainedView() const { return mBodyView->widget(); }
    /// Moves the keyboard focus to the options. Returns false if none of them accepts it.
    bool becomeKeyResponder();

    QSize sizeHint() const override;

protected:
    void resizeEvent(QResizeEvent* event) override;
    void paintEvent(QPaintEvent* event) override;

private:
    /// Depends on the width of the window, which is known before the first layout.
    int ownLinesOfPrompt() const;

    QGridLayout* const mGrid;
    QLabel* const mInspectorTitle;
    TGToolSettingsViewController* const mBodyView;
    PromptLabel* const mPrompt;
    int mOwnLinesOfPrompt = 0;
};

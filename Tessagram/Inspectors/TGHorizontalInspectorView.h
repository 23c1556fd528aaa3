#pragma once

#include <QScrollArea>

#include <memory>

class QLabel;

/// Holds one strip of options. One that is wider than the window scrolls, and does not widen it.
class TGToolSettingsViewController : public QScrollArea
{
public:
    TGToolSettingsViewController();

    /// In the place of the one before; null for none.
    void addToolSettingsView(std::unique_ptr<QWidget> view);

protected:
    void wheelEvent(QWheelEvent* event) override;
    /// Keys that the options leave are commands.
    void keyPressEvent(QKeyEvent* event) override;
};

/// The strip above the canvas: the name of the current tool, and its options. It keeps its height.
class TGHorizontalInspectorView : public QWidget
{
public:
    TGHorizontalInspectorView();

    QString name() const;
    void setName(const QString& name);

    /// In the place of the one before; null for none.
    void addInspectorView(std::unique_ptr<QWidget> view) { mBodyView->addToolSettingsView(std::move(view)); }
    QWidget* controllerForContainedView() const { return mBodyView->widget(); }
    /// Puts the keyboard into the options. False when none of them takes it.
    bool becomeKeyResponder();

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    QLabel* const mInspectorTitle;
    TGToolSettingsViewController* const mBodyView;
};

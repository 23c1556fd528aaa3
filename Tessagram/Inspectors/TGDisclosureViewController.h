#pragma once

#include <QWidget>

class QLabel;
class QToolButton;

/// The header of an inspector: its title between two buttons, which are hidden unless they are used.
class TGInspectorHeaderView : public QWidget
{
public:
    TGInspectorHeaderView();

    QToolButton* disclosureButton() const { return mDisclosureButton; }
    QLabel* headerTitle() const { return mHeaderTitle; }
    QToolButton* tearOffButton() const { return mTearOffButton; }

protected:
    void paintEvent(QPaintEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;

private:
    QToolButton* const mDisclosureButton;
    QLabel* const mHeaderTitle;
    QToolButton* const mTearOffButton;
};

/// A section with a header that opens and closes it.
class TGDisclosureViewController : public QWidget
{
public:
    TGDisclosureViewController();

    TGInspectorHeaderView* headerView() const { return mHeaderView; }
    void setTitle(const QString& title);
    /// Takes ownership, and deletes the previous view.
    void setDisclosedView(QWidget* view);

    bool disclosureIsClosed() const;
    void setDisclosureIsClosed(bool closed);
    void toggleDisclosure() { setDisclosureIsClosed(!disclosureIsClosed()); }

private:
    TGInspectorHeaderView* const mHeaderView;
    QWidget* const mBodyView;
    QWidget* mDisclosedView = nullptr;
};

#pragma once

#include <QScrollArea>

#include <vector>

class InspectorWrapper;
class QBoxLayout;

/// The content of a sidebar tab: inspectors below each other, which scroll if necessary. An inspector that
/// can't be collapsed gets all the remaining height. The inspector that last contained the pointer keeps its
/// position on the screen when another selection changes the height of those above it.
class InspectorViewController : public QScrollArea
{
public:
    InspectorViewController();

    /// Takes ownership.
    void addController(InspectorWrapper* wrapper);
    const std::vector<InspectorWrapper*>& controllers() const { return mControllers; }
    void scrollToTop();
    void reveal(InspectorWrapper& wrapper);

    QSize minimumSizeHint() const override;

protected:
    bool event(QEvent* event) override;
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    void noteInUse(const QWidget* wrapper);

    QBoxLayout* mStackView;
    std::vector<InspectorWrapper*> mControllers;
    const QWidget* mInUse = nullptr;
    int mPlaceInView = 0;
};

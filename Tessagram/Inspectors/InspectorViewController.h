#pragma once

#include <QScrollArea>

#include <vector>

class InspectorWrapper;
class QBoxLayout;

/// What a tab of the sidebar shows: inspectors one below the other, which scroll when they need more height
/// than there is. One that cannot be collapsed gets all that is left. The one that the pointer was in last
/// keeps its place when another selection makes those above it taller.
class InspectorViewController : public QScrollArea
{
public:
    InspectorViewController();

    /// Takes it over.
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

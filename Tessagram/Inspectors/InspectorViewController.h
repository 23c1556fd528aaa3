#pragma once

#include <QScrollArea>

#include <vector>

class InspectorWrapper;
class QBoxLayout;

/// What a tab of the sidebar shows: inspectors one below the other, which scroll when they need more height
/// than there is. One that cannot be collapsed gets all that is left.
class InspectorViewController : public QScrollArea
{
public:
    InspectorViewController();

    /// Takes it over.
    void addController(InspectorWrapper* wrapper);
    const std::vector<InspectorWrapper*>& controllers() const { return mControllers; }
    void scrollToTop();

    QSize minimumSizeHint() const override;

protected:
    bool event(QEvent* event) override;

private:
    QBoxLayout* mStackView;
    std::vector<InspectorWrapper*> mControllers;
};

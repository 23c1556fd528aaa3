#pragma once

#include "Platform/Input/EventMonitor.h"
#include "Tessagram/Pickboard/TGPickboardWindow.h"

#include <memory>

class TGObjectInspectorView;
struct InspectorKind;

/// The window of an inspector that floats. It keeps the keyboard only while the user types in it.
class TGSettingsViewWindow : public TGFloatWindow
{
public:
    /// Where the last one of that kind was left.
    TGSettingsViewWindow(const InspectorKind& kind, std::unique_ptr<TGObjectInspectorView> controller);

    QString uuid() const;
    TGObjectInspectorView& controller() const { return *mController; }

protected:
    bool event(QEvent* event) override;
    void closeEvent(QCloseEvent* event) override;

private:
    void restoreFrame();
    void giveKeyboardBack();

    const InspectorKind& mKind;
    TGObjectInspectorView* const mController; ///< a child
    const Platform::EventMonitor mClickMonitor;
};

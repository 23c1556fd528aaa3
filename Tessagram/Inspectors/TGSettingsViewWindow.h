#pragma once

#include "Platform/Input/EventMonitor.h"
#include "Tessagram/Pickboard/TGPickboardWindow.h"

#include <memory>

class TGObjectInspectorView;
struct InspectorKind;

/// The window of a floating inspector. It keeps the keyboard focus only while the user types in it.
class TGSettingsViewWindow : public TGFloatWindow
{
public:
    /// Opens where the last window of that kind was.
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
    TGObjectInspectorView* const mController; ///< owned as a child widget
    const Platform::EventMonitor mClickMonitor;
};

#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGRect.h"

#include <QString>

class TGStreamBase;

/// A view of a drawing that the user can return to.
class ViewRec
{
public:
    ViewRec() = default;
    explicit ViewRec(const QString& name) : mName(name) {}

    const QString& Name() const { return mName; }
    void SetName(const QString& name) { mName = name; }
    /// The point in the top left corner.
    const TGPoint& Origin() const { return mOrigin; }
    void SetOrigin(const TGPoint& origin) { mOrigin = origin; }
    /// 0 if the view was never set.
    double Zoom() const { return mZoom; }
    void SetZoom(double zoom) { mZoom = zoom; }
    const TGRect& FocusRect() const { return mFocusRect; }
    void SetFocusRect(const TGRect& rect) { mFocusRect = rect; }

    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);

private:
    double mZoom = 0;
    TGPoint mOrigin;
    TGRect mFocusRect;
    QString mName = QStringLiteral("Untitled");
};

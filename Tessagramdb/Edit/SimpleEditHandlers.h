#pragma once

#include "Tessagramdb/Edit/TGToolFieldsEditHandler.h"

// Edit handlers with a few values of their own. The constructors take a title, the drawing, and the tool or
// its delegate.

/// A point typed as X and Y. The next point starts without these values.
class TGPtEditHandler : public TGToolFieldsEditHandler
{
public:
    using TGToolFieldsEditHandler::Reset;
    using TGToolFieldsEditHandler::TGToolFieldsEditHandler;

    void Reset() override { ReleaseTypedValues(); }
    void AcquiredPointNotification() override;
    void Track() override { mPoint = ApplyEditFilter(trackPt()); }
    TGPoint ApplyEditFilter(const TGPoint& point) override;
    bool EditFull() override { return mXLocked && mYLocked; }
    void Enter() override { EnterPointAndGoOn(); }

protected:
    std::vector<ToolField> ToolFields() override;

private:
    TGPoint mPoint;
    bool mXLocked = false;
    bool mYLocked = false;
};

/// The meaning of the distance from the last point to the tracked one.
enum class TGCircleToolMode : int { radius = 0, diameter = 1 };

/// A circle, typed as its radius or its diameter.
class TGRadiusEditHandler : public TGToolFieldsEditHandler
{
public:
    TGRadiusEditHandler(const QString& title, TGPtr<TGDB> db, TGToolLink link, TGCircleToolMode mode,
                        bool altTakesOther = false)
        : TGToolFieldsEditHandler(title, db, link), mMode(mode), mAltTakesOther(altTakesOther)
    {
    }

    void ControlTextDidChange(unsigned long field) override;
    void Track() override;
    TGPoint ApplyEditFilter(const TGPoint& point) override;
    bool EditFull() override { return mRadiusLocked || mDiameterLocked; }
    void Enter() override { enterNewMousePt(); }

protected:
    std::vector<ToolField> ToolFields() override;
    std::optional<Measures> StandardMeasures() override;

private:
    TGPoint LastPoint() const { return pointAtIndex(pts().size() - 1); }
    double RadiiTracked() const;

    TGCircleToolMode mMode;
    bool mAltTakesOther; ///< while Alt is held, the other mode applies
    double mRadius = 0;
    double mShownDiameter = 0;
    bool mRadiusLocked = false;
    bool mDiameterLocked = false;
};

/// Keeps a typed radius, but does not constrain points.
class TGRegularPolygonEditHandler : public TGToolFieldsEditHandler
{
public:
    using TGToolFieldsEditHandler::TGToolFieldsEditHandler;

    void AcquiredPointNotification() override { mPointAcquired |= !pts().empty(); }
    TGPoint ApplyEditFilter(const TGPoint& point) override;
    bool EditFull() override { return mPointAcquired; }
    void Enter() override;
    void Escape() override { cancelEditing(); }

protected:
    std::vector<ToolField> ToolFields() override { return {{u"Radius:"_qs, kLengthUnit, mRadius, nullptr}}; }

private:
    bool mPointAcquired = false;
    double mRadius = 0;
};

/// For tools without values to type. The edit bar is empty.
class TGNullEditHandler : public TGToolDelegateEditHandler
{
public:
    using TGToolDelegateEditHandler::TGToolDelegateEditHandler;

    void SetLabels() override { ClearFields(); }
    void ValuesToDialog() override {}
    void ValuesFromDialog() override {}
};

#pragma once

#include "TessagramPro/Typing/FernEdit.h"

// Edit bars whose fields depend on each other: when the user leaves a changed field, the others are updated.
// Each class also works with every set-up of FernEdit, but the fields are then independent. An edit always
// sets its result. If the user cancels or types nothing, the result is exactly the original value.

/// Names the two deltas.
enum aTwoPtDeltaType { kDeltaXY = 0, kDeltaZX = 1, kDeltaZY = 2 };

/// Length, angle and the two deltas from one point to another.
class FernTwoPtEdit : public FernEdit
{
public:
    using FernEdit::FernEdit;

    void SetUpTwoPtsDXDY(const QString& title, aTwoPtDeltaType deltas = kDeltaXY);
    void ShowTwoPtsDXDY(const TGPoint& start, const TGPoint& end);
    bool EditTwoPtsDXDY(TGPoint start, TGPoint end, TGPoint& result);
};

/// An arc's angle and the length along it.
class FernArcEdit : public FernEdit
{
public:
    using FernEdit::FernEdit;

    void SetUpArc(const QString& title);
    void ShowArc(double angle, double length);
    /// The angle is the negative sweep of the arc.
    bool EditArc(const TGObject& arc, double& angle);
};

class FernExtArcEdit : public FernEdit
{
public:
    using FernEdit::FernEdit;

    void SetUpRadArcAngCLgth(const QString& title);
    void ShowRadArcAngCLgth(double radius, double sweep, double length);
    bool EditRadArcAngCLgth(double& radius, double& sweep, double& length);
};

/// The height of an arc above its chord.
class FernArcChordEdit : public FernEdit
{
public:
    using FernEdit::FernEdit;

    void SetUpArcChord(const QString& title);
    /// If the user types a new height (see EditHeight), moves `through` so that it is above the center of the
    /// chord.
    bool EditArcChord(const TGObject& arc, const TGPoint& chordStart, const TGPoint& chordEnd,
                      TGPoint& through);
};

/// The distance of the current point from the base, in percent of the distance of the reference point.
class FernEditScale : public FernEdit
{
public:
    using FernEdit::FernEdit;

    void SetUpScale(const QString& title) { SetUpFields(title, 1); }
    void SetUpScaleLength(const QString& title) { SetUpFields(title, 2); }
    void SetUpScaleLengthAngle(const QString& title) { SetUpFields(title, 3); }

    // These all do the same. The set-up determines which values have a field.
    void ShowScale(const TGPoint& base, const TGPoint& reference, const TGPoint& current);
    bool EditScale(const TGPoint& base, const TGPoint& reference, TGPoint& current);
    void ShowScaleLength(const TGPoint& base, const TGPoint& reference, const TGPoint& current)
    {
        ShowScale(base, reference, current);
    }
    bool EditScaleLength(const TGPoint& base, const TGPoint& reference, TGPoint& current)
    {
        return EditScale(base, reference, current);
    }
    void ShowScaleLengthAngle(const TGPoint& base, const TGPoint& reference, const TGPoint& current)
    {
        ShowScale(base, reference, current);
    }
    bool EditScaleLengthAngle(const TGPoint& base, const TGPoint& reference, TGPoint& current)
    {
        return EditScale(base, reference, current);
    }

private:
    void SetUpFields(const QString& title, size_t count);
};

/// The angle between things that fill a circle, and their number.
class FernCompleteCircleEdit : public FernEdit
{
public:
    using FernEdit::FernEdit;

    void SetUpAngleInt(const QString& title);
    void ShowAngleInt(double angle, short number);
    /// The accepted angle divides the circle evenly.
    bool EditAngleInt(double& angle);
};

/// Finds how many copies fill the circle in addition to the original. Returns 0 for no angle, and for more
/// than 1501 copies.
void AngleToCompleteCircleDups(double angle, short& copies);
/// Finds the next greater angle that divides the circle evenly, with the same sign.
void RoundOffCompleteCircleAngle(double& angle);

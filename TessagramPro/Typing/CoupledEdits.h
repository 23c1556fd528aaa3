#pragma once

#include "TessagramPro/Typing/FernEdit.h"

// Edit bars whose fields depend on each other: when the user leaves a changed one, the others follow. Each
// also serves with every set-up of FernEdit, and is not coupled then. An edit always gives its result: after
// a cancel, and when nothing was typed, exactly what was offered.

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
    /// The angle is minus the arc's sweep.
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

/// An arc's height over its chord.
class FernArcChordEdit : public FernEdit
{
public:
    using FernEdit::FernEdit;

    void SetUpArcChord(const QString& title);
    /// A new height (EditHeight) puts `through` over the chord's middle.
    bool EditArcChord(const TGObject& arc, const TGPoint& chordStart, const TGPoint& chordEnd,
                      TGPoint& through);
};

/// How far the current point is from the base, in percent of how far the reference is.
class FernEditScale : public FernEdit
{
public:
    using FernEdit::FernEdit;

    void SetUpScale(const QString& title) { SetUpFields(title, 1); }
    void SetUpScaleLength(const QString& title) { SetUpFields(title, 2); }
    void SetUpScaleLengthAngle(const QString& title) { SetUpFields(title, 3); }

    // Whichever of these is called, the set-up says which values have a field.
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

/// The step of things that fill a circle, and their number.
class FernCompleteCircleEdit : public FernEdit
{
public:
    using FernEdit::FernEdit;

    void SetUpAngleInt(const QString& title);
    void ShowAngleInt(double angle, short number);
    /// The accepted angle divides the circle.
    bool EditAngleInt(double& angle);
};

/// How many copies fill the circle beside the original; 0 for no angle and for more than 1501.
void AngleToCompleteCircleDups(double angle, short& copies);
/// The next greater angle that divides the circle, with the same sign.
void RoundOffCompleteCircleAngle(double& angle);

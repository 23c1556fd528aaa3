#pragma once

#include "TessagramPro/Tools/Freehand/BrushOutline.h"
#include "TessagramPro/Tools/Freehand/SketchSettings.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QPainterPath>

#include <span>

class FeedbackTarget;

/// What a tablet tells of the pen. With a mouse the pressure is 1.
struct PenState
{
    bool isPen = false;
    double pressure = 1;
    double angle = 0;
};

/// Records a stroke, and makes an object of it with the brush of the settings.
class BrushStroke
{
public:
    explicit BrushStroke(const aSketchRec& settings) : mSet(settings) {}

    /// Points closer than that to the last one take its place.
    void Add(TGPoint point, const PenState& pen, double closest);
    TGObject Object() const;
    /// The same to look at while it grows, which is quick.
    void Draw(const FeedbackTarget& target);

    /// For Along, those of another stroke.
    void TakePressures(const BrushStroke& other) { mSamples = other.mSamples; }
    /// The same brush round an object, with the pressures run to and fro along its outline. An
    /// empty object for what it cannot follow, or what is too small.
    TGObject Along(const TGObject& object) const;

private:
    struct Sample
    {
        TGPoint point;
        PenState pen;
        double length; ///< along the stroke
    };

    /// What of a growing stroke stays as it is.
    struct Settled
    {
        Settled(const BrushNib& nib) : sweep(nib) { pieces.setFillRule(Qt::WindingFill); }

        BrushSweep sweep;
        QPainterPath pieces;
        size_t count = 0; ///< of its samples
    };

    double RadiusAt(double pressure) const;
    double AngleOf(const PenState& pen) const;
    PenState PenAt(double length) const;
    std::vector<Sample> Finished() const;
    /// As a curve that may miss the hand's way by as much as the settings allow.
    std::vector<Sample> Smoothed(const std::vector<Sample>& samples) const;
    BrushNib NibFor(const std::vector<Sample>& samples) const;
    BrushSample Held(const Sample& sample) const;
    std::vector<BrushSample> Held(std::span<const Sample> samples) const;
    TGObject Painted(const std::vector<Sample>& samples, const TGObject& look) const;
    TGObject LineOf(const std::vector<Sample>& samples, const TGObject& look) const;
    TGObject Along(const std::vector<TGPoint>& path, bool closed, const TGObject& look) const;

    const aSketchRec mSet;
    std::vector<Sample> mSamples;
    std::optional<Settled> mSettled;
};

#pragma once

#include "TessagramPro/Tools/Freehand/BrushOutline.h"
#include "TessagramPro/Tools/Freehand/SketchSettings.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QPainterPath>

#include <span>

class FeedbackTarget;

/// The state of a tablet's pen. With a mouse, the pressure is 1.
struct PenState
{
    bool hasTilt = false; ///< whether `angle` is known
    double pressure = 1;
    double angle = 0;
};

/// The areas that a growing stroke covers.
struct BrushInk
{
    std::vector<QPainterPath> dry; ///< parts that later samples can't change
    QPainterPath wet;
};
/// Paints the ink in the color of the tool's pen.
void DrawInk(const FeedbackTarget& target, const QPainterPath& ink);

/// Records a stroke, and converts it to an object with the brush in the settings.
class BrushStroke
{
public:
    /// Smoothing depends on the zoom at which the stroke is drawn.
    explicit BrushStroke(const aSketchRec& settings, double zoom = 1) : mSet(settings), mZoom(zoom) {}

    /// Adds a point. Replaces the last one if the new one is closer than `closest` to the point before that.
    void Add(TGPoint point, const PenState& pen, double closest);
    TGObject Object() const;
    /// Returns the same stroke for feedback while drawing. Each call takes the same time, however long the
    /// stroke is. Not for brushes that draw lines.
    const BrushInk& Ink();
    bool IsLine() const { return mSet.CurrentBrush().IsLineType(); }

    /// Copies the samples of another stroke, for Along.
    void TakeHand(const BrushStroke& other) { mSamples = other.mSamples; }
    /// Redraws the outline of an object with the brush. The pressures of the stroke are repeated along the
    /// outline, forward and backward in turn. A plain line wobbles like the stroke. Returns an empty object
    /// if the object is too small, or can't be redrawn.
    TGObject Along(const TGObject& object) const;

private:
    struct Sample
    {
        TGPoint point;
        PenState pen;
        double length; ///< distance along the stroke
    };

    struct Growth
    {
        Growth(const BrushNib& nib) : sweep(nib) {}

        BrushSweep sweep;
        size_t settled = 0;                       ///< number of samples that later ones don't move
        std::vector<std::vector<TGPoint>> drying; ///< settled areas that are still part of ink.wet
        BrushInk ink;
    };

    double RadiusAt(double pressure) const;
    double AngleOf(const PenState& pen) const;
    PenState PenAt(double length) const;
    std::vector<Sample> Finished() const;
    /// Returns samples on a smooth curve, which may deviate from the stroke by as much as the settings allow.
    std::vector<Sample> Smoothed(const std::vector<Sample>& samples) const;
    BrushNib NibFor(const std::vector<Sample>& samples) const;
    BrushSample Held(const Sample& sample) const;
    std::vector<BrushSample> Held(std::span<const Sample> samples) const;
    TGObject Painted(const std::vector<Sample>& samples, const TGObject& look) const;
    TGObject LineOf(const std::vector<Sample>& samples, const TGObject& look) const;
    TGObject LineAlong(const TGPolygonRef& path, const TGObject& look) const;
    TGObject Along(const std::vector<TGPoint>& path, bool closed, const TGObject& look) const;

    const aSketchRec mSet;
    const double mZoom;
    std::vector<Sample> mSamples;
    std::optional<Growth> mGrowth;
};

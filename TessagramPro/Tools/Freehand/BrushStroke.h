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
    bool hasTilt = false; ///< and so an angle
    double pressure = 1;
    double angle = 0;
};

/// The areas that a growing stroke covers.
struct BrushInk
{
    std::vector<QPainterPath> dry; ///< what cannot change any more, in parts
    QPainterPath wet;
};
/// In the color of the tool's pen.
void DrawInk(const FeedbackTarget& target, const QPainterPath& ink);

/// Records a stroke, and makes an object of it with the brush of the settings.
class BrushStroke
{
public:
    /// How much a stroke is smoothed depends on how large it was drawn.
    explicit BrushStroke(const aSketchRec& settings, double zoom = 1) : mSet(settings), mZoom(zoom) {}

    /// Points closer than that to the last one take its place.
    void Add(TGPoint point, const PenState& pen, double closest);
    TGObject Object() const;
    /// The same to look at while it grows: however long the stroke is, each call costs the same. Not for
    /// brushes that draw lines.
    const BrushInk& Ink();
    bool IsLine() const { return mSet.CurrentBrush().IsLineType(); }

    /// For Along, the pressures and the hand of another stroke.
    void TakeHand(const BrushStroke& other) { mSamples = other.mSamples; }
    /// The same brush round an object, with the pressures run to and fro along its outline. A plain line
    /// strays as the hand did. An empty object for what it cannot follow, or what is too small.
    TGObject Along(const TGObject& object) const;

private:
    struct Sample
    {
        TGPoint point;
        PenState pen;
        double length; ///< along the stroke
    };

    struct Growth
    {
        Growth(const BrushNib& nib) : sweep(nib) {}

        BrushSweep sweep;
        size_t settled = 0;                       ///< samples that no later one moves
        std::vector<std::vector<TGPoint>> drying; ///< settled areas that are still shown as wet
        BrushInk ink;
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
    TGObject LineAlong(const TGPolygonRef& path, const TGObject& look) const;
    TGObject Along(const std::vector<TGPoint>& path, bool closed, const TGObject& look) const;

    const aSketchRec mSet;
    const double mZoom;
    std::vector<Sample> mSamples;
    std::optional<Growth> mGrowth;
};

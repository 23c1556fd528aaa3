#pragma once

#include "Platform/Color.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

#include <QPainterPath>

class TGConstructionItem;
class TGDB;
class TGObject;
class TGStrokeworks;
class TGTool;

/// How the path of a piece of feedback is painted.
struct FeedbackPaint
{
    static FeedbackPaint Pen(const Platform::Color& color, double screenWidth)
    {
        return {color, screenWidth};
    }
    static FeedbackPaint Fill(const Platform::Color& color) { return {color, 0}; }
    /// For marks: moved onto whole pixels.
    FeedbackPaint Crisp() const { return {color, width, true}; }

    Platform::Color color;
    double width = 0; ///< 0 fills
    bool crisp = false;
};

/// Where feedback goes: onto a surface at once, or to a tool, which keeps it as construction items for the
/// canvas. Both show the same picture, and a surface keeps its state. Every function that takes a target is
/// called with `env`, with `tool()`, or with `{db, env}` where the drawing matters: guide lines end at its
/// edges, and references show what its layers say. Without a surface or a tool nothing is shown.
class FeedbackTarget
{
public:
    FeedbackTarget(TGStrokeworks* env) : mEnv(env) {}
    FeedbackTarget(TGPtr<TGDB> db, TGStrokeworks* env) : mDB(db), mEnv(env) {}
    FeedbackTarget(TGTool* tool);

    TGPtr<TGDB> DB() const { return mDB; }
    /// Null for a tool.
    TGStrokeworks* Strokeworks() const { return mEnv; }
    double Zoom() const;
    /// What a pen size of an object measures on screen, and the other way round.
    double ScreenWidthOf(double penSize) const { return penSize * PenScale(); }
    double PenSizeFor(double screenWidth) const { return screenWidth / PenScale(); }

    void Add(const TGConstructionItem& item) const;
    /// As the object looks.
    void Draw(const TGObject& object) const;
    /// Its outline in its own pen.
    void Frame(const TGObject& object) const;
    /// A path in drawing coordinates.
    void Paint(const QPainterPath& path, const FeedbackPaint& paint) const;
    /// A path in units of the screen, with its origin on the point.
    void Mark(const TGPoint& point, const QPainterPath& shape, const FeedbackPaint& paint) const;

private:
    double PenScale() const;

    TGPtr<TGDB> mDB;
    TGStrokeworks* mEnv = nullptr;
    TGTool* mTool = nullptr;
};

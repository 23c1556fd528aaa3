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

/// How a path is painted as feedback.
struct FeedbackPaint
{
    static FeedbackPaint Pen(const Platform::Color& color, double screenWidth)
    {
        return {color, screenWidth};
    }
    static FeedbackPaint Fill(const Platform::Color& color) { return {color, 0}; }
    /// Returns the same paint for marks that must be aligned to whole pixels.
    FeedbackPaint Crisp() const { return {color, width, true}; }

    Platform::Color color;
    double width = 0; ///< 0 fills
    bool crisp = false;
};

/// Where feedback is drawn: either directly with a TGStrokeworks, or by a tool, which stores it as
/// construction items for the canvas. The result looks the same, and the state of the TGStrokeworks does not
/// change. Functions with this parameter can be called with `env`, with `tool()`, or with `{db, env}` if the
/// drawing matters: guide lines end at its edges, and its layers decide which parts of references are
/// visible. If `env` or the tool is null, nothing is drawn.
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
    /// Convert between an object's pen size and its width on screen.
    double ScreenWidthOf(double penSize) const { return penSize * PenScale(); }
    double PenSizeFor(double screenWidth) const { return screenWidth / PenScale(); }

    void Add(const TGConstructionItem& item) const;
    /// Draws the object as it looks in the drawing.
    void Draw(const TGObject& object) const;
    /// Draws the object's outline with its own pen.
    void Frame(const TGObject& object) const;
    /// Paints a path that is given in drawing coordinates.
    void Paint(const QPainterPath& path, const FeedbackPaint& paint) const;
    /// Paints a path that is given in screen units, with its origin at the point.
    void Mark(const TGPoint& point, const QPainterPath& shape, const FeedbackPaint& paint) const;

private:
    double PenScale() const;

    TGPtr<TGDB> mDB;
    TGStrokeworks* mEnv = nullptr;
    TGTool* mTool = nullptr;
};

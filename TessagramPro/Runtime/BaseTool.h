#pragma once

#include "TessagramPro/Feedback/FernBuffer.h"
#include "TessagramPro/Feedback/Protractor.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramPro/Runtime/ToolLoop.h"
#include "Tessagramdb/Commands/TGCommandTarget.h"

#include <functional>
#include <memory>

class FernEdit;
class StLayerOfList;
class TGObject;
class TGObjectList;
enum aDrawFlavor : int;

/// One use of a procedural tool. Its press procedure makes it on the stack and calls ToolDraw, which tracks
/// with mLoop, shows feedback in mBuffer, and places the result. Hover feedback is away meanwhile.
class BaseTool : public TGCommandTarget
{
public:
    explicit BaseTool(TGPtr<TGDB> db);
    ~BaseTool() override;
    BaseTool(const BaseTool&) = delete;
    BaseTool& operator=(const BaseTool&) = delete;

    /// True when something was placed.
    virtual bool ToolDraw(TGPoint click) = 0;

    /// Another tool, a menu command or the end of the window breaks the entry off; the loop then ends as by
    /// Escape. What was placed stays. A tool that collects its work stores it here, and says true.
    virtual bool KeepFinishedWork() { return !mWorking; }
    /// A tool with a history of its own claims Undo and Redo, and whatever else it has a use for.
    Answer validateUserInterfaceItem(qint64) override { return Answer::notMine; }
    void performCommand(qint64) override {}

    // A tool may work in a plane of its own; these lead from there into the drawing, and back.

    virtual void MapPoint(TGPoint&) const {}
    virtual void UnMapPoint(TGPoint&) const {}
    virtual void MapObject(TGObject&) const {}
    virtual void UnMapObject(TGObject&) const {}
    virtual void SetupDrawingEnvironment(const TGPoint& /*start*/) {}

    // Feedback for what is given in the tool's plane.

    /// For the pieces of the protractor.
    ToolPlane Plane() const;
    void DrawAGuideline(TGStrokeworks* env, TGPoint a, TGPoint b) const;
    /// At the line's first point, when `draw` says so.
    virtual void DrawPerpSnapAtA(bool draw, TGStrokeworks* env, const TGLine& line) const;
    virtual void DrawTangSnapAtA(bool draw, TGStrokeworks* env, const TGLine& line) const;
    void FrameObjectAsGuide(TGStrokeworks* env, const TGObject& object) const;
    void DrawProtractor(TGStrokeworks* env, TGPoint center, TGPoint arm, TGPoint pointer,
                        const TGObject& arc) const;
    /// A balloon with an angle in degrees, on the side of `at` that faces away from `from`.
    virtual void ShowAngleTipInfo(TGStrokeworks* env, TGPoint from, TGPoint at, double angle) const;
    virtual void ShowNumberTimesAngleTipInfo(TGStrokeworks* env, TGPoint from, TGPoint at, short count,
                                             double angle) const;

protected:
    enum class Phase { buttonHeld, betweenClicks };
    /// What became of the edit bar in one step.
    enum class Typing { none, accepted, cancelled };
    enum class Ending {
        cancelled,  ///< by Escape, by Enter between the clicks, or in the edit bar
        quickClick, ///< a flick of the button that began nothing
        pointed,    ///< by the release of a drag, or by the second click
        typed,
    };

    /// The gesture of most tools: a drag, or a click, a move and a click. A step scrolls, shows feedback,
    /// takes the next point from mLoop and lets the user type; `start` and `end` are the points that it keeps
    /// up.
    Ending TrackTwoPhases(TGPoint click, const TGPoint& start, const TGPoint& end,
                          const std::function<Typing(Phase)>& step);
    /// One point more: repeats the step until a click or a typed value.
    Ending TrackNextPoint(const std::function<Typing()>& step);
    /// How many steps of the tool's tip are done, so that the strip above the sheet shows the one that is
    /// due. The two procedures above count them; a tool with a loop of its own says it.
    void SetStepsDone(size_t count) const;
    /// Whether button and pointer rest after the press for longer than a quick click takes.
    bool PressPauses(TGPoint click);
    /// Lengths count at the scale of that list's layer, until the entry ends: in previews, read-outs and the
    /// edit bar, and in what is placed. A tool says it once, as soon as its pick tells where the result lies.
    void WorkOn(const TGObjectList& list);
    /// Runs the edit, which answers whether it was accepted, when the user has asked for the edit bar.
    Typing TypeOnTab(const std::function<bool()>& edit);
    /// Whether such a gesture gave a value: it was typed, or the pointer has left its start.
    bool IsMeant(Ending ending, TGPoint start, TGPoint end) const;

    // For tools that turn something (BaseToolRotation.cpp)

    /// From the press on the apex to the end of a first ray, whose angle may be typed.
    Ending TrackRay(TGPoint click, FernEdit& edit, TGPoint& apex, TGPoint& end, bool& shift);
    /// Highlights the arc of a circle at the point until the button is up; false when there is none.
    bool PickCircularArc(TGPoint click, aDrawFlavor highlight, TGPoint& centre, TGObject& arc);

    TGPtr<TGDB> mDB;
    FernBuffer mBuffer;
    ToolLoop mLoop;
    double mPressTime;
    bool mWorking = true;    ///< until something is placed
    bool mIsOneStep = false; ///< of the tip: a stroke or a lasso, whose own clicks do not count

private:
    void CountStep() const;
    Ending TrackUntilClick(const std::function<Typing()>& step);
    std::optional<Ending> EndingByKeys(Typing typing) const;
    void ShowTip(TGStrokeworks* env, TGPoint from, TGPoint at, const QString& text) const;

    BaseTool* mOuterTool = nullptr;
    std::unique_ptr<StLayerOfList> mMeasuredLayer;
    bool mClickIsTyped = false; ///< the first one, so no button is held
    const EditWindowSaver mGenericFields;
    bool mTypingWasCancelled = false;
};

/// A small cross, or with Shift the sign that a click would leave the tool.
void SetBasicDrawingToolCursor();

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

/// One use of a procedural tool. The tool's press procedure creates it on the stack and calls ToolDraw(),
/// which tracks the mouse with mLoop, shows feedback in mBuffer, and places the result in the drawing. Hover
/// feedback is hidden in the meantime.
class BaseTool : public TGCommandTarget
{
public:
    explicit BaseTool(TGPtr<TGDB> db);
    ~BaseTool() override;
    BaseTool(const BaseTool&) = delete;
    BaseTool& operator=(const BaseTool&) = delete;

    /// Returns true if something was placed.
    virtual bool ToolDraw(TGPoint click) = 0;

    /// Called when another tool, a menu command or the closing of the window interrupts the tool. The loop
    /// then ends as if Escape had been pressed, but objects that were already placed stay. A tool that
    /// collects its work must store it here. Returns whether there was anything to keep.
    virtual bool KeepFinishedWork() { return !mWorking; }
    /// A tool with its own history handles Undo and Redo here, and any other menu command that it can use.
    Answer validateUserInterfaceItem(qint64) override { return Answer::notMine; }
    void performCommand(qint64) override {}

    // For a tool that works in a plane of its own: these convert from that plane to the drawing, and back.

    virtual void MapPoint(TGPoint&) const {}
    virtual void UnMapPoint(TGPoint&) const {}
    virtual void MapObject(TGObject&) const {}
    virtual void UnMapObject(TGObject&) const {}
    virtual void SetupDrawingEnvironment(const TGPoint& /*start*/) {}

    // Feedback for points and objects given in the tool's plane.

    /// The tool's plane, as the functions of Protractor.h expect it.
    ToolPlane Plane() const;
    void DrawAGuideline(TGStrokeworks* env, TGPoint a, TGPoint b) const;
    /// Draws the mark at the line's first point if `draw` is true.
    virtual void DrawPerpSnapAtA(bool draw, TGStrokeworks* env, const TGLine& line) const;
    virtual void DrawTangSnapAtA(bool draw, TGStrokeworks* env, const TGLine& line) const;
    void FrameObjectAsGuide(TGStrokeworks* env, const TGObject& object) const;
    void DrawProtractor(TGStrokeworks* env, TGPoint center, TGPoint arm, TGPoint pointer,
                        const TGObject& arc) const;
    /// Shows a balloon with an angle in degrees, on the side of `at` that faces away from `from`.
    virtual void ShowAngleTipInfo(TGStrokeworks* env, TGPoint from, TGPoint at, double angle) const;
    virtual void ShowNumberTimesAngleTipInfo(TGStrokeworks* env, TGPoint from, TGPoint at, short count,
                                             double angle) const;

protected:
    enum class Phase { buttonHeld, betweenClicks };
    /// What the user did in the edit bar during one step.
    enum class Typing { none, accepted, cancelled };
    enum class Ending {
        cancelled,  ///< by Escape, by Enter between the clicks, or in the edit bar
        quickClick, ///< a quick click that started nothing
        pointed,    ///< by releasing the button after a drag, or by the second click
        typed,
    };

    /// Runs the gesture of most tools: either drag, or click, move and click again. `step` is called
    /// repeatedly. It must scroll, show feedback, get the next point from mLoop and let the user type.
    /// `start` and `end` are the points that it updates.
    Ending TrackTwoPhases(TGPoint click, const TGPoint& start, const TGPoint& end,
                          const std::function<Typing(Phase)>& step);
    /// Tracks one more point: repeats the step until a click or a typed value.
    Ending TrackNextPoint(const std::function<Typing()>& step);
    /// Sets how many steps of the tool's tip are done, so that Tool Settings shows the next one. The two
    /// functions above count the steps; a tool with its own loop must call this.
    void SetStepsDone(size_t count) const;
    /// Whether the press pauses before the pointer moves, or lasts longer than almost any click.
    bool PressPauses(TGPoint click);
    /// Makes lengths use the scale of that list's layer until the entry ends: in previews, read-outs and the
    /// edit bar, and for the placed objects. A tool must call this once, as soon as it knows from the clicked
    /// object where the result will go.
    void WorkOn(const TGObjectList& list);
    /// If the user has asked for the edit bar, calls `edit`, which must return whether the typed values were
    /// accepted.
    Typing TypeOnTab(const std::function<bool()>& edit);
    /// Whether a gesture with this ending gave a value: it was typed, or the pointer has left its start.
    bool IsMeant(Ending ending, TGPoint start, TGPoint end) const;

    // For tools that rotate something (BaseToolRotation.cpp)

    /// Tracks from the press on the center to the reference point, whose direction can be typed.
    Ending TrackRay(TGPoint click, FernEdit& edit, TGPoint& apex, TGPoint& end, bool& shift);
    /// Highlights the circular arc at the point until the button is released. Returns false if there is none.
    bool PickCircularArc(TGPoint click, aDrawFlavor highlight, TGPoint& centre, TGObject& arc);

    TGPtr<TGDB> mDB;
    FernBuffer mBuffer;
    ToolLoop mLoop;
    double mPressTime;
    bool mWorking = true;    ///< until something is placed
    bool mIsOneStep = false; ///< the whole gesture is one step of the tip, such as a stroke or a lasso

private:
    void CountStep() const;
    Ending TrackUntilClick(const std::function<Typing()>& step);
    std::optional<Ending> EndingByKeys(Typing typing) const;
    void ShowTip(TGStrokeworks* env, TGPoint from, TGPoint at, const QString& text) const;

    BaseTool* mOuterTool = nullptr;
    std::unique_ptr<StLayerOfList> mMeasuredLayer;
    bool mClickIsTyped = false; ///< the first click was typed, so no button is held
    bool mOnlyClicked = false;  ///< although the user has chosen to draw only by dragging
    const EditWindowSaver mGenericFields;
    bool mTypingWasCancelled = false;
};

/// Shows a small cross or, with Shift held, that a click returns to the Selection Tool.
void SetBasicDrawingToolCursor();

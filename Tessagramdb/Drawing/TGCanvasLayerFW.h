#pragma once

class TGStrokeworks;

/// A layer over the canvas of a drawing in which one caller shows feedback, such as the objects that a tool
/// will create, or snap indicators. Each frame replaces the previous one. The layer is neither saved nor
/// printed.
class TGCanvasLayerFW
{
public:
    enum class Place {
        drawing, ///< in drawing coordinates; the frame moves with the drawing
        window,  ///< in logical pixels from the top left corner of the canvas
    };

    virtual ~TGCanvasLayerFW() = default;

    /// Starts an empty frame of the size of the canvas. Can be called outside paint events. The result is
    /// valid until EndDrawing().
    virtual TGStrokeworks* BeginDrawing(Place place = Place::drawing) = 0;
    /// Continues the frame that is shown. Returns null if the view has changed since then.
    virtual TGStrokeworks* ContinueDrawing() = 0;
    /// Shows the frame.
    virtual void EndDrawing() = 0;
};

#pragma once

class TGStrokeworks;

/// A picture over a drawing's canvas, in which one caller shows feedback: what a tool is about to build,
/// where it snaps. Each frame replaces the one before; nothing of it gets into the drawing or on paper.
class TGCanvasLayerFW
{
public:
    enum class Place {
        drawing, ///< in drawing coordinates; the frame moves with the drawing
        window,  ///< in logical pixels from the canvas's top left corner
    };

    virtual ~TGCanvasLayerFW() = default;

    /// Begins an empty frame as large as the canvas. Drawn outside paint events; valid until EndDrawing.
    virtual TGStrokeworks* BeginDrawing(Place place = Place::drawing) = 0;
    /// Goes on with the frame that is shown. Null when the view has changed since.
    virtual TGStrokeworks* ContinueDrawing() = 0;
    /// Shows the frame.
    virtual void EndDrawing() = 0;
};

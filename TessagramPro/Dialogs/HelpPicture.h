#pragma once

#include "TessagramPro/Dialogs/FernSampleView.h"
#include "TessagramPro/Icons/FernQuartzEnv.h"

class TGObject;

/// Draws the pictures of help windows, in an area of kSize where y increases downward. Angles are in degrees,
/// counterclockwise.
class HelpPicture
{
public:
    static constexpr QSize kSize{440, 190};
    enum Role { original, result };

    explicit HelpPicture(Platform::GraphicsContext* context) : mEnv(context) {}

    /// Draws an asymmetric part, so that a rotation is visible. `corner` is its lower left corner.
    void Figure(TGPoint corner, double angle, Role role);
    void Object(TGObject object, Role role);
    void Line(TGPoint from, TGPoint to, Role role);
    void Guide(TGPoint from, TGPoint to);
    void Angle(TGPoint centre, double start, double sweep);
    /// Marks the point to click in the step with that number.
    void Click(TGPoint point, int step);

    /// For everything else that a picture shows.
    FernQuartzEnv& Env() { return mEnv; }

private:
    FernQuartzEnv mEnv;
};

/// Shows one picture, as large as its bounds allow.
class BaseHelpView : public FernSampleView
{
public:
    explicit BaseHelpView(void (*picture)(HelpPicture&));
};

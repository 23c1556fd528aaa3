#pragma once

#include "TessagramPro/Dialogs/FernSampleView.h"
#include "TessagramPro/Icons/FernQuartzEnv.h"

class TGObject;

/// What the pictures of help windows are drawn with, on a sheet of kSize where y grows down. Angles are
/// degrees, counter-clockwise.
class HelpPicture
{
public:
    static constexpr QSize kSize{440, 190};
    enum Role { original, result };

    explicit HelpPicture(Platform::GraphicsContext* context) : mEnv(context) {}

    /// A lopsided part, so that a turn shows; by its lower left corner.
    void Figure(TGPoint corner, double angle, Role role);
    void Object(TGObject object, Role role);
    void Line(TGPoint from, TGPoint to, Role role);
    void Guide(TGPoint from, TGPoint to);
    void Angle(TGPoint centre, double start, double sweep);
    /// The point of the step with that number.
    void Click(TGPoint point, int step);

    /// For whatever else a page shows.
    FernQuartzEnv& Env() { return mEnv; }

private:
    FernQuartzEnv mEnv;
};

/// Shows one picture, as large as fits its bounds.
class BaseHelpView : public FernSampleView
{
public:
    explicit BaseHelpView(void (*picture)(HelpPicture&));
};

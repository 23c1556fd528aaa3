/*
 * Runs the dialog of the people tool, whose rows are bound directly to the fields of gPeople. A
 * change runs inside Act, and the refresh repaints the sample and the swatches, which read gPeople
 * while they paint. The color is held twice: ColorChoice is the position in the picker, and
 * FillColor is the value that the figures and swatches use, so TakeChosenColor must follow each
 * change of ColorChoice.
 */
#include "TessagramDoorsWindows/People/PeopleToolDialog.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "TessagramDoorsWindows/People/PeopleData.h"
#include "TessagramDoorsWindows/People/PeopleJob.h"
#include "TessagramDoorsWindows/PlugIn.h"
#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Dialogs/FernCoverFlow.h"
#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Icons/FernQuartzEnv.h"

#include <QToolButton>

namespace {

constexpr int kStripWidth = 360;
constexpr double kStripMargin = 12;

/// Shows the next figure in the selected style.
class PeopleView : public FernCoverFlow
{
public:
    // The maximum is the number of styles, not the last index.
    PeopleView() : FernCoverFlow({kStripWidth, 270}) { setMaxX(PeopleRec::NumberStyles()); }

private:
    void drawMyContent() override
    {
        constexpr double kTallestFigure = 1.25;
        // y increases downward, so the figure stands a margin above the strip's control.
        const double ground = CoverFlowRect().top() - kStripMargin;
        // Leaves room for figures up to 1.25 times six feet. With the ground at 212, six feet are
        // 160 points, and the tallest figure is 200 high and ends at the upper margin of 12. This
        // constructor takes no PeopleChance, so the sample isn't mirrored, though the placed
        // figure may be.
        const PeopleJob job(GetPeopleData(), gPeople, (ground - kStripMargin) / kTallestFigure);
        NSDrawItem(job.CreatePerson({bounds().center().x(), ground}));
        DrawCoverFlow();
    }
};

/// Shows the chosen color between its neighbors.
class PeopleColorPicker : public FernCoverFlow
{
public:
    explicit PeopleColorPicker(const QVariantList& colors) : FernCoverFlow({kStripWidth, 86}), mColors(colors)
    {
        setMaxX(short(colors.size()));
    }

private:
    void drawMyContent() override
    {
        constexpr double kPitch = 40, kChosenSize = 36, kOtherSize = 24, kDimmed = 0.3;
        // A width of 360 gives 4 neighbors on each side, and the nine swatches of 40 fill it
        // exactly.
        const int neighbours = int((width() - kPitch) / 2 / kPitch);
        FernQuartzEnv env(Platform::GraphicsContext::Current());
        env.Context()->SetAlpha(isEnabled() ? 1 : kDimmed);
        // Near an end of the list, the places beyond it stay blank. Without colors, the upper
        // limit is -1 and nothing is painted.
        for (int index = std::max(0, getX() - neighbours); index <= std::min(maxX() - 1, getX() + neighbours);
             ++index) {
            const double size = index == getX() ? kChosenSize : kOtherSize;
            QRectF swatch(0, 0, size, size);
            // The chosen color stays in the middle, and the others are placed by their distance
            // from it in the list.
            swatch.moveCenter({bounds().center().x() + (index - getX()) * kPitch, CoverFlowRect().top() / 2});
            RGBColor color;
            GetPeopleRGBColorsFromList(mColors, short(index), color);
            env.SetFillColor(color);
            env.PaintRect(swatch);
        }
        DrawCoverFlow();
    }

    QVariantList mColors;
};

/// Shows the first figure of each group, as large as the button allows.
ButtonFace PeopleBtns()
{
    std::vector<ButtonSegment> segments;
    for (short group = 0; group < kPeopleGroupCount; ++group) {
        // New settings have the index 0 for each group, which selects its first figure whatever
        // gPeople contains.
        PeopleRec first;
        first.TheChoice = group;
        const TGPolygonRef outline =
            PeopleJob(GetPeopleData(), first, 1).CreateButtonImage({}, 1).PolygonRef();
        const auto paint = [outline](FernQuartzEnv env, const QRectF& cell) {
            const QRectF box = outline.Bounds();
            // The painter can run many times, so it scales a copy and leaves the captured outline
            // as it was.
            TGPolygonRef fitted = outline.Copy();
            // Heights below 1, or six feet, count as 1, so that children and pets look smaller
            // than adults. In a cell 40 high, a figure of 0.5 becomes 20 high, and one of 1.25 is
            // reduced to 40. A wide figure is limited by the width of the cell instead.
            fitted.Scale(std::min(cell.width() / box.width(), cell.height() / std::max(1.0, box.height())));
            // The figure stands on the origin, which scaling doesn't move, so this puts its feet
            // at the bottom center of the cell.
            fitted.Offset({cell.center().x(), cell.bottom()});
            env.AddPath(fitted.CreateOutline());
            env.Fill();
        };
        segments.push_back({.tip = kPeopleGroups[group].name, .painter = paint});
    }
    return segments;
}

SegmentedFace SmoothBtns()
{
    // Tips and labels follow the order of PeopleOutline, because the index of the segment becomes
    // SmoothChoice.
    SegmentedFace face = ButtonFace({{u"Polygon, No Simplify"_qs},
                                     {u"Polygon, Simplify Two Times"_qs},
                                     {u"B-Spline, No Simplify"_qs},
                                     {u"B-Spline, Simplify Two Times"_qs}});
    for (const char* label : {"Polygon", "Simple Polygon", "B-Spline", "Simple B-Spline"})
        face.labels << GetLocalizedNSString(label);
    return face;
}

/// Painted in the current color.
ButtonSegment ShadeSwatch(PeopleShade shade, const QString& tip)
{
    // Captures only the shade. The color is read at painting time, so the button follows a new
    // choice in the picker.
    const auto paint = [shade](FernQuartzEnv env, const QRectF& cell) {
        const QRectF swatch = cell.adjusted(4, 4, -4, -4);
        if (shade == PeopleShade::flat) {
            env.SetFillColor(gPeople.FillColor);
            return env.PaintRect(swatch);
        }
        TGGradientData gradient = PeopleGradient(shade, gPeople.FillColor);
        // The gradient starts at the bottom, so white is below and the color or its darker shade
        // above.
        gradient.SetStart(swatch.bottomLeft());
        gradient.SetEnd(swatch.topLeft());
        env.Context()->ClipToRect(swatch);
        DrawGradient(*env.Context(), gradient);
    };
    return {.tip = tip, .painter = paint};
}

ButtonFace PeopleShadeBtn()
{
    constexpr double kWidth = 30;
    // The order is that of PeopleShade, whose value is the index of the button.
    return {{ShadeSwatch(PeopleShade::flat, u"Flat color"_qs),
             ShadeSwatch(PeopleShade::light, u"From white to the color"_qs),
             ShadeSwatch(PeopleShade::dark, u"From white through the color to a darker one"_qs),
             ShadeSwatch(PeopleShade::darker, u"From white through the color to nearly black"_qs)},
            kWidth};
}

class PeopleToolDialog : public FWDialog
{
public:
    explicit PeopleToolDialog(TGPtr<TGDB> db) : FWDialog(db, u"People Tool"_qs)
    {
        constexpr QSize kFigurePicture(28, 40);
        // As a result, opening the dialog already sets FillColor, even if nothing is changed in
        // it.
        TakeChosenColor(); // the default black is not one of the colors in the picker
        const QWidget* const groups =
            Segments({"mPeopleBtns", {}}, PeopleBtns(), gPeople.TheChoice).Control();
        for (QToolButton* button : groups->findChildren<QToolButton*>())
            button->setIconSize(kFigurePicture);
        label({"mChoiceText", u"Next figure:"_qs}, [] { return gPeople.ChoiceName(); });
        Segments({"mSmoothBtns", u"Outline:"_qs}, SmoothBtns(), gPeople.SmoothChoice);
        Strip({"mSampleBox", u"Style:"_qs}, new PeopleView, gPeople.mPeopleStyle);

        const auto isColored = [] { return gPeople.EnableColorBtns(); };
        Segments({"mShadingBtn", u"Shading:"_qs}, PeopleShadeBtn(), gPeople.ShadeChoice)
            .EnabledWhen(isColored);
        Strip({"mPeopleColorPicker", u"Color:"_qs}, new PeopleColorPicker(mColorData), gPeople.ColorChoice,
              [this] { TakeChosenColor(); })
            .EnabledWhen(isColored);
        label({"mColorText", u"Name:"_qs}, [this] {
            return ColorNameFromList(mColorData, gPeople.ColorChoice);
        }).EnabledWhen(isColored);
        WithoutCancel();
    }

private:
    void TakeChosenColor() { GetPeopleRGBColorsFromList(mColorData, gPeople.ColorChoice, gPeople.FillColor); }

    // Connects a strip with a setting in both directions: an action of the strip stores its
    // position, and a refresh moves the strip to the stored value.
    FormRow& Strip(const FormName& name, FernCoverFlow* strip, SegmentBinding setting,
                   std::function<void()> then = {})
    {
        strip->setDb(db());
        connect(strip, &FernCoverFlow::action, this, [=, this] {
            Act([&] {
                // The setting must be stored before `then` runs, since TakeChosenColor reads the
                // new ColorChoice.
                setting.Select(strip->getX());
                if (then)
                    then();
            });
        });
        return custom(name, strip, [=] { strip->setX(setting.Selected()); });
    }

    /// The sample and the swatches show the current settings.
    void DidRefresh() override
    {
        FWDialog::DidRefresh();
        // Repaints the child widgets too. A new color, for example, changes the sample and the
        // shading buttons, whose own settings stay the same.
        update();
    }

    // Members are initialized before the body of the constructor, which needs the colors for
    // TakeChosenColor and the picker.
    const QVariantList mColorData = GetPeopleColorDataList(GetPeopleData());
};

} // namespace

void DoPeopleToolDialog(TGPtr<TGDB> db)
{
    PeopleToolDialog(db).RunDialog();
}

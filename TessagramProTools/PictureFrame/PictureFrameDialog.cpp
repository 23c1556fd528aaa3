/*
 * Builds the rows of the dialog so that they edit gPictureFrame in place, by reference. The sample
 * view works in both directions: picking a frame there writes the style, and a refresh sets the
 * view from the record. Favorites are read when the dialog is built, compared with the current
 * record to find a match, and written back by PerformOK. Widths are kept in points, whatever unit
 * is shown.
 */
#include "TessagramProTools/PictureFrame/PictureFrameDialog.h"

#include "TessagramPro/Dialogs/FavoriteRows.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Runtime/ProceduralTool.h"

#include "TessagramProTools/PictureFrame/PictureFrameView.h"
#include "TessagramProTools/PlugIn.h"
#include "Tessagramdb/DB/TGDB.h"

#include <QBoxLayout>

PictureFrameDialog::PictureFrameDialog(TGPtr<TGDB> db)
    : FWDialog(db, GetLocalizedNSString(u"Picture Frame"_qs)), mSampleBox(new PictureFrameView)
{
    mSetup.ReadIn();
    PictureFrameRec& set = Edit(gPictureFrame);
    // Capturing the reference binds to the record itself and not to the local name, so this still
    // works after the constructor has returned.
    const auto hasCore = [&set] { return set.UseCore; };
    AddPictureRows();
    AddFavoriteRows(*this, {.buttons = [this] { return mSetup.Buttons(); },
                            .choose = [this](long index) { ChooseFavoriteFrame(mSetup.GetSetup(index)); },
                            .matching = [this] { return mSetup.MatchingPictureFrame(gPictureFrame); },
                            .add = [this] { mSetup.AddSetup(gPictureFrame); },
                            .remove = [this](long index) { mSetup.DeleteSetup(index); }});

    // The three steps stand for points, millimeters and inches, in the order of SizeUnit. Here
    // they come to 5, about 14.2 and 7.2 points.
    AddWidthRow(u"mMat"_qs, u"Mat or molding:"_qs, set.MatSize,
                {5, Millimeters2Points(5), Inches2Points(0.1)});
    AddColorSourceRow(
        *this, u"mMat"_qs, u"Its color:"_qs,
        {set.MatColor, set.MatPickerView, set.MatColor1Choice, set.MatColor2Choice, set.MatPrismaChoice});
    check({"mCoreBtn", "Core between picture and mat"}, set.UseCore);
    AddWidthRow(u"mCore"_qs, u"Core:"_qs, set.CoreSize, {1, Millimeters2Points(1), Inches2Points(0.05)});
    AddColorSourceRow(
        *this, u"mCore"_qs, u"Its color:"_qs,
        {set.CoreColor, set.CorePickerView, set.CoreColor1Choice, set.CoreColor2Choice, set.CorePrismaChoice})
        .EnabledWhen(hasCore);
    SizeUnitChoice({"mSizeUnitBtn", "Unit:"}, set.SizeUnit);
    choice({"mRuleLineBtn", "Ruled lines:"}, {"None", "One", "Two"}, set.NbrRuledLines);
    check({"mShadowBtn", "The frame casts a shadow on the picture"}, set.UseShadow);
    Help([db] { ShowToolHelp(db); });
}

void PictureFrameDialog::AddPictureRows()
{
    mSampleBox->setDb(db());
    mSampleBox->setDoingSlideShow(true);
    // The change goes through Act and not straight into the record, unlike the refresh below,
    // which only brings the view in line with the record.
    connect(mSampleBox, &FernCoverFlow::action, this,
            [this] { Act([this] { gPictureFrame.FrameStyle = mSampleBox->getX(); }); });
    custom("mStyleBox", mSampleBox, [this] {
        mSampleBox->setX(short(gPictureFrame.FrameStyle));
        mSampleBox->update();
    });
    line({"pictures", "Sample:"}, [this] {
        // Stops the slide show first, or it would soon replace the picture the user has just
        // stepped to.
        const auto step = [this](void (PictureFrameView::*show)()) {
            return [this, show] {
                mSampleBox->setDoingSlideShow(false);
                (mSampleBox->*show)();
            };
        };
        button({"mPreviousPictureBtn", "Previous"}, step(&PictureFrameView::doPreviousImage));
        button({"mNextPictureBtn", "Next"}, step(&PictureFrameView::doNextImage));
        check(
            {"mSlideShowBtn", "Slide show"}, [this] { return mSampleBox->doingSlideShow(); },
            [this](bool on) { mSampleBox->setDoingSlideShow(on); });
    });
}

/// `steps` has one step for each unit, in points.
void PictureFrameDialog::AddWidthRow(const QString& prefix, const QString& label, double& width,
                                     const std::array<double, 3>& steps)
{
    // Keeps a width positive: -3 becomes 3, and 0 becomes the least width.
    const auto set = [&width](double points) {
        width = std::max(PictureFrameRec::kLeastWidth, std::abs(points));
    };
    // The handlers run long after this method has returned, so they copy all but the width, which
    // has to be the one in the record.
    const auto stepBy = [&width, set, steps](int direction) {
        return [=, &width] {
            const double step = steps[gPictureFrame.SizeUnit];
            // A narrower width needs more than two steps to start from, so more than one step is
            // left: with a step of 5, 12 becomes 7, but 10 stays.
            if (direction > 0 || width > 2 * step)
                set(width + direction * step);
        };
    };
    // This lambda refers to locals, so it must run before line() returns; the handlers it passes
    // on hold their own copies.
    FormRow& row = line({QString(prefix + u"SizeLine"_qs), label}, [&] {
        PaperLength({(prefix + u"SizeText"_qs).toLatin1().constData(), {}}, {[&width] { return width; }, set},
                    gPictureFrame.SizeUnit, LengthSign::dropped)
            .Suffix(u"on paper"_qs);
        button({QString(prefix + u"NarrowerBtn"_qs), u"−"_qs}, stepBy(-1)).Tip(u"Narrower"_qs);
        button({QString(prefix + u"WiderBtn"_qs), u"+"_qs}, stepBy(1)).Tip(u"Wider"_qs);
    });
    // Takes up the spare room at the end, so that the field and the buttons stay together.
    static_cast<QBoxLayout*>(row.Control()->layout())->addStretch(1);
    // The address tells which row this is, since the mat and the core share this method.
    if (&width == &gPictureFrame.CoreSize)
        row.EnabledWhen([] { return gPictureFrame.UseCore; });
}

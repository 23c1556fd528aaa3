// Tools that insert the contents of another drawing at a click: a file, or the clipboard.

#include "Tessagram/Tools/Select/PlaceTools.h"

#include "Tessagram/Tools/BuiltInTools.h"
#include "Tessagram/Tools/Select/PasteOptions.h"
#include "Tessagram/Tools/TGDrawingTool.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBScope.h"
#include "Tessagramdb/Drawing/DrawEffects.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Lists/CopyObjects.h"
#include "Tessagramdb/Object/PlacedContent.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QGuiApplication>

namespace {

constexpr double kSecondsUntilPutDown = 0.1;

/// A single object that shows the contents at their position. Empty if there are none.
TGObject PictureOf(TGPtr<TGDB> source, TGLayerFilter layers)
{
    // Stays empty if there is no page or it can't be turned into an object. Callers have to test
    // for that.
    TGObject picture;
    const QByteArray page = ObjectsToPDFData(source, &TGObject::VisibleObjectTest, layers);
    if (!page.isEmpty() && CreatePDF(page, picture)) {
        // The page includes the width of lines, so it is larger than the bounds.
        const StTGDBZoom zoom(source, 1);
        // Fits the picture onto the area that the ink covers, so that it lies exactly over the
        // contents it shows.
        picture.Map(source, picture.Bounds(source), InkedArea(source, &TGObject::VisibleObjectTest, layers));
    }
    return picture;
}

/// Shows a picture of a drawing's contents at the pointer, and inserts them at the first click.
class PlacingDelegate : public TGBuiltInToolDelegate
{
public:
    // Drops the picture of the last use. The contents may have changed since then, and the
    // comparison in placedPicture wouldn't notice.
    void becomeActive() override { trackingObject.reset(); }
    bool isDone() override { return placed() > 0; }

    TGObjectList createObjects(TGDrawingPhase phase) override
    {
        switch (phase) {
        // The picture already follows the pointer before the first click.
        case TGDrawingPhase::beforeEditing:
        case TGDrawingPhase::tracking:
            return createObjectsForTracking();
        case TGDrawingPhase::insertion:
            // Comes before the insertion, so the tool is put down even if there is nothing to
            // insert.
            ResetPaletteWithDelay(kSecondsUntilPutDown);
            return createObjectsForInsertion();
        default:
            return {};
        }
    }

protected:
    // Called for each new picture and for the insertion. An override may do work on the first
    // call, such as converting the clipboard.
    virtual TGPtr<TGDB> source() = 0;
    virtual int placementPoint() const = 0;
    /// The layers whose objects will be visible after the click, even if they can't be edited.
    virtual TGLayerFilter shownLayers() const { return AllLayers; }
    virtual bool throughLayers() const = 0;
    virtual TGObjectList createObjectsForInsertion() = 0;

    PasteLayers pasteLayers() const { return throughLayers() ? PasteLayers::through : PasteLayers::current; }

    /// The picture, placed so that the placement point of the contents is at the pointer.
    TGObjectList placedPicture()
    {
        const Pictured wanted{shownLayers(),
                              pasteLayers(),
                              db()->EffectiveScale(),
                              TGUserDefaults::PasteSpecialPasteAtScale(),
                              TGUserDefaults::PasteSpecialPasteScaleLine(),
                              TGUserDefaults::PasteSpecialPasteScaleText()};
        // The picture is only made again when a setting has changed, and not for each move of the
        // pointer. The first test is still needed, since the settings can be the same as before
        // becomeActive dropped the picture.
        if (!trackingObject || mPictured != wanted) {
            mPictured = wanted;
            takePicture();
        }
        if (!trackingObject->NotEmptyObject())
            return {};
        // The kept picture stays at the position of the contents. Moving it directly would add up
        // the offsets from one move of the pointer to the next.
        TGObject picture = trackingObject->Copy();
        picture.Offset(db(), wayFrom(mContents));
        return listOf({picture});
    }

    /// Measures the copies after pasting, which may scale them and distribute them over layers.
    void insertCopies()
    {
        const TGPtr<TGDB> drawing = db();
        // The copies are measured below as the selected objects, so an older selection would
        // falsify their bounds.
        drawing->UnselectAll();
        const std::vector<TGObjectSpec> copies =
            CopySrcToDst(source(), drawing, &TGObject::AllObjectTest, AllLayers, pasteLayers());
        const TGRect seen =
            drawing ? drawing->ObjectBounds(AllLayers, &TGObject::SelectedObjectTest) : TGRect();
        // Also covers a drawing that no longer exists after copying, so the code below can use it
        // without a test.
        if (seen.Null())
            return;
        // All copies move by the same distance, which keeps their arrangement. Each needs its own
        // layer scope, because they may be in different lists.
        for (const TGObjectSpec& copy : copies) {
            const StLayerOfList layer(drawing, copy.List());
            copy->Offset(drawing, wayFrom(seen));
            drawing->InvalObject(copy);
        }
        drawing->InvalSelection();
    }

private:
    /// What the picture depends on, besides the contents.
    struct Pictured
    {
        TGLayerFilter layers = nullptr;
        PasteLayers onto = PasteLayers::current;
        double scale = 1;
        bool atScale = false, scalesLines = false, scalesTexts = false;
        // Compares all members. A new setting that changes the picture has to be added here and in
        // placedPicture, or the old picture stays on the screen.
        bool operator==(const Pictured&) const = default;
    };

    void takePicture()
    {
        TGPtr<TGDB> shown = source();
        TGLayerFilter layers = shownLayers();
        std::unique_ptr<TGDB> copies;
        if (TGUserDefaults::PasteSpecialPasteAtScale()) {
            // Pasting at scale may change sizes, so copies are pictured in place of the source.
            // They only live until the end of this method, and the filter has already been applied
            // to them.
            copies = CopiesToShow(shown, db(), layers, pasteLayers());
            shown = copies.get();
            layers = AllLayers;
        }
        trackingObject = PictureOf(shown, layers);
        // These bounds, and not the larger inked area, determine the placement, so that thick
        // lines don't shift it.
        mContents = shown->ObjectBounds(layers, &TGObject::VisibleObjectTest);
    }

    TGPoint placePointFromRect(const TGRect& rect) const { return rect[TGPointSelector(placementPoint())]; }
    // For contents from (0, 0) to (40, 20) with the center as placement point, and the pointer at
    // (100, 50), this is (80, 40).
    TGPoint wayFrom(const TGRect& contents) const { return point(1) - placePointFromRect(contents); }

    TGObjectList createObjectsForTracking()
    {
        // Has to come first, because it brings mContents up to date for the marquee.
        const TGObjectList picture = placedPicture();
        if (!mContents.Null())
            showMarquee(mContents + wayFrom(mContents));
        return picture;
    }

    // Without a value, no picture was made yet. An empty object means that there was nothing to
    // show, and isn't tried again until a setting changes.
    std::optional<TGObject> trackingObject;
    Pictured mPictured;
    TGRect mContents;
};

class TGPlaceToolDelegate : public PlacingDelegate
{
public:
    std::unique_ptr<QWidget> toolSettingsViewController() override { return TGPlaceToolOptionsController(); }

private:
    TGPtr<TGDB> source() override { return TGPlaceClipboard(); }
    int placementPoint() const override { return TGUserDefaults::PlaceToolPlacementPoint(); }
    bool throughLayers() const override { return TGUserDefaults::PlaceToolThroughLayers(); }
    TGLayerFilter shownLayers() const override
    {
        // One picture only shows what is visible in the source, while separate objects bring all
        // layers along.
        return TGUserDefaults::PlaceToolMultipleObjects() ? AllLayers : VisibleLayers;
    }

    TGObjectList createObjectsForInsertion() override
    {
        const unsigned long count = source()->CountWindow();
        if (count == 0)
            return {};
        // Several objects become one picture if the user wants that. A single object is always
        // inserted as itself.
        if (count > 1 && !TGUserDefaults::PlaceToolMultipleObjects())
            return placedPicture();

        insertCopies();
        return {};
    }
};

class TGPasteSpecialToolDelegate : public PlacingDelegate
{
public:
    void becomeActive() override
    {
        PlacingDelegate::becomeActive();
        // Makes the next call of source() read the system's clipboard again.
        clipboardConverted = false;
    }
    TGObjectList createObjects(TGDrawingPhase phase) override
    {
        // Canceling puts the tool down at once. The base class has nothing to add in this phase.
        if (phase == TGDrawingPhase::cancellation)
            ResetPaletteWithDelay(0);
        return PlacingDelegate::createObjects(phase);
    }
    std::unique_ptr<QWidget> toolSettingsViewController() override
    {
        return TGPasteSpecialToolOptionsController();
    }

private:
    TGPtr<TGDB> source() override
    {
        // The exchange sets the flag and returns its old value, so the import runs once for each
        // activation, however often the picture is updated. If it fails, the clipboard drawing is
        // cleared, so that its earlier contents are not pasted by mistake.
        if (!std::exchange(clipboardConverted, true) &&
            !ImportForPasting(QGuiApplication::clipboard(), TGClipboard(), db()))
            TGClipboard()->Clear();
        return TGClipboard();
    }
    int placementPoint() const override { return TGUserDefaults::PasteSpecialPlacePoint(); }
    bool throughLayers() const override { return TGUserDefaults::PasteSpecialPasteThroughLayers(); }

    TGObjectList createObjectsForInsertion() override
    {
        insertCopies();
        return {};
    }

    bool clipboardConverted = false;
};

using TGPlaceTool = TGToolWith<TGPlaceToolDelegate>;
const BuiltInTool kPlace(kPlaceToolID, kAllButArrows, TGPlaceTool::tool);

} // namespace

std::shared_ptr<TGDrawingToolBase> TGPasteSpecialTool::tool()
{
    return TGToolWith<TGPasteSpecialToolDelegate>::tool();
}

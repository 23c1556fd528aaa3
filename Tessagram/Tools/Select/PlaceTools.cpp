// The tools that put the contents of another drawing at a click: those of a file, or of the clipboard.

#include "Tessagram/Tools/Select/PlaceTools.h"

#include "Tessagram/Tools/BuiltInTools.h"
#include "Tessagram/Tools/Select/PasteOptions.h"
#include "Tessagram/Tools/TGDrawingTool.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBScope.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Lists/CopyObjects.h"
#include "Tessagramdb/Object/PlacedContent.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QGuiApplication>

namespace {

constexpr double kSecondsUntilPutDown = 0.1;

/// One object that shows the contents, where they lie; empty when there are none.
TGObject PictureOf(TGPtr<TGDB> source, TGLayerFilter layers)
{
    TGObject picture;
    const QByteArray page = ObjectsToPDFData(source, &TGObject::VisibleObjectTest, layers);
    if (!page.isEmpty() && CreatePDF(page, picture)) {
        // The page reaches as far as the ink does, which is further than the bounds.
        const StTGDBZoom zoom(source, 1);
        picture.Map(source, picture.Bounds(source),
                    source->ObjectExtents(layers, &TGObject::VisibleObjectTest));
    }
    return picture;
}

/// Shows a picture of a drawing's contents at the pointer, until one click inserts them.
class PlacingDelegate : public TGBuiltInToolDelegate
{
public:
    void becomeActive() override { trackingObject.reset(); }
    bool isDone() override { return placed() > 0; }

    TGObjectList createObjects(TGDrawingPhase phase) override
    {
        switch (phase) {
        case TGDrawingPhase::beforeEditing:
        case TGDrawingPhase::tracking:
            return createObjectsForTracking();
        case TGDrawingPhase::insertion:
            ResetPaletteWithDelay(kSecondsUntilPutDown);
            return createObjectsForInsertion();
        default:
            return {};
        }
    }

protected:
    virtual TGPtr<TGDB> source() = 0;
    virtual int placementPoint() const = 0;
    /// Those whose objects will be seen after the click. What the user may edit has no say in it.
    virtual TGLayerFilter shownLayers() const { return AllLayers; }
    virtual TGObjectList createObjectsForInsertion() = 0;

    /// The picture, with the placement point of the contents at the pointer.
    TGObjectList placedPicture()
    {
        if (const TGLayerFilter layers = shownLayers(); !trackingObject || mPictured != layers) {
            mPictured = layers;
            trackingObject = PictureOf(source(), layers);
            mContents = source()->ObjectBounds(layers, &TGObject::VisibleObjectTest);
        }
        if (!trackingObject->NotEmptyObject())
            return {};
        TGObject picture = trackingObject->Copy();
        picture.Offset(db(), wayFrom(mContents));
        return listOf({picture});
    }

    /// Pasting may scale the copies and spread them over layers, so they are measured afterwards.
    void insertCopies(PasteLayers onto)
    {
        const TGPtr<TGDB> drawing = db();
        drawing->UnselectAll();
        const std::vector<TGObjectSpec> copies =
            CopySrcToDst(source(), drawing, &TGObject::AllObjectTest, AllLayers, onto);
        const TGRect seen =
            drawing ? drawing->ObjectBounds(AllLayers, &TGObject::SelectedObjectTest) : TGRect();
        if (seen.Null())
            return;
        for (const TGObjectSpec& copy : copies) {
            const StLayerOfList layer(drawing, copy.List());
            copy->Offset(drawing, wayFrom(seen));
            drawing->InvalObject(copy);
        }
        drawing->InvalSelection();
    }

private:
    TGPoint placePointFromRect(const TGRect& rect) const { return rect[TGPointSelector(placementPoint())]; }
    TGPoint wayFrom(const TGRect& contents) const { return point(1) - placePointFromRect(contents); }

    TGObjectList createObjectsForTracking()
    {
        const TGObjectList picture = placedPicture();
        if (!mContents.Null())
            showMarquee(mContents + wayFrom(mContents));
        return picture;
    }

    std::optional<TGObject> trackingObject;
    TGLayerFilter mPictured = nullptr;
    TGRect mContents;
};

class TGPlaceToolDelegate : public PlacingDelegate
{
public:
    std::unique_ptr<QWidget> toolSettingsViewController() override { return TGPlaceToolOptionsController(); }

private:
    TGPtr<TGDB> source() override { return TGPlaceClipboard(); }
    int placementPoint() const override { return TGUserDefaults::PlaceToolPlacementPoint(); }
    TGLayerFilter shownLayers() const override
    {
        return TGUserDefaults::PlaceToolMultipleObjects() ? AllLayers : VisibleLayers;
    }

    TGObjectList createObjectsForInsertion() override
    {
        const unsigned long count = source()->CountWindow();
        if (count == 0)
            return {};
        if (count > 1 && !TGUserDefaults::PlaceToolMultipleObjects())
            return placedPicture();

        insertCopies(TGUserDefaults::PlaceToolThroughLayers() ? PasteLayers::through : PasteLayers::current);
        return {};
    }
};

class TGPasteSpecialToolDelegate : public PlacingDelegate
{
public:
    void becomeActive() override
    {
        PlacingDelegate::becomeActive();
        clipboardConverted = false;
    }
    TGObjectList createObjects(TGDrawingPhase phase) override
    {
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
        if (!std::exchange(clipboardConverted, true) &&
            !ImportForPasting(QGuiApplication::clipboard(), TGClipboard(), db()))
            TGClipboard()->Clear();
        return TGClipboard();
    }
    int placementPoint() const override { return TGUserDefaults::PasteSpecialPlacePoint(); }

    TGObjectList createObjectsForInsertion() override
    {
        insertCopies(PasteLayers::asPreferred);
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

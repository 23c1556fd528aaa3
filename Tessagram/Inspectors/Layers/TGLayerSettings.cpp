/*
 * Shows the settings of one or more layers in a dialog, and applies those that the user changed.
 * The constructor reads the layers into mBefore and copies that to mValues, which is all that the
 * controls change. When the dialog is accepted, runModalAndApply() compares the two and writes the
 * differences to the layers. A switch on which the layers disagree has no value, and remains
 * unapplied until the user sets it.
 */
#include "Tessagram/Inspectors/Layers/TGLayerSettings.h"

#include "Tessagram/Application/ScaleMenus.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGRedraw.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QGuiApplication>
#include <QScreen>
#include <QStyle>
#include <QTimer>

// `layers` must not be empty, since ValuesOf() reads the first one. mBefore has to be declared
// before mValues, which is copied from it.
TGLayerSettings::TGLayerSettings(TGPtr<TGDB> db, const LayerHandles& layers)
    : BMDialogBase(u"TGLayerSettings"_qs, u"Layer Settings"_qs), mLayers(layers), mBefore(ValuesOf(layers)),
      mValues(mBefore)
{
    setDb(db);
    // The lock can't be changed if the current layer is among the layers.
    const bool canLock = std::ranges::count(layers, db->CurrentLayer()) == 0;
    check({"layerLockedButton", "Locked"}, mValues.lockOn).EnabledWhen([canLock] { return canLock; });
    AddColorRows();
    AddScaleRows();
}

// Starts with the values of the first layer, and clears each switch on which another layer
// differs. Different values count as well: with custom scales of 50 and 100, scaleOn is cleared
// although both layers have one. The color, scale and opacity shown are still those of the first
// layer.
TGLayerSettings::Values TGLayerSettings::ValuesOf(const LayerHandles& layers)
{
    const TGLayer& first = *layers.front();
    Values values{first.Locked(),         first.LayerHasCustomColor(),
                  first.HasCustomScale(), first.Color() ? first.Color() : kBlackColor(),
                  first.EffectiveScale(), first.Alpha()};
    for (const LayerHandle& layer : layers) {
        if (layer->Locked() != first.Locked())
            values.lockOn.reset();
        if (layer->LayerHasCustomColor() != first.LayerHasCustomColor() || layer->Color() != first.Color())
            values.colorOn.reset();
        if (layer->HasCustomScale() != first.HasCustomScale() ||
            layer->EffectiveScale() != first.EffectiveScale())
            values.scaleOn.reset();
    }
    return values;
}

void TGLayerSettings::AddColorRows()
{
    check({"layerColorButton", "Custom color"}, mValues.colorOn);
    colorWell(
        {"layerColorWell", "Color:"}, [this] { return mValues.color->Color(); },
        [this](const Platform::Color& color) {
            mValues.color = TGSharedResource<TGColor>(TGColor(color));
            // Choosing a color also turns the switch on, since the color is applied only together
            // with it.
            mValues.colorOn = true;
        });
    const auto setAlpha = [this](double alpha) {
        mValues.alpha = alpha;
        // Comparing the values wouldn't be enough for several layers. With opacities of 0.5 and
        // 0.8, the slider starts at 0.5, and choosing exactly that must still change the second
        // layer.
        mAlphaWasSet = true;
    };
    line({"opacity", "Opacity:"}, [&] {
        slider(
            "layerTransparencySlider", [this] { return mValues.alpha; }, setAlpha)
            .Step(0.01)
            .Tip("Opacity");
        label("layerAlphaValue", [this] { return u"%1 %"_qs.arg(qRound(100 * mValues.alpha)); });
    });
}

void TGLayerSettings::AddScaleRows()
{
    const auto setScale = [this](double scale, const QString& text) {
        mValues.scale = scale;
        mValues.scaleOn = true;
        mScaleText = text;
    };
    // The callbacks below copy this list, since they run after this function has returned.
    const QStringList scales = copyScaleMenu(int(TGUserDefaults::ScaleMenu()), db()->EffectiveUnits());

    check({"layerScaleButton", "Custom scale"}, mValues.scaleOn);
    choice(
        {"layerScalePopup", "Scale:"}, FormChoices(scales.begin(), scales.end()),
        [this, scales] { return int(scales.indexOf(FindScaleMenuWithScale(scales, mValues.scale))); },
        [setScale, scales](int place) { setScale(scaleMenuStringToScale(scales[place]), scales[place]); });
    // A typed scale has no menu text, so it passes an empty one. It must be positive, because
    // SetLayerScale() takes 0 as the drawing's scale.
    number(
        {"layerScaleValue", "1 :"}, [this] { return mValues.scale; },
        [setScale](double scale) { setScale(scale, {}); })
        .Accepts([](double scale) { return scale > 0; })
        .Live();
}

void TGLayerSettings::placeNearMouse()
{
    constexpr int kDistance = 12;
    const QPoint mouse = QCursor::pos();
    const QScreen* const underMouse = QGuiApplication::screenAt(mouse);
    const QRect room = (underMouse ? underMouse : screen())->availableGeometry();
    // The window may not have its frame yet.
    const QSize size =
        frameSize().expandedTo(this->size() + QSize(0, style()->pixelMetric(QStyle::PM_TitleBarHeight)));
    // QRect::right() is the last pixel inside, hence the 1. On a screen from 0 to 999, a window
    // 300 wide has lastX 700: with the mouse at 500 it opens at 512, but at 800 it would start at
    // 812, so it goes to the left of the mouse, at 488.
    const int lastX = room.right() + 1 - size.width(), lastY = room.bottom() + 1 - size.height();
    const int x =
        mouse.x() + kDistance > lastX ? mouse.x() - kDistance - size.width() : mouse.x() + kDistance;
    // The left and top limits are applied last, so a window larger than the screen keeps its upper
    // left corner in view.
    move(std::max(room.left(), std::min(x, lastX)),
         std::max(room.top(), std::min(mouse.y() + kDistance, lastY)));
}

void TGLayerSettings::runModalAndApply()
{
    QTimer::singleShot(0, this, [this] { placeNearMouse(); }); // when its size is known
    if (runModal() != kAccepted || !db())
        return;
    for (const LayerHandle& layer : mLayers)
        setLayerInfo(layer);
    // Passes all layers in one call, so that they share one undo step. A switch that was turned
    // off becomes a scale of 0.
    if (mValues.scaleOn && (mValues.scaleOn != mBefore.scaleOn || mValues.scale != mBefore.scale))
        SetLayerScale(*db(), mLayers, *mValues.scaleOn ? mValues.scale : 0, mScaleText);
    db()->InvalWindow();
    db()->UpdateSelectionPresentation();
    AnnounceLayerChange(*db());
}

void TGLayerSettings::setLayerInfo(const LayerHandle& layer)
{
    TGDB& drawing = *db();
    // The first test asks whether the switch has a value, not whether it is on, so unlocking gets
    // through too. The current layer is left out here as well.
    if (mValues.lockOn && mValues.lockOn != mBefore.lockOn && layer != drawing.CurrentLayer())
        SetLayerLocked(&drawing, layer, *mValues.lockOn);
    if (mValues.colorOn && (mValues.colorOn != mBefore.colorOn || mValues.color != mBefore.color))
        layer->SetLayerColor(*mValues.colorOn, *mValues.colorOn ? mValues.color : nullptr);
    if (mAlphaWasSet)
        layer->SetAlpha(mValues.alpha);
}

/*
 * Keeps two texts for the user, the tool's remark and the remark about the measuring scale, in
 * variables shared by all drawings. Show() and ShowScales() compose them, and Change() stores them
 * and posts a notification if the words differ. Whether a remark survives ToolStepDidChange()
 * depends on gOutlastsEntry, which each call of Show() sets anew. The scale remark is recomputed
 * from the stored scales whenever the measuring scale, the clicked object or the current layer
 * changes.
 */
#include "Tessagramdb/Commands/ToolRemark.h"

#include "BMUtilities/NumberStrings.h"
#include "Platform/NotificationCenter.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Layers/TGLayer.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Selection/PickedShape.h"

#include <algorithm>

namespace {

QString gRemark;
TGPtr<TGDB> gDrawingOfRemark; // was active when the remark was made
QString gRemarkOfScale;
double gScaleThatCounts = 0; // 0: nothing is being measured
// True if the measuring scale equaled that of the current layer when it was set.
// RenewRemarkOfScale() then follows the current layer.
bool gCurrentLayerCounts = false;
double gScaleOfClicked = 0; // 0: nothing was clicked
bool gOutlastsEntry = false;

void Change(QString& remark, const QString& to)
{
    if (remark == to)
        return;
    remark = to;
    Platform::NotificationCenter::Default().Post(kToolRemarkDidChangeNotification);
}

void Show(const QString& remark, bool outlastsEntry)
{
    gOutlastsEntry = outlastsEntry;
    // The exchange stores the active drawing and yields the previous one. Clearing the text makes
    // Change() see a difference, so that it posts even for the same words.
    if (std::exchange(gDrawingOfRemark, ActiveDrawingWindow()) != ActiveDrawingWindow())
        gRemark.clear(); // the same words in another drawing are a new remark
    Change(gRemark, remark);
}

/// Shortens the list, since Tool Settings often have only one line for it.
QString Listed(const QStringList& names)
{
    constexpr qsizetype kMostNamed = 4;
    // Negative for fewer than four names, which adds no suffix. Six names give the first four and
    // " and 2 more".
    const qsizetype more = names.size() - kMostNamed;
    return names.first(std::min(names.size(), kMostNamed)).join(u", "_qs) +
           (more > 0 ? u" and %1 more"_qs.arg(more) : QString());
}

void ShowScales(const TGDB& db)
{
    // Only visible layers raise the question. If they all have the measuring scale, the remark
    // becomes empty.
    const bool isInQuestion =
        gScaleThatCounts != 0 && std::ranges::any_of(*db.Layers(), [](const auto& layer) {
            return layer->Visible() && layer->EffectiveScale() != gScaleThatCounts;
        });
    QString remark;
    if (isInQuestion)
        remark = u"Measured at "_qs + ScaleAsRatio(gScaleThatCounts);
    if (isInQuestion && gScaleOfClicked != 0 && gScaleOfClicked != gScaleThatCounts)
        remark += u"; this object is at "_qs + ScaleAsRatio(gScaleOfClicked);
    Change(gRemarkOfScale, remark);
}

} // namespace

void SayInStrip(const QString& remark)
{
    Show(remark, false);
}

void SayUntilNextPress(const QString& remark)
{
    Show(remark, true);
}

void SayEachUntilNextPress(QStringList remarks)
{
    // If no text is left, the present remark stays; it is not cleared.
    remarks.removeAll(QString());
    if (!remarks.isEmpty())
        SayUntilNextPress(remarks.join(u". "_qs));
}

// With `isTrue` false, a different remark that has been made since then is left alone.
void SayUntilNextPress(const QString& remark, bool isTrue)
{
    if (isTrue)
        SayUntilNextPress(remark);
    else if (gRemark == remark)
        SayUntilNextPress({});
}

// The plural is formed by adding an s, so the noun must be one that allows this.
QString HowManyStay(size_t count, const QString& noun)
{
    if (count == 0)
        return {};
    return count == 1 ? u"1 %1 stays as it is"_qs.arg(noun)
                      : u"%1 %2s stay as they are"_qs.arg(count).arg(noun);
}

QString RemarkOfLastPress()
{
    // A remark from SayInStrip() does not count as one of a press and gives an empty text.
    return gOutlastsEntry ? ToolRemark() : QString();
}

// Objects of type kAdvText give false even if the scales differ.
bool LengthsChange(const TGObject& object, double before, double now)
{
    return before != now && object.ObjectType() != TGObjectType::kAdvText;
}

void SayIfUnseen(TGPtr<TGDB> db, double length)
{
    constexpr double kFewestPixels = 2;
    // A length of 3 at zoom 0.5 covers 1.5 pixels and is reported; at zoom 1 it is not. A length
    // of 0 gives no remark.
    if (length > 0 && length * db->Zoom() < kFewestPixels)
        SayUntilNextPress(
            u"The result can't be seen at this scale and zoom. Zoom in, or undo and change the length"_qs);
}

void SayWhyOutOfReach(TGPtr<TGDB> db, const TGObjectSpec& object)
{
    // An object on the current layer, or on any layer while all can be edited, is in reach, which
    // leaves the lock as the explanation.
    const bool isReached = TGUserDefaults::AllLayers() || object.List() == db->CurrentList();
    SayUntilNextPress(
        isReached ? u"The layer is locked. Unlock it first"_qs
                  : u"It is on another layer: choose that layer, or turn on Drawing ▸ Edit All Layers"_qs);
}

void SayWhyNotTaken(TGPtr<TGDB> db, const TGObjectSpec& object, const QString& taken)
{
    unsigned long layer = 0;
    // A list that belongs to no layer is taken as that of a group. Its members skip the comparison
    // with the current list below, which would wrongly report another layer. The tests run in
    // order and the first match decides; if none applies, the previous remark stays.
    const bool isMember = !db->FindMatchingLayer(object.List(), layer);
    if (!taken.isEmpty())
        SayUntilNextPress(taken);
    else if (!isMember && !TGUserDefaults::AllLayers() && object.List() != db->CurrentList())
        SayWhyOutOfReach(db, object);
    else if (object->Locked())
        SayUntilNextPress(u"The object is locked. Unlock it first"_qs);
    else if (!ToolMayChange(*object))
        SayUntilNextPress(u"Its layer is locked. Unlock the layer first"_qs);
    else if (isMember || object->WhatObjInSet(TGObjectType::grp, TGObjectType::xtnlGrp))
        SayUntilNextPress(u"It belongs to a group. Ungroup that first"_qs);
}

QString LayersThatStay(TGPtr<TGDB> db, const TGRect& area, const std::function<bool(const TGObject&)>& isIn)
{
    if (!TGUserDefaults::AllLayers())
        return {};
    QStringList hidden, locked;
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(db, false, AllLayers); layers.Next(list);) {
        const TGLayer& layer = *layers.Layer();
        // Visible, unlocked layers are the ones that do change, so they are not named.
        if (layer.Visible() && !layer.Locked())
            continue;
        TGListIterator objects(list, false, &TGObject::VisibleObjectTest);
        objects.Within(area);
        // One matching object is enough, and stopping there names the layer only once. A layer
        // that is both hidden and locked is listed as hidden.
        while (objects.Next())
            if (isIn(*objects.Object())) {
                (layer.Visible() ? locked : hidden) += layer.Name();
                break;
            }
    }
    QStringList remarks;
    if (!hidden.isEmpty())
        remarks += u"Hidden layers stay as they are: "_qs + Listed(hidden);
    if (!locked.isEmpty())
        remarks += u"Locked layers stay as they are: "_qs + Listed(locked);
    return remarks.join(u". "_qs);
}

QString ToolRemark()
{
    return ToolRemark(ActiveDrawingWindow());
}

QString ToolRemark(TGPtr<TGDB> db)
{
    return db == gDrawingOfRemark ? gRemark : QString();
}

void ToolStepDidChange()
{
    // The notification below is posted even if the remark stays. The remark is removed first, so
    // that receivers read the new state.
    if (!gOutlastsEntry)
        Show({}, false);
    Platform::NotificationCenter::Default().Post(kToolStepDidChangeNotification);
}

void SayWhichScaleCounts(const TGDB& db, double scale)
{
    gScaleThatCounts = scale;
    // Decided by equality alone: a scale passed for another layer also counts as the current one
    // if the two are equal.
    gCurrentLayerCounts = scale == db.EffectiveScale();
    ShowScales(db);
}

void SayWhichScaleCounts(const TGDB& db)
{
    SayWhichScaleCounts(db, db.EffectiveScale());
}

void SayWhichScaleCounts()
{
    // Without an active drawing, the previous scale and remark remain.
    if (const TGPtr<TGDB> db = ActiveDrawingWindow())
        SayWhichScaleCounts(*db);
}

void SayScaleOfClicked(TGPtr<TGDB> db, const TGPoint& click)
{
    TGObjectSpec clicked;
    // A click on nothing sets 0, which removes the part about the clicked object.
    gScaleOfClicked = PickObjectToSnapTo(db, click, clicked) ? db->EffectiveScaleForList(clicked.List()) : 0;
    ShowScales(*db);
}

void RenewRemarkOfScale(const TGDB& db)
{
    const auto counts = [](const auto& layer) { return layer->EffectiveScale() == gScaleThatCounts; };
    gScaleOfClicked = 0;
    // If measuring followed the current layer, it takes the new layer's scale. Otherwise the scale
    // stays fixed as long as some layer, even a hidden one, has it.
    if (gScaleThatCounts != 0 && gCurrentLayerCounts)
        gScaleThatCounts = db.EffectiveScale();
    else if (std::ranges::none_of(*db.Layers(), counts))
        return EndRemarkOfScale(); // it was about another drawing
    ShowScales(db);
}

void EndRemarkOfScale()
{
    // gCurrentLayerCounts may stay true, since RenewRemarkOfScale() ignores it while the scale is
    // 0.
    gScaleThatCounts = gScaleOfClicked = 0;
    Change(gRemarkOfScale, {});
}

const QString& RemarkOfScale()
{
    return gRemarkOfScale;
}

void PutToolDownByQuickClick()
{
    // Comes before the remark, because choosing another tool removes the remark that is shown.
    ResetPalette(false);
    SayUntilNextPress(u"A quick click returns to the Selection Tool. Press a little longer, or turn that off "
                      "in Edit ▸ Preferences ▸ Tool"_qs);
}

void PutToolDownByShiftClick()
{
    // The same order as for a quick click: first the palette, then the explanation.
    ResetPalette(false);
    SayUntilNextPress(
        u"Shift on the first click returns to the Selection Tool. Click first, then hold Shift"_qs);
}

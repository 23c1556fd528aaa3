/*
 * Builds the object that shows another drawing's content inside this one, and builds it again from
 * the source's current state. MakeReference and RefillReference each work out a placement and end
 * in Fill, which copies the source's layers into groups, carries them to their place, corrects
 * texts that came out upside down, scales the pens and stores the result in the reference. The
 * options are kept as notes on the reference, so a later refill reads the source in the same way.
 * The notes must be there before Fill runs, and the previous content must stay until the new one
 * is placed, since texts are compared with it.
 */
#include "Tessagram/Documents/References/ReferenceObjects.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/CoordinateDimensions.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/PenScale.h"
#include "Tessagramdb/Object/TGReferences.h"
#include "Tessagramdb/Operations/Mirror.h"
#include "Tessagramdb/Text/TGText.h"

#include <QTransform>

#include <cmath>

namespace {

// Notes are looked up by these names. An absent note reads as false, an empty text or 0.
const QString kVisibleLayersKey = u"visibleLayersOnly"_qs;
const QString kPrefixKey = u"layerPrefix"_qs;
/// The source's scale, for a reference that keeps its real size.
const QString kSourceScaleKey = u"sourceScale"_qs;
const QString kWayKey = u"way"_qs;
const QString kFileTimeKey = u"fileTime"_qs;

/// A relative tolerance for rounding errors.
constexpr double kNoise = 1e-11;

/// Objects can only be rotated, and scaled along the axes. Any placement without a flip can be split into a
/// rotation, a scaling, and another rotation.
void PlaceUnflipped(TGPtr<TGDB> db, TGObject& object, const QTransform& placement)
{
    // u and v are where the placement takes the two unit axes. Some perpendicular pair of
    // directions stays perpendicular; once that pair is turned onto the axes, a plain scaling can
    // do the rest. Example: u = (1, 0) and v = (1, 1) give before = 58.3 degrees, horizontal =
    // 1.618, vertical = 0.618 and after = 31.7 degrees.
    const QPointF u(placement.m11(), placement.m12()), v(placement.m21(), placement.m22());
    const double uu = QPointF::dotProduct(u, u), uv = QPointF::dotProduct(u, v),
                 vv = QPointF::dotProduct(v, v);
    // If uv is 0, atan2 could still give a needless quarter turn: scaling by 2 and 3 has uu - vv =
    // -5, hence 90 degrees. The test also avoids arbitrary angles from rounding errors when uu and
    // vv are equal.
    const double before = std::abs(uv) > kNoise * (uu + vv) ? std::atan2(2 * uv, uu - vv) / 2 : 0;
    const QPointF axis = u * std::cos(before) + v * std::sin(before);
    const double horizontal = std::hypot(axis.x(), axis.y());
    const double vertical = placement.determinant() / horizontal;
    const double after = std::atan2(axis.y(), axis.x());

    // The order matters: the scaling fits only while the perpendicular pair lies on the axes.
    if (before != 0)
        object.Rotate(db, -before, {});
    if (std::abs(horizontal - 1) > kNoise || std::abs(vertical - 1) > kNoise)
        object.Map(db, {0, 0, 1, 1}, {0, 0, horizontal, vertical});
    if (std::abs(after) > kNoise)
        object.Rotate(db, after, {});
}

/// Applies a placement that may include flips. MirrorObject must do the flips, since it treats photos, texts
/// and symbols specially: it rotates back texts that would be upside down. Each placement can be made in two
/// ways, with one flip or the other, or with both flips or none. The two differ in that all texts are rotated
/// by 180 degrees; `turnsTexts` chooses between them.
void Carry(TGPtr<TGDB> db, TGObject& content, const QTransform& placement, bool turnsTexts)
{
    // A negative determinant needs an odd number of flips. Example: a placement that only mirrors
    // sideways has m11 = -1. Then turnsTexts = false gives one flip to the side, and turnsTexts =
    // true gives a rotation by 180 degrees and a flip top for bottom.
    const bool isFlipped = placement.determinant() < 0;
    const bool toSide = (isFlipped && placement.m11() < 0) != turnsTexts, topForBottom = toSide != isFlipped;
    // The added factor cancels the flips that follow, so PlaceUnflipped gets a positive
    // determinant. It ignores the translation, which has to wait until the flips are done.
    PlaceUnflipped(db, content, placement * QTransform::fromScale(toSide ? -1 : 1, topForBottom ? -1 : 1));
    const auto flip = [&](const TGPoint& axis) {
        const StKeptNumbers ofItsFile;
        const TGObjectList layers = content.ReferenceData().ObjList();
        for (unsigned long layer = 0; layer < layers.size(); ++layer)
            MirrorObject(db, long(layer), layers, {}, axis, false);
    };
    if (toSide)
        flip({0, 100});
    if (topForBottom)
        flip({100, 0});
    content.Offset(db, {placement.dx(), placement.dy()});
}

// A text, with what is needed to recognize it in another copy of the content. Its middle stays in
// place when the text is turned around it.
struct TextPlace
{
    TGObjectSpec text;
    TGPoint middle;
    double angle;
};

// The entries refer to the texts inside the list, so PlacedContent can rotate them there later.
void AddTexts(const TGObjectList& list, std::vector<TextPlace>& texts)
{
    for (TGListIterator objects(list, false); objects.Next();) {
        const TGObjectSpec& object = objects.Spec();
        if (object->WhatObjInSet(TGObjectType::grp, TGObjectType::xtnlGrp))
            AddTexts(object->GroupList(), texts);
        else if (const TGText* const text = object->TextData())
            texts.push_back({object, text->Bounds().MidPt(), text->Angle()});
    }
}

/// The texts that are upside down compared to the previous content of the reference, with their previous
/// angle.
std::vector<TextPlace> TurnedTexts(const TGObject& content, const TGObject& before)
{
    constexpr double kRounding = 0.01;
    const auto across = [](const TextPlace& place) { return place.middle.h; };
    std::vector<TextPlace> known, texts, turned;
    AddTexts(before.ReferenceData().ObjList(), known);
    AddTexts(content.ReferenceData().ObjList(), texts);
    std::ranges::sort(known, {}, across);
    for (const TextPlace& place : texts) {
        // The list is sorted by h, so only a narrow band is searched: for h = 20, from 19.99 to
        // 20.01.
        auto same = std::ranges::lower_bound(known, place.middle.h - kRounding, {}, across);
        while (same != known.end() && same->middle.h <= place.middle.h + kRounding &&
               LineLength(same->middle, place.middle) > kRounding)
            ++same;
        // A negative cosine means that the directions differ by more than 90 degrees: 10 against
        // 190 degrees counts as turned, 10 against 60 does not. A text without a partner at the
        // same place, such as a new one, is left out.
        if (same != known.end() && LineLength(same->middle, place.middle) <= kRounding &&
            std::cos(same->angle - place.angle) < 0)
            turned.push_back({place.text, place.middle, same->angle});
    }
    return turned;
}

// Content

TGObject GroupOf(const TGLayer& layer)
{
    TGObject group(TGObjectType::grp);
    for (const TGObject& object : layer.LayerList()) {
        if (object.VisibleObjectTest() && object.NotEmptyObject() &&
            object.ObjectType() != TGObjectType::kRef)
            group.GroupList().Append(nullptr, object.Copy())->Deselect();
    }
    return group;
}

/// A reference with the whole content of the source, in the source's coordinates. Merges layers with the same
/// name.
TGObject ContentOf(TGPtr<TGDB> source, const TGObject& reference)
{
    TGObjectList groups;
    // names[i] belongs to groups[i], so both must grow together.
    std::vector<QString> names;
    const TGLayerFilter wanted =
        ReferenceNotes(reference).value(kVisibleLayersKey).toBool() ? VisibleLayers : AllLayers;
    for (TGLayerIterator each(source, false, wanted); each.Next();) {
        const TGObject group = GroupOf(*each.Layer());
        if (group.GroupList().empty())
            continue;
        NoteZeroPoint(group.GroupList(), source->EffectiveUnits().ZeroPt());
        // Names are compared as they are in this drawing, not as they are in the source.
        const QString name = LayerNameIn(reference, each.Layer()->Name());
        if (const auto known = std::ranges::find(names, name); known != names.end()) {
            TGObject& namesake = groups[(unsigned long)(known - names.begin())];
            namesake.GroupList().Append(nullptr, group.GroupList());
            namesake.SetChanged();
        } else {
            groups.Append(nullptr, group);
            names.push_back(name);
        }
    }
    TGObject content(TGObjectType::kRef);
    content.ReferenceData().SetObjList(groups);
    content.ReferenceData().SetLayerNames(names);
    return content;
}

/// The content, placed in the drawing. Texts keep the reading direction that they have in the reference,
/// after any flips and rotations.
TGObject PlacedContent(TGPtr<TGDB> db, const TGObject& reference, TGPtr<TGDB> source,
                       const QTransform& placement)
{
    // Each attempt starts from a fresh copy, since Carry changes the content it gets.
    const auto carried = [&](bool turnsTexts) {
        TGObject content = ContentOf(source, reference);
        Carry(db, content, placement, turnsTexts);
        return content;
    };
    const TGObject content = carried(false);
    const bool isUpright = placement.determinant() > 0 && placement.m11() > kNoise;
    if (isUpright) // a text with another direction was rotated in the source
        return content;
    const TGObject turnedRound = carried(true);
    // Fill has not yet replaced the content of the reference. At the first placement there is
    // none, so no text counts as turned and the first attempt is returned.
    const std::vector<TextPlace> turned = TurnedTexts(content, reference),
                                 turnedThen = TurnedTexts(turnedRound, reference);
    // Example: with 3 turned texts in the first attempt and 7 in the second, the first is kept,
    // and its 3 texts get their previous angles back. A tie also keeps the first.
    const bool isNearer = turnedThen.size() < turned.size();
    for (const TextPlace& place : isNearer ? turnedThen : turned)
        place.text->SetRotationAngle(place.angle);
    return isNearer ? turnedRound : content;
}

void Fill(TGPtr<TGDB> db, TGObject& reference, TGPtr<TGDB> source, const QTransform& placement)
{
    const TGObject content = PlacedContent(db, reference, source, placement);
    for (TGObject& layer : content.ReferenceData().ObjList())
        ScalePens(layer, PenScale(reference));
    TGReferenceDataRef data = reference.ReferenceData();
    data.SetObjList(content.ReferenceData().ObjList());
    data.SetLayerNames(content.ReferenceData().LayerNames());
    data.SetLastLoadTime(QDateTime::currentDateTime());
    // A mask of its own stays as it is. Otherwise the mask follows the new content, which may have
    // another size.
    if (!IsMasked(reference))
        FitMaskToContent(db, reference, placement);
}

} // namespace

TGObject MakeReference(TGPtr<TGDB> db, TGPtr<TGDB> source, const ReferenceOptions& options, double scale)
{
    TGObject reference(TGObjectType::kRef);
    reference.ReferenceData().SetScale(scale);
    AddReferenceNotes(reference, {{kVisibleLayersKey, options.visibleLayersOnly},
                                  {kPrefixKey, u""_qs + options.layerPrefix}});
    // RefillReference compares scales only if this note exists.
    if (options.keepsRealSize)
        AddReferenceNotes(reference, {{kSourceScaleKey, source->DefaultDrawingScale()}});
    Fill(db, reference, source, QTransform::fromScale(scale, scale));
    return reference.ReferenceData().ObjList().empty() ? TGObject() : reference;
}

void RefillReference(TGPtr<TGDB> db, TGObject& reference, TGPtr<TGDB> source)
{
    QTransform placement = PlacementOf(reference);
    const double before = ReferenceNotes(reference).value(kSourceScaleKey).toDouble();
    if (const double now = source->DefaultDrawingScale(); before > 0 && before != now) {
        TGReferenceDataRef data = reference.ReferenceData();
        // The extra scaling comes first, in the source's coordinates, so the source's origin stays
        // where it is in the drawing. Example: a noted scale of 50 and a current one of 100 double
        // the size.
        placement = QTransform::fromScale(now / before, now / before) * placement;
        data.SetScale(data.Scale() * now / before);
        SetReferenceMask(reference, data.ClipMask(), placement, IsMasked(reference));
        // Without the new value, the next refill would apply the same factor again.
        AddReferenceNotes(reference, {{kSourceScaleKey, now}});
    }
    Fill(db, reference, source, placement);
}

QString LayerNameIn(const TGObject& reference, const QString& name)
{
    // The prefix is added before the lookup: with the prefix "A-", the layer "Walls" is looked up
    // as "A-Walls".
    return LayerNameNow(reference, ReferenceNotes(reference).value(kPrefixKey).toString() + name);
}

void NoteWay(TGObject& reference, const QString& way)
{
    AddReferenceNotes(reference, {{kWayKey, way}});
}

QString NotedWay(const TGObject& reference)
{
    return ReferenceNotes(reference).value(kWayKey).toString();
}

void NoteFileTime(TGObject& reference, qint64 time)
{
    AddReferenceNotes(reference, {{kFileTimeKey, time}});
}

qint64 NotedFileTime(const TGObject& reference)
{
    return ReferenceNotes(reference).value(kFileTimeKey).toLongLong();
}

void MaskReference(TGObject& reference, const TGPolygonRef& mask)
{
    // The last argument marks the reference as masked, so that Fill leaves this mask alone at
    // later refills.
    SetReferenceMask(reference, mask, PlacementOf(reference), true);
}

void UnmaskReference(TGPtr<TGDB> db, TGObject& reference)
{
    FitMaskToContent(db, reference, PlacementOf(reference));
}

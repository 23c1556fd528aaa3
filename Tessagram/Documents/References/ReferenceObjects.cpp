#include "Tessagram/Documents/References/ReferenceObjects.h"

#include "BMUtilities/FourCharCode.h"
#include "Platform/PropertyList.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/DrawEffects.h"
#include "Tessagramdb/Files/TGCollection.h"

#include <QTransform>

#include <cmath>

// Whatever is done to a reference is done to its mask too. So it is enough to note where the mask's corners
// lie in the source: the way from there to where they are now is the way that new content has to go.

namespace {

constexpr quint32 kNotesTag = FourCharCode("RefN");
const QString kVisibleLayersKey = u"visibleLayersOnly"_qs;
const QString kPrefixKey = u"layerPrefix"_qs;
const QString kWayKey = u"way"_qs;
const QString kMaskedKey = u"masked"_qs;
const QString kCornersKey = u"cornersInSource"_qs;

/// Relative; what is smaller comes of rounding.
constexpr double kNoise = 1e-11;

QVariantMap NotesOf(const TGObject& reference)
{
    const std::shared_ptr<TGCollection> data = reference.ObjectData();
    return data ? Platform::PropertyList::Read(data->GetItem(kNotesTag, 0)).toMap() : QVariantMap();
}

void Note(TGObject& reference, const QVariantMap& more)
{
    QVariantMap notes = NotesOf(reference);
    notes.insert(more);
    const QByteArray bytes = Platform::PropertyList::Write(notes);
    reference.SetCollectionData(kNotesTag, 0, unsigned(bytes.size()), bytes.constData());
}

// Placement

QPointF CornerOf(const TGPolygonRef& mask, int index)
{
    return {mask.GetPoint(index).h, mask.GetPoint(index).v};
}

/// From the unit square to the parallelogram that has these corners in a row.
QTransform Spanned(QPointF first, QPointF second, QPointF third)
{
    const QPointF u = second - first, v = third - second;
    return {u.x(), u.y(), v.x(), v.y(), first.x(), first.y()};
}

bool IsUsable(const QTransform& t)
{
    return std::isfinite(t.m11() + t.m12() + t.m21() + t.m22() + t.dx() + t.dy()) && t.isInvertible();
}

/// From the source to the drawing. Where the notes do not tell, the source's origin is taken to lie on ours.
QTransform PlacementOf(const TGObject& reference)
{
    const TGReferenceDataRef data = reference.ReferenceData();
    const TGPolygonRef mask = data.ClipMask();
    const QVariantList noted = NotesOf(reference).value(kCornersKey).toList();
    const auto corner = [&](int i) {
        return QPointF(noted.value(2 * i).toReal(), noted.value(2 * i + 1).toReal());
    };
    const QTransform inSource = Spanned(corner(0), corner(1), corner(2));
    const QTransform here = Spanned(CornerOf(mask, 0), CornerOf(mask, 1), CornerOf(mask, 2));
    if (IsUsable(inSource) && IsUsable(here))
        return inSource == here ? QTransform() : inSource.inverted() * here;
    const QTransform told = QTransform().rotateRadians(data.RotAngle()).scale(data.Scale(), data.Scale());
    return IsUsable(told) ? told : QTransform();
}

void SetMask(TGObject& reference, const TGPolygonRef& mask, const QTransform& placement, bool isTheUsers)
{
    QVariantList corners;
    for (int i = 0; i < 3; ++i) {
        const QPointF corner = placement.inverted().map(CornerOf(mask, i));
        corners << corner.x() << corner.y();
    }
    Note(reference, {{kCornersKey, corners}, {kMaskedKey, isTheUsers}});
    reference.ReferenceData().SetClipMask(mask);
    reference.SetChanged();
}

/// Objects can be turned, and scaled along the axes. Any placement is a turn, a scaling and a turn.
void Carry(TGPtr<TGDB> db, TGObject& object, const QTransform& placement)
{
    const QPointF u(placement.m11(), placement.m12()), v(placement.m21(), placement.m22());
    const double uu = QPointF::dotProduct(u, u), uv = QPointF::dotProduct(u, v),
                 vv = QPointF::dotProduct(v, v);
    const double before = std::abs(uv) > kNoise * (uu + vv) ? std::atan2(2 * uv, uu - vv) / 2 : 0;
    const QPointF axis = u * std::cos(before) + v * std::sin(before);
    const double side = placement.determinant() < 0 && axis.x() < 0 ? -1 : 1; // flipped, and not upside down
    const double horizontal = side * std::hypot(axis.x(), axis.y());
    const double vertical = placement.determinant() / horizontal;
    const double after = std::atan2(side * axis.y(), side * axis.x());

    if (before != 0)
        object.Rotate(db, -before, {});
    if (std::abs(horizontal - 1) > kNoise || std::abs(vertical - 1) > kNoise)
        object.Map(db, {0, 0, 1, 1}, {0, 0, horizontal, vertical});
    if (std::abs(after) > kNoise)
        object.Rotate(db, after, {});
    object.Offset(db, {placement.dx(), placement.dy()});
}

/// With room for pens and shadows. Content that is nothing leaves the mask as it is.
void FitMaskToContent(TGPtr<TGDB> db, TGObject& reference, const QTransform& placement)
{
    constexpr double kMargin = 1;
    TGRect area;
    for (const TGObject& layer : reference.ReferenceData().ObjList()) {
        for (const TGObject& object : layer.GroupList())
            area |= WithShadows(object.Extents(db), object, 1);
    }
    const TGPolygonRef mask = area.Null() ? reference.ReferenceData().ClipMask()
                                          : TGPolygonRef(TGRect(area.left - kMargin, area.top - kMargin,
                                                                area.right + kMargin, area.bottom + kMargin));
    SetMask(reference, mask, placement, false);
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

/// A reference that is all content, in the source's coordinates. Layers of one name are one here.
TGObject ContentOf(TGPtr<TGDB> source, const TGObject& reference)
{
    TGObjectList groups;
    std::vector<QString> names;
    const TGLayerFilter wanted =
        NotesOf(reference).value(kVisibleLayersKey).toBool() ? VisibleLayers : AllLayers;
    for (TGLayerIterator each(source, false, wanted); each.Next();) {
        const TGObject group = GroupOf(*each.Layer());
        if (group.GroupList().empty())
            continue;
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

void Fill(TGPtr<TGDB> db, TGObject& reference, TGPtr<TGDB> source, const QTransform& placement)
{
    TGObject content = ContentOf(source, reference);
    Carry(db, content, placement);
    TGReferenceDataRef data = reference.ReferenceData();
    data.SetObjList(content.ReferenceData().ObjList());
    data.SetLayerNames(content.ReferenceData().LayerNames());
    data.SetLastLoadTime(QDateTime::currentDateTime());
    if (!IsMasked(reference))
        FitMaskToContent(db, reference, placement);
}

} // namespace

TGObject MakeReference(TGPtr<TGDB> db, TGPtr<TGDB> source, const ReferenceOptions& options, double scale)
{
    TGObject reference(TGObjectType::kRef);
    reference.ReferenceData().SetScale(scale);
    Note(reference,
         {{kVisibleLayersKey, options.visibleLayersOnly}, {kPrefixKey, u""_qs + options.layerPrefix}});
    Fill(db, reference, source, QTransform::fromScale(scale, scale));
    return reference.ReferenceData().ObjList().empty() ? TGObject() : reference;
}

void RefillReference(TGPtr<TGDB> db, TGObject& reference, TGPtr<TGDB> source)
{
    Fill(db, reference, source, PlacementOf(reference));
}

QString LayerNameIn(const TGObject& reference, const QString& name)
{
    return NotesOf(reference).value(kPrefixKey).toString() + name;
}

void NoteWay(TGObject& reference, const QString& way)
{
    Note(reference, {{kWayKey, way}});
}

QString NotedWay(const TGObject& reference)
{
    return NotesOf(reference).value(kWayKey).toString();
}

bool IsMasked(const TGObject& reference)
{
    return NotesOf(reference).value(kMaskedKey).toBool();
}

void MaskReference(TGObject& reference, const TGPolygonRef& mask)
{
    SetMask(reference, mask, PlacementOf(reference), true);
}

void UnmaskReference(TGPtr<TGDB> db, TGObject& reference)
{
    FitMaskToContent(db, reference, PlacementOf(reference));
}

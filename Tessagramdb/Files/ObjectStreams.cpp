/*
 * Writes and reads lists of objects, polygons and collections on a stream. A list is a marker, a
 * count and the objects, each behind its own marker; groups lead back into these functions, so
 * StObjectNesting limits the depth. Counts from a stream are checked before memory is reserved for
 * them, and damaged input ends in an exception.
 */
#include "Tessagramdb/Files/ObjectStreams.h"

#include "Tessagramdb/Files/TGCollection.h"
#include "Tessagramdb/Lists/TGObjectSequence.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

namespace {

constexpr quint32 kListMarker = FourCharCode("LST_");
constexpr quint32 kObjectMarker = FourCharCode("OBJ_");
constexpr qint64 kFirstVersionWithMarkers = 2;
/// Every object has at least a rectangle and its undo numbers.
constexpr qint64 kSmallestObject = 48;
constexpr qint64 kPointSize = 16;

// The number of StObjectNesting guards alive, shared by reading and writing.
int gNesting = 0;

void CheckMarker(TGStreamBase& stream, quint32 marker, const char* problem)
{
    // In older streams there is no marker, so the version test must come first; otherwise
    // GetMarker would consume the bytes that follow.
    if (stream.streamVersion >= kFirstVersionWithMarkers && stream.GetMarker() != marker) {
        stream.SetFailed();
        throw std::runtime_error(problem);
    }
}

} // namespace

void PutList(const TGObjectList& list, TGStreamBase& stream, TGObjectTest test)
{
    // Tests can show messages to the user, so each object is tested only once.
    std::vector<const TGObject*> objects;
    objects.reserve(list.size());
    for (const unsigned long place : TGObjectSequence::LivePlaces(list.Sequence())) {
        // Empty members of a group are kept, since a dimension finds its parts by their index.
        const TGObject& object = list[place];
        if (!object.Placeholder() && (!test || (object.*test)()))
            objects.push_back(&object);
    }

    const StObjectNesting level;
    stream.PutMarker(kListMarker);
    // The count precedes the objects, so the list has to be filtered before anything is written.
    stream.PutSInt32(qint32(objects.size()));
    for (const TGObject* object : objects) {
        stream.PutMarker(kObjectMarker);
        object->Put(stream);
    }
}

void GetList(TGObjectList list, TGStreamBase& stream)
{
    const StObjectNesting level;
    CheckMarker(stream, kListMarker, "corrupt list");
    const qint32 count = stream.GetSInt32();
    if (!stream.CheckCount(count, kSmallestObject))
        throw std::runtime_error("corrupt list");

    if (TGObjectSequence* const sequence = list.Sequence())
        sequence->Reserve((unsigned long)count);
    for (qint32 i = 0; i < count; ++i) {
        CheckMarker(stream, kObjectMarker, "corrupt object");
        std::unique_ptr<TGObject> object = TGObject::FromStream(stream);
        // Checked for each object, so one that was cut short is not appended. Objects read before
        // it stay in the list.
        if (!stream.Good())
            throw std::runtime_error("corrupt object");
        list.AppendAsSaved(std::move(object));
    }
}

bool ListContainsList(const TGObjectList& list, const TGObjectList& wanted)
{
    // Searches depth first through groups and symbols. The outer list itself is not compared, so a
    // list does not count as containing itself.
    return std::ranges::any_of(list.begin(), list.end(), [&wanted](const TGObject& object) {
        const bool isGroup = object.ObjectType() == TGObjectType::grp;
        if (!isGroup && object.ObjectType() != TGObjectType::user)
            return false;
        const TGObjectList members = isGroup ? object.GroupList() : object.SymList();
        return members == wanted || ListContainsList(members, wanted);
    });
}

StObjectNesting::StObjectNesting()
{
    // The test precedes the increment: a constructor that throws gets no destructor call, so the
    // count would otherwise stay too high.
    if (gNesting >= kDeepestNesting)
        throw std::runtime_error("Objects are nested too deep.");
    ++gNesting;
}

StObjectNesting::~StObjectNesting()
{
    --gNesting;
}

void PutPoly(const TGPolygonRef& polygon, TGStreamBase& stream)
{
    stream.PutBool(polygon.Closed());
    stream.PutUInt32(quint32(polygon.size()));
    for (const TGPoint& point : polygon.Vertices())
        stream.PutTGPoint(point);
}

TGPolygonRef GetPoly(TGStreamBase& stream)
{
    const bool closed = stream.GetBool();
    const quint32 count = stream.GetUInt32();
    // Must come before the vector is created, whose size is taken straight from the stream.
    if (!stream.CheckCount(count, kPointSize))
        throw std::runtime_error("corrupt polygon");
    std::vector<TGPoint> points(count);
    for (TGPoint& point : points)
        point = stream.GetTGPoint();
    TGPolygonRef polygon(points);
    polygon.SetClosed(closed);
    return polygon;
}

void PutCollection(const TGCollection* collection, TGStreamBase& stream)
{
    // QByteArray("") is empty but not null. A missing collection therefore passes the test below,
    // which treats null as a failed Flatten.
    const QByteArray data = collection ? collection->Flatten() : QByteArray("");
    if (data.isNull())
        throw std::runtime_error("A collection is too large to be saved.");
    stream.PutData(data);
}

std::shared_ptr<TGCollection> GetCollection(TGStreamBase& stream)
{
    const QByteArray data = stream.GetData();
    if (data.isEmpty())
        return nullptr;
    auto collection = std::make_shared<TGCollection>();
    // Data that cannot be read completely is noted as a loss instead of stopping the load; the
    // items that were read are kept.
    if (collection->Unflatten(data) != TGCollection::kFound)
        stream.NoteLoss();
    // An empty collection becomes null, the same result as for an object saved without one.
    return collection->CountItems() > 0 ? collection : nullptr;
}

/*
 * Finds out what references to other drawings show on the layers of this one, and keeps them up to
 * date when a layer is renamed. The references are on a layer of their own, and their record has
 * two parallel lists: the content and the names of the layers it is assigned to.
 * ForEachReference() matches these names with a layer, and the queries for a layer's lists, for
 * whether it is referenced and for the area to redraw are built on it. A rename changes the
 * assigned names and leaves a note of the original ones, which LayerNameNow() reads.
 */
#include "Tessagramdb/Object/TGReferences.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/ReferenceMask.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>

TGReferenceDataRef TGObject::ReferenceData() const
{
    const auto* reference = RecordAs<TGReferenceDataRef>();
    return reference ? *reference : TGReferenceDataRef();
}

void TGObject::SetReferenceData(const TGReferenceDataRef& data)
{
    ReplaceRecord(data);
}

namespace {

/// Calls found(reference, members) for every visible reference that shows the layer.
template <typename Found>
void ForEachReference(const TGPtr<TGDB>& db, const QString& layerName, Found found)
{
    const auto references = db->FindLayer(ReferencesLayerName());
    if (!references)
        return;
    // Hidden references and objects of other kinds are skipped.
    for (const TGObject& object : references->LayerList()) {
        if (object.ObjectType() != TGObjectType::kRef || !object.VisibleObjectTest())
            continue;
        const TGReferenceDataRef data = object.ReferenceData();
        const TGObjectList content = data.ObjList();
        const std::vector<QString>& names = data.LayerNames();
        // Name i belongs to content list i. The shorter list sets the limit, so an entry without a
        // partner is ignored. If several names match, found() is called several times for the same
        // reference.
        for (std::size_t i = 0; i < names.size() && i < content.size(); ++i)
            if (names[i] == layerName)
                found(object, content[i].GroupList());
    }
}

/// Maps the original names of renamed layers to their current names.
const QString kRenamedLayersKey = QStringLiteral("renamedLayers");

void NoteRenamedLayer(TGObject& reference, const QString& before, const QString& after)
{
    QVariantMap renamed = ReferenceNotes(reference).value(kRenamedLayersKey).toMap();
    // Iterating over a QVariantMap yields its values, so this searches the current names and not
    // the original ones. After A became B, renaming B to C changes the entry of A to C instead of
    // adding one for B. LayerNameNow() then needs a single step from A to C.
    const auto known = std::ranges::find(renamed, QVariant(before));
    if (known != renamed.end())
        *known = after;
    else
        renamed.insert(before, after);
    AddReferenceNotes(reference, {{kRenamedLayersKey, renamed}});
}

} // namespace

QString ReferencesLayerName()
{
    return LocalizedText(QStringLiteral("References"));
}

void FollowRenamedLayer(TGPtr<TGDB> db, const QString& before, const QString& after)
{
    const auto references = db->FindLayer(ReferencesLayerName());
    // The layer already has its new name at this point, so a layer found under the old one must be
    // a different layer.
    if (!references || db->FindLayer(before)) // another layer has the old name, and shows the content
        return;
    for (TGObject& object : references->LayerList()) { // includes deleted references, which Undo may restore
        if (object.ObjectType() != TGObjectType::kRef ||
            !std::ranges::count(object.ReferenceData().LayerNames(), before))
            continue;
        NoteRenamedLayer(object, before, after);
        TGReferenceDataRef data = object.ReferenceData();
        // The names are replaced in a copy and then handed back through the record's handle.
        // Several entries can have the old name, and all of them change.
        std::vector<QString> names = data.LayerNames();
        std::ranges::replace(names, before, after);
        data.SetLayerNames(names);
    }
}

QString LayerNameNow(const TGObject& reference, const QString& name)
{
    // A name without a note was not changed, so it serves as its own default.
    return ReferenceNotes(reference).value(kRenamedLayersKey).toMap().value(name, name).toString();
}

std::vector<TGObjectList> ShownContent(TGPtr<TGDB> db, const TGObject& reference)
{
    std::vector<TGObjectList> shown;
    const TGReferenceDataRef data = reference.ReferenceData();
    const TGObjectList content = data.ObjList();
    const std::vector<QString>& names = data.LayerNames();
    for (std::size_t i = 0; i < names.size() && i < content.size(); ++i) {
        const std::shared_ptr<TGLayer> layer = db ? db->FindLayer(names[i]) : nullptr;
        // Content assigned to a layer that doesn't exist is left out, like that of a hidden layer.
        if (!db || (layer && layer->Visible()))
            shown.push_back(content[i].GroupList());
    }
    return shown;
}

// Both vectors grow in step, so entries with the same position belong together. They are not
// cleared first, and a null layer leaves them as they are.
void GetRefInfoForLayer(TGPtr<TGDB> db, std::shared_ptr<TGLayer> layer, std::vector<TGObjectList>& lists,
                        std::vector<TGReferenceDataRef>& references, TGObjectTest test)
{
    if (layer)
        ForEachReference(db, layer->Name(), [&](const TGObject& reference, const TGObjectList& members) {
            if (test && !(reference.*test)())
                return;
            lists.push_back(members);
            references.push_back(reference.ReferenceData());
        });
}

std::vector<TGObjectList> GetRefListsForLayer(TGPtr<TGDB> db, std::shared_ptr<TGLayer> layer)
{
    std::vector<TGObjectList> lists;
    std::vector<TGReferenceDataRef> references;
    GetRefInfoForLayer(db, layer, lists, references);
    return lists;
}

bool LayerIsReferenced(TGPtr<TGDB> db, std::shared_ptr<TGLayer> layer)
{
    // A reference counts even if its list for this layer is empty, since one list is added for
    // every match.
    return !GetRefListsForLayer(db, layer).empty();
}

TGRect AccumulateLayerRefInval(TGPtr<TGDB> db, const QString& layerName)
{
    TGRect area;
    // Takes the extents of the whole reference, including content on other layers. A reference
    // that is reported twice doesn't matter for a union.
    ForEachReference(db, layerName,
                     [&](const TGObject& reference, const TGObjectList&) { area |= reference.Extents(db); });
    return area;
}

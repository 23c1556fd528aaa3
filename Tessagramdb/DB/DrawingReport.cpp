/*
 * Builds plain-text reports about a drawing, and version strings. DumpObjects writes a title and
 * then either walks the selected objects or passes whole lists to DumpList. DumpEntries and
 * DumpObject call each other, so nested groups and symbols are followed to any depth. Both reports
 * are empty strings for a null drawing.
 */
#include "Tessagramdb/DB/DrawingReport.h"

#include "Platform/Bundle.h"
#include "Platform/PropertyList.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGProcedural.h"
#include "Tessagramdb/Files/TGCollection.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QSysInfo>
#include <QUrl>

#include <sstream>

namespace {

const std::string kRule(40, '-');

std::string Title(const TGDB& db)
{
    return "Report for \"" + db.GetFileName().toStdString() + '"';
}

void DumpObject(const TGObject& object, int depth, std::ostream& out);

void DumpEntries(const TGObjectList& list, int depth, std::ostream& out)
{
    for (const TGObject& object : list)
        DumpObject(object, depth, out);
}

void DumpObject(const TGObject& object, int depth, std::ostream& out)
{
    out << std::string(2 * depth, ' ') << (object.Deleted() ? "(deleted) " : "")
        << object.ObjectName().toStdString() << ' ' << object.Bounds().Description().toStdString();
    // The address shows whether two objects in a report share one collection.
    if (const std::shared_ptr<TGCollection> data = object.ObjectData())
        out << "Has collection " << reinterpret_cast<std::uintptr_t>(data.get()) << " with "
            << data->CountItems() << " items.\n";
    out << '\n';
    // Groups and symbol instances supply their members through different lists. For other kinds
    // nothing more is written, which ends the recursion.
    if (object.WhatObjInSet(TGObjectType::grp, TGObjectType::xtnlGrp))
        DumpEntries(object.GroupList(), depth + 1, out);
    else if (object.ObjectType() == TGObjectType::user)
        DumpEntries(object.SymList(), depth + 1, out);
}

void DumpList(const std::string& name, const TGObjectList& list, std::ostream& out)
{
    // The first number matches the unindented entries below, since DumpEntries also writes deleted
    // objects. The second can be smaller.
    out << name << '(' << list.size() << " total, " << DoCountList(list, false, false)
        << " visible / not in undo)\n";
    DumpEntries(list, 0, out);
    out << '\n';
}

} // namespace

std::string DumpObjects(TGPtr<TGDB> db, TGReportScope scope)
{
    if (!db)
        return {};
    std::ostringstream out;
    out << '\n' << kRule << '\n' << Title(*db);
    switch (scope) {
    case TGReportScope::selected:
        break;
    case TGReportScope::selection:
        out << "- Selection Only";
        break;
    case TGReportScope::currentLayer:
        out << "- Current Layer";
        break;
    case TGReportScope::entireDrawing:
        out << "- Entire Drawing";
        break;
    }
    out << '\n' << kRule << '\n';

    // Both scopes list the same objects and differ only in the title, to which `selected` adds
    // nothing.
    if (scope == TGReportScope::selected || scope == TGReportScope::selection) {
        TGObjectIterator selected(db, false, &TGObject::SelectedObjectTest, RequestedLayers);
        while (selected.Next())
            DumpObject(*selected.Object(), 0, out);
    } else {
        const bool all = scope == TGReportScope::entireDrawing;
        for (const std::shared_ptr<TGLayer>& layer : *db->Layers()) {
            if (all || layer == db->CurrentLayer())
                DumpList("Layer: " + layer->Name().toStdString(), layer->LayerList(), out);
        }
        // Guide lines and symbols are kept by the drawing and not by a layer, so only the entire
        // drawing includes them. They get no heading when empty, whereas an empty layer still
        // does.
        if (all && !db->GuideLineList().empty())
            DumpList("GuideLine List: ", db->GuideLineList(), out);
        if (all && !db->SymbolList().empty())
            DumpList("Symbol List: ", db->SymbolList(), out);
    }
    out << '\n';
    return out.str();
}

std::string DrawingLayerSummary(TGPtr<TGDB> db)
{
    if (!db)
        return {};
    std::ostringstream out;
    out << '\n' << kRule << '\n' << Title(*db) << "\nObject count: " << db->CountWindow() << '\n';
    // Only the layer's own entries are counted: a group is one object, whatever it contains.
    for (const std::shared_ptr<TGLayer>& layer : *db->Layers())
        out << "Layer: " << layer->Name().toStdString() << " (" << layer->LayerList().size() << " objects)\n";
    out << '\n' << kRule << "\n\n";
    return out.str();
}

void PrintObjectName(const TGObjectSpec& object, std::ostream& out)
{
    out << object->ObjectName().toStdString();
}

QString GetXTNLVersionString(const QUrl& bundle)
{
    // Turns qrc:/a/b into :/a/b, the form in which Qt opens resources. For other URLs that are not
    // local files, toLocalFile returns an empty string, and no bundle is opened.
    const QString root = bundle.scheme() == u"qrc" ? u':' + bundle.path() : bundle.toLocalFile();
    const QByteArray info = root.isEmpty() ? QByteArray() : Platform::Bundle(root).Data(u"Info.plist"_qs);
    // A list that is not a dictionary becomes an empty map, so it ends in the same empty string as
    // a missing key.
    return Platform::PropertyList::Read(info)
        .toMap()
        .value(u"CFBundleShortVersionString"_qs, u""_qs)
        .toString();
}

QString GetAppVersionString()
{
    return u"unknown version"_qs;
}

std::string AppVersionString()
{
    return GetAppVersionString().toStdString();
}

QString GetSysVersionString()
{
    return u"%1 (%2 %3)"_qs.arg(QSysInfo::prettyProductName(), QSysInfo::kernelType(),
                                QSysInfo::kernelVersion());
}

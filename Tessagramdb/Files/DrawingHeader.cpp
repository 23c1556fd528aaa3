/*
 * Writes and reads one section that contains the drawing's tables, styles, ruler, layers, views,
 * dimension settings and sheets as nested blocks. The blocks are found by their position, since
 * most markers are ignored when reading, so GetHeader must call its readers in exactly the order
 * in which PutHeader writes.
 */
#include "Tessagramdb/Files/DrawingHeader.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/ViewRec.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Drawing/RulerRec.h"
#include "Tessagramdb/Files/LayerBlocks.h"
#include "Tessagramdb/Files/SectionStreams.h"
#include "Tessagramdb/Files/TablesBlock.h"
#include "Tessagramdb/Layers/TGSheet.h"

namespace {

constexpr quint32 kResourcesMarker = FourCharCode("RSRC");
constexpr quint32 kMenusMarker = FourCharCode("MTab");
constexpr quint32 kRulerMarker = FourCharCode("WRul");
constexpr quint32 kViewsMarker = FourCharCode("View");
constexpr quint32 kDimensionsMarker = FourCharCode("DMS2");
constexpr quint32 kOldDimensionsMarker = FourCharCode("DIMS");

/// Old versions stored menus here. Readers skip them.
void PutMenuTables(TGStreamBase& stream)
{
    constexpr int kNumbers = 30;
    PutSection(stream, kMenusMarker, [&stream] {
        for (int i = 0; i < kNumbers; ++i)
            stream.PutSInt16(0);
    });
}

void PutViews(TGPtr<TGDB> db, TGStreamBase& stream)
{
    PutSection(stream, kViewsMarker, [&] {
        // The file contains the count minus one: three views are stored as 2, none as -1.
        stream.PutSInt32(qint32(db->Views().size()) - 1);
        for (const ViewRec& view : db->Views())
            view.Put(stream);
    });
}

void GetViews(TGPtr<TGDB> db, TGStreamBase& stream)
{
    constexpr qint64 kSmallestView = 13;
    std::vector<ViewRec>& views = db->Views();
    views.clear();
    GetSection(stream, [&](quint32) {
        // Widened before adding, so that even the largest 32-bit number cannot overflow.
        const qint64 count = qint64(stream.GetSInt32()) + 1;
        if (!stream.CheckCount(count, kSmallestView))
            return;
        for (qint64 i = 0; i < count; ++i) {
            ViewRec view;
            view.Get(stream);
            CheckReading(stream);
            // Views with a zoom of 0 are read, to get past them, but dropped. The drawing can thus
            // have fewer views than the file.
            if (view.Zoom() != 0)
                views.push_back(view);
        }
    });
}

void GetDimensions(TGPtr<TGDB> db, TGStreamBase& stream)
{
    GetSection(stream, [&](quint32 marker) {
        TGDimensionSettings settings;
        // Only the old marker selects format 1. The drawing's settings are replaced after the
        // check of the stream.
        settings.Get(stream, marker == kOldDimensionsMarker ? 1 : 2);
        CheckReading(stream);
        db->SetDimensionSetup(settings);
    });
}

} // namespace

void PutHeader(TGPtr<TGDB> db, TGStreamBase& stream, TGLayerFilter layers, TGObjectTest objects)
{
    PutSection(stream, kResourcesMarker, [&] {
        PutMenuTables(stream);
        PutTables(db, stream);
        PutStyleTables(db, stream);
        PutSection(stream, kRulerMarker, [&] { db->GetRuler()->Put(stream); });
        PutLayers(db, stream, layers, objects);
        PutViews(db, stream);
        PutSection(stream, kDimensionsMarker, [&] { db->DimSetup().Put(stream); });
        PutSheets(db, stream);
    });
}

void GetHeader(TGPtr<TGDB> db, TGStreamBase& stream)
{
    // The map applies to one file. Clearing it first removes entries from an earlier reading that
    // ended with an exception and did not reach the last line.
    db->LayerIDMap().clear();
    GetSection(stream, [&](quint32) {
        // Passes over the block that PutMenuTables writes.
        stream.SkipSection();
        GetTables(db, stream);
        GetStyleTables(db, stream);
        GetSection(stream, [&](quint32) { db->GetRuler()->Get(stream); });
        GetLayers(db, stream);
        GetViews(db, stream);
        GetDimensions(db, stream);
        GetSheets(db, stream);
    });
    db->LayerIDMap().clear();
}

/*
 * Runs the library's preparations in a fixed sequence and supplies the command that goes to the
 * layer of the selection. The command is registered as the last step and looks up the active
 * drawing each time it runs, so it needs no drawing at the start.
 */
#include "Tessagramdb/LibraryStart.h"

#include "BMUtilities/ApplicationFiles.h"
#include "BMUtilities/SystemExtensions.h"
#include "Platform/Memory.h"
#include "Tessagramdb/Commands/XTNLMiscCommands.h"
#include "Tessagramdb/DB/DuplicateOffsets.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QImageReader>

#include <algorithm>

namespace {

/// A photo from a phone exceeds the toolkit's default limit.
void AllowLargePictures()
{
    constexpr double kShareOfMemory = 1 / 8.0;
    constexpr double kMegabyte = 1 << 20;
    // The limit counts in megabytes: 16 GB of memory gives 16384 / 8 = 2048. The maximum keeps a
    // computer with little memory from falling below the limit already set.
    const int share = int(kShareOfMemory * Platform::MemorySize() / kMegabyte);
    QImageReader::setAllocationLimit(std::max(share, QImageReader::allocationLimit()));
}

} // namespace

void ITGApplication()
{
    AllowLargePictures();
    TGUserDefaults::InitPreference();
    InitSystemExtensions();
    CreateAppSiblingFolder(LocalizedText(QStringLiteral("Stationery")));
    ResetOffsets();
    InitFileTranslators();
    AddXTNLMiscCmmd(LocalizedText(QStringLiteral("Activate Layer")), 0, HandleGotoLayer);
}

void CreateAppSiblingFolder(const QString& name)
{
    FindSecondaryPreferencesFolderURL(name, true);
}

bool HandleGotoLayer(const QString&, long)
{
    const TGPtr<TGDB> db = ActiveDrawingWindow();
    if (!db)
        return false;
    // With no layer or several, nothing happens, but the result is still true, since it only tells
    // whether a drawing is open.
    if (const TGSelectionInfo* selection = db->GetSelectionInfo(); selection->LayerCount() == 1)
        db->ChangeCurrentLayer(selection->FirstLayer());
    return true;
}

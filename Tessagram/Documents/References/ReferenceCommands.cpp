/*
 * Places other drawings in this one as reference objects, and updates, masks, binds and deletes
 * them. The references are found on a single layer, in the order of its list. Placing and updating
 * first read the file into a temporary drawing, and change this one only if that succeeds.
 * Masking, binding and deleting first ask for permission to change what is locked. The table of
 * commands connects the menu with these functions, and enables a command only if there is
 * something for it to work on.
 */
#include "Tessagram/Documents/References/ReferenceCommands.h"

#include "BMUtilities/Alerts.h"
#include "Platform/Defaults.h"
#include "Platform/NotificationCenter.h"
#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagram/Documents/Files/ImportFiles.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/References/ReferenceObjects.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/Dimensions/CoordinateDimensions.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/Lists/CopyObjects.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/TGReferences.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Selection/TGPicking.h"
#include "Tessagramdb/Selection/TouchTests.h"

#include <QDir>
#include <QScopeGuard>

#include <optional>

namespace {

enum WhichLayers { kAllLayers, kVisibleLayers };
enum WhichName { kNoPrefix, kDrawingName, kCustomPrefix };

QString FileOf(TGPtr<TGDB> db)
{
    const auto* const document = dynamic_cast<const TGDocument*>(db->Document().Get());
    return document ? document->filePath() : QString();
}

/// The folder with symbolic links resolved, if it exists.
QDir RealFolderOf(const QFileInfo& file)
{
    // Only the folder is resolved, not the file itself, which may be a link. The path is empty if
    // the folder doesn't exist.
    const QString path = file.dir().canonicalPath();
    return path.isEmpty() ? file.absoluteDir() : QDir(path);
}

// Reading

/// Reads the file into `source`. Returns an error message, or an empty text if all of the file was read.
QString WhyNotRead(TGPtr<TGDB> db, const QString& path, TGDB& source)
{
    const QFileInfo file(path);
    if (!file.isFile())
        return ReferenceText("The file cannot be found.");
    // Compares the paths with links resolved, so a link to this drawing is refused, too. A drawing
    // that was never saved has an empty path here, which can't equal that of an existing file.
    if (file.canonicalFilePath() == QFileInfo(FileOf(db)).canonicalFilePath())
        return ReferenceText("A drawing cannot refer to itself.");

    const TGPtr<TGDB> active = SetActiveDrawingWindow(&source);
    // Makes the previous drawing active again on each way out of the function. The source is about
    // to be filled, and is active only during that.
    const auto putBack = qScopeGuard([&active] { SetActiveDrawingWindow(active); });
    const QUrl url = QUrl::fromLocalFile(path);
    const auto translator = FindTranslator(url);
    Platform::Error error;
    // A file that no translator recognizes is tried as one of the program's own drawings.
    const bool isRead =
        ReadFileWithXTNLTranslator(translator ? translator : TessagramTranslator(), &source, url, {}, &error);
    const bool isDrawing = source.BeenSaved(); // pages from other programs are never marked as saved
    // A file that was read only in part counts as a failure. Otherwise, an update would replace a
    // complete reference with an incomplete one.
    if (isRead && isDrawing && source.WasReadWhole())
        return {};
    return error.text.isEmpty() ? ReferenceText("The file is damaged or is not a drawing.") : error.text;
}

// Changing

/// Makes the layers that the reference needs. A new layer looks like the source layer, and gets the scale
/// at which its areas are correct. Existing layers are not changed.
std::shared_ptr<TGLayer> MakeLayersFor(TGPtr<TGDB> db, const TGObject& reference, TGPtr<TGDB> source)
{
    // Collect these names before LayerForReference(): after it, the loop relies on finding a layer
    // for each of them, and new layers could no longer be told from existing ones.
    std::vector<QString> missing = reference.ReferenceData().LayerNames();
    std::erase_if(missing, [&db](const QString& name) { return db->FindLayer(name) != nullptr; });
    const std::shared_ptr<TGLayer> own = LayerForReference(db, reference);
    for (TGLayerIterator shown(source, false, AllLayers); shown.Next();) {
        const QString name = LayerNameIn(reference, shown.Layer()->Name());
        if (std::ranges::count(missing, name) == 0)
            continue;
        TGLayer& layer = *db->FindLayer(name);
        // With a source layer at a scale of 100 and a reference enlarged by 2, the new layer gets
        // 50: what was 1 long is now drawn 2 long, and still stands for 100.
        layer.SetEffectiveScale(shown.Layer()->EffectiveScale() / reference.ReferenceData().Scale());
        TakeLook(layer, *shown.Layer());
    }
    if (!missing.empty())
        db->PostStateChangeNotification(u"TGDBLayerStateChangedNotification"_qs);
    return own;
}

/// `time` must be from before reading the file, since somebody may have written it again during that.
void NoteFile(TGObject& reference, const QString& path, qint64 time)
{
    const QFileInfo file(path);
    reference.ReferenceData().SetSource(QUrl::fromLocalFile(file.absoluteFilePath()));
    reference.ReferenceData().SetDisplayName(file.fileName());
    NoteFileTime(reference, time);
}

template <typename Function>
void Change(TGPtr<TGDB> db, const TGObjectSpec& reference, Function change)
{
    // Invalidates the object before and after the change, since its bounds can differ. The state
    // for undo must be saved before `change` runs.
    db->InvalObject(reference);
    db->SetObjectUndo(reference);
    change(static_cast<TGObject&>(reference));
    db->InvalObject(reference);
    ShowNewSelection(db);
}

void Remove(TGPtr<TGDB> db, const TGObjectSpec& object)
{
    // Undo and the redrawing of the old area need the object as it was, so both come before the
    // deletion.
    db->SetUndo();
    db->InvalSelection();
    db->InvalObject(object);
    object->VirtualDelete(db);
    ShowNewSelection(db);
}

/// Updates the references from the file `located` or, if that is empty, each from its own file. Shows one
/// message for all files that can't be read.
void Refill(TGPtr<TGDB> db, const References& references, const QString& located = {})
{
    const TGGesture step(db);
    QStringList problems;
    for (const TGObjectSpec& each : references) {
        // The path is empty if the file can't be found. WhyNotRead() then reports that, and the
        // loop goes on with the next reference.
        const QString path = located.isEmpty() ? FindReferencedFile(db, each) : located;
        const qint64 time = Platform::FileState::Of(path).seconds;
        TGDB source;
        if (const QString reason = WhyNotRead(db, path, source); !reason.isEmpty()) {
            problems << u"%1: %2"_qs.arg(each->ReferenceData().CopyDisplayName(), reason);
            continue;
        }
        // The order matters: MakeLayersFor() takes the layer names from the reference, so the
        // reference must have its new content by then.
        Change(db, each, [&](TGObject& changed) {
            RefillReference(db, changed, &source);
            NoteFile(changed, path, time);
            MakeLayersFor(db, changed, &source);
        });
    }
    // Several references to the same lost file produce the same line, which is shown once.
    problems.removeDuplicates();
    if (!problems.isEmpty())
        TGStandardAlert1(0, ReferenceText("References that cannot be updated stay as they were."),
                         problems.join(u'\n'), LocalizedText(u"OK"_qs));
}

bool MayChange(TGPtr<TGDB> db, const References& references)
{
    const auto isLocked = [](const TGObjectSpec& each) { return each->Locked(); };
    // The tests go from left to right. An empty list is refused without a question, then the layer
    // is checked, and the question about locked references comes once for all of them, not for
    // each.
    return !references.empty() &&
           db->UnlockLayerOrModifyPermissionGranted(db->FindLayer(ReferencesLayerName())) &&
           (std::ranges::none_of(references, isLocked) || OKToUnlock());
}

bool MayAddToLayersOf(TGPtr<TGDB> db, const TGObject& reference)
{
    const TGReferenceDataRef data = reference.ReferenceData();
    // A layer that doesn't exist yet can't be locked, so it passes. The first refusal ends the
    // questions.
    return std::ranges::all_of(data.LayerNames(), [db](const QString& name) {
        const std::shared_ptr<TGLayer> layer = db->FindLayer(name);
        return !layer || db->UnlockLayerOrModifyPermissionGranted(layer);
    });
}

/// Whether any part of the object is visible inside the mask.
bool ShowsInside(const TGPolygonRef& mask, TGObject object)
{
    // A group shows if one of its visible members does, at any depth. Its own outline isn't
    // tested, since it may have empty space just where the mask is.
    if (object.WhatObjInSet(TGObjectType::grp, TGObjectType::xtnlGrp)) {
        const TGObjectList members = object.GroupList();
        return std::any_of(members.begin(), members.end(), [&mask](const TGObject& member) {
            return member.VisibleObjectTest() && ShowsInside(mask, member);
        });
    }
    // The mask doesn't repeat its first corner, so its last side would not be tested. A rectangle
    // becomes 5 points for its 4 sides.
    TGPolygonRef border(mask.Points());
    border.Points().push_back(mask.front());
    // An object that neither ends inside the mask nor crosses its border covers either all of it or nothing.
    return object.IsContainedInPoly(mask, false) || ObjTouchesPoly(&object, border) ||
           std::ranges::all_of(mask.Points(), [&object](const TGPoint& corner) {
               return ObjectPick(nullptr, corner, &object);
           });
}

void Bind(TGPtr<TGDB> db, const TGObjectSpec& reference)
{
    const MeasuringBase ofOtherFile{.scale = 0}; // the other drawing's scale is unknown, so measure again
    // What is needed from the reference is fetched before it is removed; the loops below use only
    // these values.
    const TGReferenceDataRef data = reference->ReferenceData();
    const QTransform placement = PlacementOf(reference);
    const bool isMasked = IsMasked(reference);
    // Turns the preference that hides dimensions off until the function returns, because the loop
    // takes only objects that pass a test for visibility.
    const Platform::TemporaryDefault dimensionsToo(u"TX10_HideDimensions"_qs, false);
    Remove(db, reference);
    // The names and the lists belong together by index. If one of them is shorter, the rest of the
    // other is ignored.
    for (std::size_t i = 0; i < data.LayerNames().size() && i < data.ObjList().size(); ++i) {
        const std::shared_ptr<TGLayer> layer = NewPasteLayer(db, data.LayerNames()[i]);
        for (TGListIterator each(data.ObjList()[i].GroupList(), false, &TGObject::VisibleObjectTest);
             each.Next();) {
            // An object that lies partly inside the mask is taken over whole, as the mask itself
            // isn't applied to it. Those entirely outside are left out.
            if (isMasked && !ShowsInside(data.ClipMask(), *each.Object()))
                continue;
            db->InvalDrawingRect(PasteObjToLayer(db, each.Spec(), layer, {}, 1));
            // Relies on pasting at the end of the layer's list: the last object is the one just
            // added.
            TGObject& bound = layer->LayerList().LastObject();
            CarryZeroPoint(bound, placement, db->EffectiveUnits().ZeroPt());
            // With a layer at a scale of 50 and a reference enlarged by 2, the first call below
            // converts from a base of 100 to one of 50. The second starts from an unknown base.
            // Swapping them would lose what the first one carries over.
            const MeasuringBase now = MeasuringBaseOf(layer->LayerList());
            // Tolerances are not scaled with the reference, so carry them over first.
            RemeasureDimensions(db, bound, {now.scale * data.Scale(), now.zeroPoint}, now);
            RemeasureDimensions(db, bound, ofOtherFile, now);
            bound.Deselect();
        }
    }
}

// Placing

/// The prefix for the names of the layers that a reference makes.
struct LayerNaming
{
    int which = TGUserDefaults::ReferenceWhichName();
    QString prefix = TGUserDefaults::ReferenceNamePrefix();
};

ReferenceOptions OptionsFor(const QString& path, const LayerNaming& naming)
{
    ReferenceOptions options;
    options.visibleLayersOnly = TGUserDefaults::ReferenceWhichLayers() == kVisibleLayers;
    options.keepsRealSize = TGUserDefaults::ReferenceScale() != 0;
    // For “Plan.v2.ext”, the prefix is “Plan.v2 - ”, since only the last extension is removed.
    // With kNoPrefix, the options keep their own default.
    if (naming.which == kDrawingName)
        options.layerPrefix = ReferenceText("%1 - ").arg(QFileInfo(path).completeBaseName());
    else if (naming.which == kCustomPrefix)
        options.layerPrefix = naming.prefix;
    return options;
}

/// The source's own references are not shown in this drawing. The user is told, because the result may look
/// complete without them.
void TellWhatStaysBehind(TGPtr<TGDB> db, TGPtr<TGDB> source, const QString& path)
{
    // The source's links must be brought up to date first. Otherwise, files that moved together
    // with it would look missing.
    FollowWaysToReferences(source, path);
    // Starts with this drawing's own file, so that a source that refers back to it isn't reported.
    QStringList shownHere{QFileInfo(FileOf(db)).canonicalFilePath()}, names;
    for (const TGObjectSpec& each : AllReferences(db))
        shownHere.append(QFileInfo(FindReferencedFile(db, each)).canonicalFilePath());
    for (const TGObjectSpec& each : AllReferences(source)) {
        const QFileInfo file(each->ReferenceData().Source().toLocalFile());
        const QString name = u'“' + WithoutExtension(file.fileName()) + u'”';
        // A missing file has an empty canonical path, and the list may contain empty ones from
        // other missing files. Without the test for existence, two different lost files would be
        // taken for the same.
        if (!names.contains(name) && !(file.exists() && shownHere.contains(file.canonicalFilePath())))
            names.append(name);
    }
    if (names.isEmpty())
        return;
    const QString message =
        names.size() == 1 ? ReferenceText("“%1” refers to %2, which is not shown here. Place it, too.")
                          : ReferenceText("“%1” refers to %2, which are not shown here. Place them, too.");
    const QString placed = WithoutExtension(QFileInfo(path).fileName());
    TGStandardAlert1(1, message.arg(placed, QLocale().createSeparatedList(names)), {},
                     LocalizedText(u"OK"_qs));
}

bool MayHide(const TGObject& object, const TGRect& area)
{
    // Compares only bounding rectangles, so an object near a corner of the area can count although
    // it covers nothing. That is enough for a remark that it may be in the way.
    if (!object.VisibleObjectTest() || !NaiveSectTRect(object.Bounds(), area))
        return false;
    // An outline without a fill hides nothing. Groups are searched at any depth, and hidden
    // members don't count.
    if (!object.WhatObjInSet(TGObjectType::grp, TGObjectType::xtnlGrp))
        return (object.FillPattern() && TakesArea(&object)) || IsPicture(object);
    return std::ranges::any_of(object.GroupList(),
                               [&area](const TGObject& member) { return MayHide(member, area); });
}

/// Tells what covers what. On a layer that both drawings have, the reference is above all other objects.
void SayHowItLies(TGPtr<TGDB> db, const TGObject& reference, const QStringList& sharedLayers)
{
    QStringList remarks;
    if (!sharedLayers.isEmpty())
        remarks << ReferenceText(
                       "Objects on %1 are behind the reference. If it hides them, use a layer above")
                       .arg(QLocale().createSeparatedList(sharedLayers));
    const auto mayHideIt = [&](const TGObject& object) { return MayHide(object, reference.Bounds()); };
    // A lower index is further back. One layer of the reference behind the current layer is
    // enough, but only the objects of the current layer are examined.
    const bool isBelow =
        std::ranges::any_of(reference.ReferenceData().LayerNames(), [&](const QString& name) {
            return db->FindLayerIndex(name) < db->CurrentLayerIndex();
        });
    if (isBelow && std::ranges::any_of(db->CurrentList(), mayHideIt))
        remarks << ReferenceText("Objects on “%1” cover the reference").arg(db->CurrentLayer()->Name());
    // Only for a selected reference, since typing a new center has an effect on the selection.
    if (reference.Selected() && !TGRect({}, db->DrawingSize()).Contains(reference.Bounds().MidPt()))
        remarks << ReferenceText("Its center is outside the drawing: type its X center and Y center");
    SayEachUntilNextPress(remarks);
}

bool IsShownIn(TGPtr<TGDB> db, const QString& path)
{
    return std::ranges::any_of(AllReferences(db), [&](const TGObjectSpec& each) {
        // Resolves links on both sides, so the same file reached by another path is recognized.
        return QFileInfo(FindReferencedFile(db, each)).canonicalFilePath() ==
               QFileInfo(path).canonicalFilePath();
    });
}

/// The drawing's name with a number, such that no layer has this prefix yet.
QString FreePrefix(TGPtr<TGDB> db, const QString& path)
{
    // Starts at 2, since the reference already here may have the name without a number. If a layer
    // begins with “Plan 2 - ”, the next try is “Plan 3 - ”. The loop ends because the number of
    // layers is finite.
    for (int number = 2;; ++number) {
        const QString prefix =
            ReferenceText("%1 - ").arg(u"%1 %2"_qs.arg(QFileInfo(path).completeBaseName()).arg(number));
        if (std::ranges::none_of(*db->Layers(),
                                 [&](const auto& layer) { return layer->Name().startsWith(prefix); }))
            return prefix;
    }
}

/// Returns no value if the user cancels. If the drawing is already shown, suggests layers of its own, since
/// both would otherwise be hidden together. That suggestion is not stored in the preferences.
std::optional<LayerNaming> AskHowToPlace(TGPtr<TGDB> db, const QString& path)
{
    const bool isShownHere = IsShownIn(db, path);
    // The dialog's controls write into this variable, so it is declared before the dialog and
    // outlives it.
    LayerNaming naming;
    if (isShownHere)
        naming = {kCustomPrefix, FreePrefix(db, path)};
    BMDialogBase dialog(u"TGPlaceReferenceDialog"_qs, u"Place Reference"_qs);
    if (isShownHere)
        dialog.label({"sharedLayers", "This drawing is already shown here. With the same layer names, both "
                                      "references would share their layers, and be hidden together. For "
                                      "separate layers, choose “This prefix”."});
    // The choice of layers and the scale below go to the preferences, where OptionsFor() reads
    // them. Only the naming is returned to the caller.
    dialog.radio({"whichLayers", "Layers:"}, {"All layers", "Visible layers"},
                 dialog.Copy(PREFERRED(ReferenceWhichLayers)));
    dialog.radio({"whichName", "Add to layer names:"}, {"Nothing", "The drawing’s name", "This prefix"},
                 naming.which);
    dialog.text({"namePrefix", "Prefix:"}, naming.prefix).EnabledWhen([&naming] {
        return naming.which == kCustomPrefix;
    });
    dialog.check({"scale", "Scale to this drawing"},
                 dialog.Copy([] { return TGUserDefaults::ReferenceScale() != 0; },
                             [](bool on) { TGUserDefaults::SetReferenceScale(on ? 1 : 0); }));
    if (dialog.runModal() != BMDialogBase::kAccepted)
        return std::nullopt;
    if (!isShownHere) {
        TGUserDefaults::SetReferenceWhichName(naming.which);
        TGUserDefaults::SetReferenceNamePrefix(naming.prefix);
    }
    return naming;
}

bool Place(TGPtr<TGDB> db, const QString& path, const LayerNaming& naming)
{
    const auto refuse = [&path](const QString& reason) {
        TGStandardAlert1(
            0, ReferenceText("“%1” cannot be placed as a reference.").arg(QFileInfo(path).fileName()), reason,
            LocalizedText(u"OK"_qs));
        return false;
    };
    const qint64 time = Platform::FileState::Of(path).seconds;
    TGDB source;
    if (const QString reason = WhyNotRead(db, path, source); !reason.isEmpty())
        return refuse(reason);
    const ReferenceOptions options = OptionsFor(path, naming);
    // A source at 100 and a layer setting of 50 here give 2: a length of 100 is drawn 1 long
    // there, and must be 2 long here. With 1, the reference keeps its size on the paper instead.
    const double scale = options.keepsRealSize ? source.DefaultDrawingScale() / db->EffectiveScale() : 1;
    TGObject reference = MakeReference(db, &source, options, scale);
    // Tested before any layers are made, so a refusal leaves no empty layers behind.
    if (reference.EmptyObject())
        return refuse(ReferenceText("It has no objects on the chosen layers."));
    NoteFile(reference, path, time);

    // Must come before MakeLayersFor(), after which all the names exist and each layer would seem
    // to be shared.
    QStringList sharedLayers;
    for (const QString& name : reference.ReferenceData().LayerNames())
        if (db->FindLayer(name))
            sharedLayers << u'“' + name + u'”';
    const std::shared_ptr<TGLayer> layer = MakeLayersFor(db, reference, &source);
    if (!layer->Visible()) { // on a hidden layer, it could not be selected
        layer->SetVisible(true);
        db->InvalWindow();
        db->PostStateChangeNotification(u"TGDBLayerStateChangedNotification"_qs);
    }
    db->SetUndo();
    db->UnselectAll();
    // The reference stays unselected if its layer isn't among those in use. SayHowItLies() then
    // omits the advice that needs a selection.
    reference.SetSelected(RequestedLayers(db, layer, db->CurrentLayerIndex()));
    db->InvalObject(layer->LayerList().Append(db, reference));
    ShowNewSelection(db);
    // Comes after the reference is in the list, so that the file just placed counts as shown here
    // as well.
    TellWhatStaysBehind(db, &source, path);
    SayHowItLies(db, reference, sharedLayers);
    return true;
}

// The menu

References Selected(TGDrawingDocument& document)
{
    References references = AllReferences(document.DB());
    std::erase_if(references, [](const TGObjectSpec& each) { return !each->Selected(); });
    return references;
}

/// The only selected object besides references, if it is a rectangle with an area.
TGObjectSpec SelectedRectangle(TGPtr<TGDB> db)
{
    const TGSelectionInfo& selection = *db->GetSelectionInfo();
    // Exactly one object must be left besides the references: 2 references and a rectangle make 3,
    // which is 2 + 1. With a second rectangle, it would be unclear which one is the mask.
    if (selection.Count() != selection.Count(TGObjectType::kRef) + 1)
        return {};
    for (TGObjectIterator each(db, false, &TGObject::SelectedObjectTest, RequestedLayers); each.Next();) {
        const TGObject& object = *each.Object();
        // Uses the rectangle before its rotation, so the area is right at any angle. One without
        // width or height would hide the whole reference.
        if (object.WhatObjInSet(TGObjectType::rect, TGObjectType::rtRect) &&
            object.UnRtRect().Width() * object.UnRtRect().Height() != 0)
            return each.Spec();
    }
    return {};
}

/// The references selected together with the rectangle or, if there are none, the frontmost reference under
/// it.
References ReferencesToMask(TGDrawingDocument& document)
{
    const TGObjectSpec rectangle = SelectedRectangle(document.DB());
    if (!rectangle)
        return {};
    if (References selected = Selected(document); !selected.empty())
        return selected;
    References covered;
    for (const TGObjectSpec& each : AllReferences(document.DB())) {
        if (each->Visible() && NaiveSectTRect(each->Bounds(), rectangle->Bounds()))
            covered = {each};
    }
    return covered;
}

/// The rectangle becomes the mask, and is deleted.
void MaskWithRectangle(TGDrawingDocument& document)
{
    const TGPtr<TGDB> db = document.DB();
    const TGGesture step(db);
    const References references = ReferencesToMask(document);
    const TGObjectSpec rectangle = SelectedRectangle(db);
    // Without a rectangle the list is empty, and MayChange() refuses an empty list, so the
    // rectangle exists from here on. The second permission is for deleting it.
    if (!MayChange(db, references) || !db->UnlockedOrModifyPermissionGranted())
        return;
    for (const TGObjectSpec& each : references) {
        // Built from the unrotated rectangle and its angle, so a rotated rectangle gives a mask
        // that is rotated in the same way.
        const TGPolygonRef mask(rectangle->UnRtRect(), rectangle->RotationAngle());
        Change(db, each, [&mask](TGObject& reference) { MaskReference(reference, mask); });
    }
    // Only after the last reference, since each mask is made from the rectangle.
    Remove(db, rectangle);
}

References All(TGDrawingDocument& document)
{
    return AllReferences(document.DB());
}

References SelectedAndMasked(TGDrawingDocument& document)
{
    References references = Selected(document);
    std::erase_if(references, [](const TGObjectSpec& each) { return !IsMasked(each); });
    return references;
}

/// Returns an empty text if all references are up to date.
QString WhichHaveChanged(TGPtr<TGDB> db)
{
    // Missing files aren't counted, as they have a state of their own. If those are the only
    // problem, the text is empty, too.
    const qsizetype changed = std::ranges::count_if(AllReferences(db), [db](const TGObjectSpec& each) {
        return StateOf(db, each) == ReferenceState::changed;
    });
    if (changed == 0)
        return {};
    return changed == 1 ? ReferenceText("A reference has changed: see the References tab")
                        : ReferenceText("%1 references have changed: see the References tab").arg(changed);
}

// `which` runs twice: to enable the command, and again when it is chosen, so the command works on
// the references of that moment. Both functions are template arguments, so the lambdas need no
// captures.
template <auto change, auto which>
constexpr Command ForReferences(qint64 number)
{
    return {number, [](TGDrawingDocument& d) { change(d.DB(), which(d)); },
            [](TGDrawingDocument& d) { return !which(d).empty(); }};
}

// While a group is edited, AllReferences() returns nothing, which disables the other commands.
// Placing doesn't depend on existing references, so it needs its own test.
const Commands kCommands{
    {cmdReferencePlace, OnDrawing<ChooseAndPlaceReference>,
     [](TGDrawingDocument& d) { return !d.DB()->GroupEditingActive(); }},
    ForReferences<UpdateReferences, All>(cmdReferenceUpdateAll),
    ForReferences<UpdateReferences, Selected>(cmdReferenceUpdateSelected),
    ForReferences<BindReferences, Selected>(cmdReferenceBindToDrawing),
    {cmdReferenceRectangleMask, MaskWithRectangle,
     [](TGDrawingDocument& d) { return !ReferencesToMask(d).empty(); }},
    ForReferences<ResetReferenceMasks, SelectedAndMasked>(cmdReferenceResetMask),
};

} // namespace

References AllReferences(TGPtr<TGDB> db)
{
    References references;
    // No drawing, an edited group and a missing layer all give an empty list, so callers need no
    // tests of their own.
    const std::shared_ptr<TGLayer> layer =
        db && !db->GroupEditingActive() ? db->FindLayer(ReferencesLayerName()) : nullptr;
    if (!layer)
        return references;
    for (TGListIterator each(layer->LayerList(), false, &TGObject::AllObjectTest); each.Next();) {
        // Deleted objects can still be in the layer's list, so they are skipped here.
        if (each.Object()->ObjectType() == TGObjectType::kRef && !each.Object()->Deleted())
            references.push_back(each.Spec());
    }
    return references;
}

QString FindReferencedFile(TGPtr<TGDB> db, const TGObject& reference)
{
    const QFileInfo file(reference.ReferenceData().Source().toLocalFile());
    if (file.isFile())
        return file.filePath();
    const QFileInfo beside(QFileInfo(FileOf(db)).dir(), file.fileName());
    // Looks for a file of the same name in this drawing's folder. The test for an empty path
    // matters for a drawing without a file: its folder would be the current directory, where an
    // unrelated file could match.
    return !FileOf(db).isEmpty() && beside.isFile() ? beside.filePath() : QString();
}

ReferenceState StateOf(TGPtr<TGDB> db, const TGObject& reference)
{
    constexpr qint64 kRounding = 2; // seconds; USB drives and archives round file times
    const QFileInfo file(FindReferencedFile(db, reference));
    if (!file.exists())
        return ReferenceState::missing;
    // A noted time of 0 means that there is none, so the time of loading decides. If 1000 is
    // noted, a file from 1002 is up to date and one from 1003 has changed. An older file counts as
    // changed as well, such as a restored backup.
    const qint64 shown = NotedFileTime(reference);
    const bool isChanged = shown != 0 ? std::abs(file.lastModified().toSecsSinceEpoch() - shown) > kRounding
                                      : file.lastModified() > reference.ReferenceData().LastLoadTime();
    return isChanged ? ReferenceState::changed : ReferenceState::upToDate;
}

void SayWhichReferencesChanged(TGPtr<TGDB> db)
{
    // Both are shared by all drawings: a call for another drawing replaces the remark and the
    // observer of the previous one.
    static QString said;
    static Platform::NotificationObserver watch;
    const auto say = [db] { SayInStrip(said = WhichHaveChanged(db)); };
    say();
    // There are many ways to update or delete a reference, so update the remark whenever the selection is
    // invalidated.
    watch = Platform::NotificationCenter::Default().Observe(
        u"TGDBSelectionInfoInvalidNotification"_qs, db->DBValue(), [say](const Platform::Notification&) {
            // Updates the remark only while it is still the one on display, so that it doesn't
            // overwrite that of a tool. Once no reference has changed, the text is empty and the
            // observer stays quiet until the next call.
            if (!said.isEmpty() && ToolRemark() == said)
                say();
        });
}

void NoteWaysToReferences(TGPtr<TGDB> db, const QString& drawing)
{
    const QDir folder = RealFolderOf(QFileInfo(drawing));
    for (const TGObjectSpec& each : AllReferences(db)) {
        const QFileInfo file(each->ReferenceData().Source().toLocalFile());
        // For a drawing in /a/b and a file /a/c/x, the way is ../c/x. Both folders are resolved
        // first, since “..” through a symbolic link could lead elsewhere.
        NoteWay(each, folder.relativeFilePath(RealFolderOf(file).filePath(file.fileName())));
    }
}

void FollowWaysToReferences(TGPtr<TGDB> db, const QString& drawing)
{
    for (const TGObjectSpec& each : AllReferences(db)) {
        const QString way = NotedWay(each);
        // Goes the other way: from /new/b, ../c/x leads to /new/c/x. So a folder moved or copied
        // as a whole finds its own files, even if the old ones still exist. If there is no file at
        // that place, the stored path stays.
        const QFileInfo file(QDir::cleanPath(RealFolderOf(QFileInfo(drawing)).filePath(way)));
        if (!way.isEmpty() && file.isFile())
            each->ReferenceData().SetSource(QUrl::fromLocalFile(file.filePath()));
    }
}

void SelectReferences(TGPtr<TGDB> db, const References& references)
{
    db->UnselectAll();
    // If the layer can't be selected at the moment, the old selection is still cleared. Hidden
    // references are never selected.
    if (RequestedLayers(db, db->FindLayer(ReferencesLayerName()), db->CurrentLayerIndex())) {
        for (const TGObjectSpec& each : references)
            each->SetSelected(each->Visible());
    }
    ShowNewSelection(db);
}

void ChooseAndPlaceReference(TGPtr<TGDB> db)
{
    const QString path = ChooseDrawingFile("Place Reference");
    // The drawing is tested after each of the two dialogs, in case it was closed in the meantime.
    if (path.isEmpty() || !db)
        return;
    if (const auto naming = AskHowToPlace(db, path); naming && db)
        Place(db, path, *naming);
}

bool PlaceReference(TGPtr<TGDB> db, const QString& path)
{
    // The empty braces take the naming from the preferences, so nothing is asked here.
    return Place(db, path, {});
}

void UpdateReferences(TGPtr<TGDB> db, const References& references)
{
    Refill(db, references);
}

void LocateReference(TGPtr<TGDB> db, const TGObjectSpec& reference, const QString& path)
{
    const QUrl lost = reference->ReferenceData().Source();
    References found = AllReferences(db);
    // Keeps the given reference, and all others that have lost the same file. After choosing the
    // file once, the user needn't do it again for each of them. `lost` is read before Refill()
    // stores the new path.
    std::erase_if(found, [&](const TGObjectSpec& each) {
        return each != reference &&
               (each->ReferenceData().Source() != lost || !FindReferencedFile(db, each).isEmpty());
    });
    Refill(db, found, path);
}

void BindReferences(TGPtr<TGDB> db, const References& references)
{
    const TGGesture step(db);
    if (!MayChange(db, references))
        return;
    for (const TGObjectSpec& each : references) {
        // Each reference is decided on its own: if the user refuses to unlock a layer for one, it
        // stays a reference and the others are still bound.
        if (MayAddToLayersOf(db, each))
            Bind(db, each);
    }
}

void ResetReferenceMasks(TGPtr<TGDB> db, const References& references)
{
    const TGGesture step(db);
    if (!MayChange(db, references))
        return;
    for (const TGObjectSpec& each : references)
        Change(db, each, [db](TGObject& reference) { UnmaskReference(db, reference); });
}

void DeleteReferences(TGPtr<TGDB> db, const References& references)
{
    const TGGesture step(db);
    const char* const question =
        references.size() > 1 ? "Delete the selected references?" : "Delete the selected reference?";
    // Asks for confirmation last, so that there is no question about a deletion that isn't
    // permitted, or about an empty list.
    if (!MayChange(db, references) || !Confirm(ReferenceText(question)))
        return;
    for (const TGObjectSpec& each : references)
        Remove(db, each);
}

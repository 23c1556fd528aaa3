/*
 * Lets the user choose how points, the clipboard or the current symbol are distributed along a
 * path or line, and stores the choice on OK. ModalObjsOnPath() builds the dialog for one tool,
 * whose defaults are copied into the dialog. The controls of the three groups write to that copy,
 * and the small tests near the end of the class read it to decide which controls are enabled.
 * ValidateValues() guards against choosing the symbol while there is none. Nothing is placed here:
 * the caller only learns whether the user accepted.
 */
#include "Tessagram/Dialogs/ObjectsOnPathDialog.h"

#include "BMUtilities/Alerts.h"
#include "Tessagram/Dialogs/CommandOptions.h"
#include "Tessagram/Tools/Draw/ShapeOptions.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/Operations/PlaceSymbols.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

class ObjectsOnPathDialog : public BMDialogBase
{
public:
    // Both tools share this dialog but have their own title and stored defaults. The tool is
    // captured by value, since storing happens on OK, long after the constructor has returned.
    explicit ObjectsOnPathDialog(PathToolType tool)
        : BMDialogBase(u"ObjectsOnPath"_qs,
                       tool == PathToolType::onPath ? u"Objects on Path"_qs : u"Objects On Line"_qs),
          mIsOnPath(tool == PathToolType::onPath),
          mOptions(Copy([tool] { return GetObjsOnPathDefaults(tool); },
                        [tool](const ObjsOnPathOptions& options) { SetObjsOnPathDefaults(tool, options); }))
    {
        group({"mSourceGroup", "Objects"}, [this] { addSource(); });
        group({"mPlaceGroup", "Placement"}, [this] { addPlacement(); });
        // The line tool shows this group too, but disabled.
        group({"mOffsetGroup", "Offset"}, [this] { addOffset(); }).EnabledWhen([this] { return mIsOnPath; });
    }

private:
    void addSource()
    {
        radio({"mSourceRadio", "Place:"},
              {{"Points", int(PathSource::points)},
               {"Clipboard", int(PathSource::clipboard)},
               {"Current symbol", int(PathSource::symbol)}},
              mOptions.source);
        // This choice is a preference of its own and not part of the tool's options, so both tools
        // share it.
        radio({"symbolKindRadio", "Place them as:"},
              {{"Symbols, which can be replaced later", false}, {"Groups", true}},
              Copy(PREFERRED(SymAsGroup)))
            .EnabledWhen([this] { return placesSymbols(); });
        label({"pointsHint", "To print points, turn on Points in File ▸ Print."}).VisibleWhen([this] {
            return placesPoints();
        });
        line("sourceOptions", [this] {
            // Passes the style and size from the dialog's copy, not from the stored defaults.
            button({"pointOptionsButton", "Point Options…"}, [this] {
                ModalPointAct(mOptions.pointStyle, mOptions.pointSize);
            }).EnabledWhen([this] { return placesPoints(); });
            button({"symbolOptionsButton", "Symbol Options…"}, SetSymbolPlacement).EnabledWhen([this] {
                return placesSymbols();
            });
        });
        check({"mRotateCheck", "Rotate with the path: on an arc, the top points away from the center"},
              mOptions.turn)
            .EnabledWhen([this] { return !placesPoints(); });
    }

    void addPlacement()
    {
        radio({"mPlaceRadio", "Distribute:"},
              {{"A set number of objects", int(PathPlacement::byNumber)},
               {"At a set distance", int(PathPlacement::byDistance)}},
              mOptions.placement);
        // Number and distance exclude each other: only the field that belongs to the chosen
        // distribution is enabled.
        integer({"mPlacementDistributeNumEdit", "Number:"}, mOptions.number)
            .Range(1, kMostObjsOnPath)
            .Step(1)
            .EnabledWhen([this] { return byNumber(); });
        // A distance of 0 is accepted only together with the added width. Without it, the step
        // from one object to the next would be 0. Negative distances are refused.
        length({"mPlacementSpacingEdit", "Distance:"}, mOptions.distance)
            .Accepts([this](double distance) { return distance > 0 || (distance == 0 && mOptions.addWidth); })
            .EnabledWhen([this] { return !byNumber(); });
        // Needs the path tool, a distribution by distance and a source other than points.
        check({"mAddObjectWidthCheck", "Add the object's width"}, mOptions.addWidth).EnabledWhen([this] {
            return mIsOnPath && !byNumber() && !placesPoints();
        });
    }

    void addOffset()
    {
        radio({"mOffetsRadio", "Position:"},
              {{"On the path", int(PathOffset::none)}, {"Beside the path", int(PathOffset::beside)}},
              mOptions.offsetKind);
        length({"mOffsetDistanceEdit", "Distance:"}, mOptions.offset)
            .Tip(u"Type a negative distance for the other side"_qs)
            .EnabledWhen([this] { return mOptions.offsetKind == PathOffset::beside; });
    }

    bool placesPoints() const { return mOptions.source == PathSource::points; }
    bool placesSymbols() const { return mOptions.source == PathSource::symbol; }
    bool byNumber() const { return mOptions.placement == PathPlacement::byNumber; }

    // Refuses the symbol as source while no symbol is current. The other two sources pass without
    // a test.
    bool ValidateValues() override
    {
        if (!placesSymbols() || HasCurrentSymbol())
            return true;
        Error(Text(u"Select a symbol before placing it on a path."_qs));
        return false;
    }

    const bool mIsOnPath;
    // Refers to the copy made by Copy() in the constructor. The conditions read it whenever they
    // are evaluated, so they follow the user's latest choice.
    ObjsOnPathOptions& mOptions;
};

} // namespace

bool ModalObjsOnPath(PathToolType tool)
{
    return ObjectsOnPathDialog(tool).runModal() == BMDialogBase::kAccepted;
}

/*
 * Fixed identifiers that tell the object kinds of plug-ins apart in stored drawings, and the names
 * under which areas to redraw are announced. The identifiers are compile-time constants, while the
 * two names are QString objects shared by the whole program. Drawings hold the identifiers
 * themselves, so changing one would cut existing files off from the kind they refer to. The
 * notification list is handed out by reference and is walked in its stored order when a drawing
 * has been set up.
 */
#pragma once

#include "Tessagramdb/DB/TGUUID.h"

#include <QString>

#include <vector>

/// The identifiers of object kinds that plug-ins define, as stored in drawings.
namespace XTNLObjectUUID {

// From here to revisionID the values differ only in their first eight digits, and the rest is the
// same in each. Compare or hash the whole value or those digits, since a key made from the tail
// would merge all of these kinds.
inline constexpr TGUUID masterRefID = TGUUID::Literal("8fa3ed84-9bcb-11ec-b4e7-787b8abf1d03");
inline constexpr TGUUID slaveRefID = TGUUID::Literal("8fa3f054-9bcb-11ec-b4e7-787b8abf1d03");
inline constexpr TGUUID dummyRefID = TGUUID::Literal("8fa3f324-9bcb-11ec-b4e7-787b8abf1d03");
inline constexpr TGUUID tableObjectID = TGUUID::Literal("8fa3f504-9bcb-11ec-b4e7-787b8abf1d03");
inline constexpr TGUUID dateID = TGUUID::Literal("8fa4e054-9bcb-11ec-b4e7-787b8abf1d03");
inline constexpr TGUUID circleNotationID = TGUUID::Literal("8fa35bbc-9bcb-11ec-b4e7-787b8abf1d03");
inline constexpr TGUUID ovalNotationID = TGUUID::Literal("8fa35d9c-9bcb-11ec-b4e7-787b8abf1d03");
inline constexpr TGUUID squareNotationID = TGUUID::Literal("8fa3606c-9bcb-11ec-b4e7-787b8abf1d03");
inline constexpr TGUUID rectangleNotationID = TGUUID::Literal("8fa3624c-9bcb-11ec-b4e7-787b8abf1d03");
inline constexpr TGUUID rRectangleNotationID = TGUUID::Literal("8fa3633c-9bcb-11ec-b4e7-787b8abf1d03");
inline constexpr TGUUID diamondNotationID = TGUUID::Literal("8fa3642c-9bcb-11ec-b4e7-787b8abf1d03");
inline constexpr TGUUID triUpNotationID = TGUUID::Literal("8fa3660c-9bcb-11ec-b4e7-787b8abf1d03");
inline constexpr TGUUID triDownNotationID = TGUUID::Literal("8fa448ec-9bcb-11ec-b4e7-787b8abf1d03");
inline constexpr TGUUID hexagonNotationID = TGUUID::Literal("8fa4524c-9bcb-11ec-b4e7-787b8abf1d03");
inline constexpr TGUUID revisionID = TGUUID::Literal("8fa4533c-9bcb-11ec-b4e7-787b8abf1d03");
// From here on the values have no common tail, apart from the two Vanto ones at the end. A new
// kind needs a fresh value, because two kinds with the same one could not be told apart in a
// drawing.
inline constexpr TGUUID InsulFillObjID = TGUUID::Literal("b28663ea-718d-4f36-a259-601e3faa38f9");
inline constexpr TGUUID StdSplineObjID = TGUUID::Literal("3084c827-a64a-45a9-8fae-0a488969198b");
inline constexpr TGUUID SkewSplineObjID = TGUUID::Literal("b12b8389-8364-4fa9-aa2c-0ad4e35c2d8b");
inline constexpr TGUUID SimpSplineObjID = TGUUID::Literal("d34c897d-9666-4b53-99e3-c15276b72df0");
inline constexpr TGUUID PathObjID_ = TGUUID::Literal("9b6d75f6-f3f2-4c6b-9428-8f2240e58b9a");
inline constexpr TGUUID WavyFillObjID = TGUUID::Literal("03d4a84c-8719-42f8-b844-9dad3f684c5b");
inline constexpr TGUUID BallTextObjID = TGUUID::Literal("c197312c-a65c-4b21-87c6-0c4992b00ba7");
inline constexpr TGUUID PtsAlongObjID = TGUUID::Literal("4c7f54db-b495-45c1-9270-2b694f57f280");
inline constexpr TGUUID MarkerObjID = TGUUID::Literal("7747970e-fdf7-4d09-a999-360d44fafbcb");
// Differs from ParOffsetObjID, so objects stored under either value remain distinguishable. Both
// have to stay as long as drawings may contain them.
inline constexpr TGUUID OldParOffsetObjID = TGUUID::Literal("7c0a56ff-8cdb-4ae8-87ab-94488d303d10");
// Here the bare name is paired with NewKeyNoteObjID, while ParOffsetObjID is paired with
// OldParOffsetObjID. Whether a bare name is the counterpart of a "New" or an "Old" one therefore
// varies, so look for both before choosing a constant.
inline constexpr TGUUID KeyNoteObjID = TGUUID::Literal("9988b994-0aab-44bb-9fc3-283d1cf2ad85");
inline constexpr TGUUID SectLineObjID = TGUUID::Literal("7f70f2dd-6317-48a0-89f0-8d92fffe561f");
inline constexpr TGUUID OldDateStampObjID = TGUUID::Literal("8fd29fc1-63dc-4a4d-9003-abb376eb7bc7");
inline constexpr TGUUID OldFullMiterPanelObjID = TGUUID::Literal("e0051b77-a922-4a4b-a1d5-0a295a7f5ba4");
inline constexpr TGUUID OldPartMiterPanelObjID = TGUUID::Literal("909a4a3a-51fd-411e-b9f1-824e97d47720");
inline constexpr TGUUID OldWeldSymbolObjID = TGUUID::Literal("d544611e-3c25-4f39-9e5d-6d3d8786465d");
inline constexpr TGUUID NewBallTextObjID = TGUUID::Literal("18dd1ad4-1426-4fe3-b2fe-d003beb1a723");
inline constexpr TGUUID NewDateStampObjID = TGUUID::Literal("564ce8de-29ee-4a37-ad75-87d4a289f2e4");
inline constexpr TGUUID NewKeyNoteObjID = TGUUID::Literal("6bbce40a-5a5d-4efb-806e-8fcbebc119df");
inline constexpr TGUUID ParOffsetObjID = TGUUID::Literal("f6c751fa-d08b-437a-90c1-f1018d443c3c");
inline constexpr TGUUID FullMiterPanelObjID = TGUUID::Literal("7356953e-420c-4310-8c05-60783a24ffcd");
inline constexpr TGUUID PartMiterPanelObjID = TGUUID::Literal("a04fcda5-4860-443d-943b-f2cb5e4b3097");
inline constexpr TGUUID NewSectLineObjID = TGUUID::Literal("2b91df35-3b26-4486-8930-80f703737877");
inline constexpr TGUUID NewStdSplineObjID = TGUUID::Literal("7bb5eafd-03f4-4c11-bb82-fcccb1b19d9a");
inline constexpr TGUUID NewSkewSplineObjID = TGUUID::Literal("67523a07-af37-4c23-804c-7ec300c04944");
inline constexpr TGUUID NewSimpSplineObjID = TGUUID::Literal("300a09a7-c0c0-4e13-8176-2a0d19d365a3");
inline constexpr TGUUID StdElevObjID = TGUUID::Literal("6093e0f2-f80b-4759-91ae-62e141793d9e");
inline constexpr TGUUID WeldSymbolObjID = TGUUID::Literal("0f5b6c21-b82c-42dd-9094-675a5e6e2aff");
inline constexpr TGUUID DimensionPointID = TGUUID::Literal("88add02f-256a-4760-ab8b-c45c3a39a6aa");
// Differs from VantoTopoPointObjID only in the fourth group, b003 against b005. A comparison of
// just the beginning or the end would take one for the other.
inline constexpr TGUUID VantoDimensionObjID = TGUUID::Literal("13651964-0323-4000-b003-000000000001");
inline constexpr TGUUID VantoTopoPointObjID = TGUUID::Literal("13651964-0323-4000-b005-000000000001");

} // namespace XTNLObjectUUID

/// The notifications for all state changes of a drawing. A new window receives each of them once, in this
/// order.
const std::vector<QString>& TGDBNotificationList();

// PostGathered() sends this name with the area under "invalidRect". Observers are matched by the
// text, so they should use this constant instead of spelling it again.
inline const QString kInvalDrawingRectNotification = QStringLiteral("TGDBInvalDrawingRectNotification");
// Sent in the same form as the name above but gathered separately, so handles can be repainted
// without redrawing the objects.
inline const QString kInvalSelectionRectNotification = QStringLiteral("TGDBInvalSelectionRectNotification");

using System.Collections;
using System.Numerics;
using Dawnmere.Scripts.Quests;

namespace Dawnmere.Scripts.Npcs;

/// <summary>Leads from a click on a villager to the right window.</summary>
internal static class NpcDialog
{
    private static readonly UIDefine[] Windows = [UIDefine.eNPCDialogPart, UIDefine.eNPCDoingTaskPart, UIDefine.eNPCSalePart, UIDefine.ePortableBag, UIDefine.eHeChengPart];

    // Degrees and metres of the close view: from a little above but below what hangs over the street, the villager to the right of the window.
    // It reaches to the end of the hills: a nearer end would cut the trees on them.
    private const float CameraYaw = 25, CameraPitch = 4, CameraDistance = 5.5f, CameraSideOffset = 0.8f, BelowNameplate = 0.75f, FieldOfView = 30, FarPlane = 200;

    // Degrees from there to the next place, if somebody else stood right behind the villager's head, and in metres how wide a head and a hat behind it are.
    private const float YawStep = 10, HeadWidth = 0.5f;

    /// <summary>Whom the camera looks at.</summary>
    private static readonly PerRole<(FrameCoroutine? Look, int At)> CameraFocus = new();

    public static bool IsOpen => Array.Exists(Windows, static window => UIManager.Instance.UIIsOpen(window));

    /// <summary>A single quest opens its page at once, and so does the one that has sent the hero here.</summary>
    public static void Open(int villager, int meant = 0)
    {
        // An open window would stay with its own villager.
        Close();
        QuestMarker.HideArrow();
        // Nobody is meant beside whom he talks to: the window names that one.
        if (Global.Data.GameScene?.Targets is { Selected.SpriteType: GSpriteTypes.NPC } targets) targets.Select(null);
        var role = Global.Data.roleData!;
        // The server may know that a quest has sent the hero here.
        GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_CLICKON, new CS_ClickOn { RoleId = role.RoleID, MapCode = role.MapCode, NpcId = villager }, inWorld: true);
        var quests = QuestLog.QuestsAt(villager);
        if (quests.Count == 1 || quests.Exists(quest => quest.Row.ID == meant)) UIManager.Instance.OpenUI(UIDefine.eNPCDoingTaskPart, villager, meant);
        else UIManager.Instance.OpenUI(UIDefine.eNPCDialogPart, villager);
        if (SceneObject.Find("scene")?.GetComponent<PlayerCamera>() is not { } eye)
            return;
        CameraFocus.Value.Look?.Stop();
        if (villager != CameraFocus.Value.At)
        {
            eye.ReleaseFocus();
            TurnBack(ObjectsManager.FindSpriteByExtensionID(CameraFocus.Value.At));
        }
        CameraFocus.Value = (eye.StartTask(FocusOn(eye, villager)), villager);
    }

    /// <summary>The villager turns to the hero, and the camera goes to his face, beside the window. Both turn back when no window of the talk is open, or
    /// when the hero turns to something else.</summary>
    private static IEnumerator FocusOn(PlayerCamera eye, int id)
    {
        // Who has just come to a land may speak to somebody before he is seen.
        while (IsOpen && ObjectsManager.FindSpriteByExtensionID(id)?.CurrTrans == null) yield return null;
        if (ObjectsManager.FindSpriteByExtensionID(id) is not { CurrTrans: { } place } villager || Global.Data.GameScene is not { Leader: { } leader } scene)
            yield break;
        villager.Rotation = Global.FromToRotation(villager.Coordinate, leader.Coordinate, villager.Rotation);
        var (at, rotation) = ChooseView(villager, place);
        // The last blow before the talk may not be over yet.
        var begin = Global.GetCorrectLocalTime();
        var click = scene.LeftButtonClickTicks;
        while (IsOpen && !HasClickedGround(scene, click)
            && !(scene.Leader is { Action: GActions.Walk or GActions.Run or GActions.Magic or GActions.Collect, LastActionTicks: var since } && since > begin))
        {
            // While it still looks at something else it does not listen.
            eye.FocusOnTarget(at, rotation, FieldOfView, FarPlane, place);
            yield return null;
        }
        eye.ReleaseFocus();
        TurnBack(villager);
        // From afar the window would stand before him. Who only defends himself reads on.
        if (HasClickedGround(scene, click) || scene.Leader is { Action: GActions.Walk or GActions.Run }) Close();
    }

    /// <summary>Beside the window. Whose hat looks out above the villager's hair seems to grow there: then the camera stands a little farther round, or less far.</summary>
    private static (Vector3 At, Quaternion Rotation) ChooseView(GSprite villager, Transform place)
    {
        foreach (var aside in (ReadOnlySpan<float>)[CameraYaw, CameraYaw + YawStep, CameraYaw - YawStep])
            if (From(aside) is var view && !IsAnyoneBehind(view.At, view.Rotation))
                return view;
        return From(CameraYaw);

        (Vector3 At, Quaternion Rotation) From(float aside)
        {
            var rotation = villager.Rotation * Angles.FromEuler(CameraPitch, 180 - aside, 0);
            return (place.Position + Vector3.UnitY * (Nameplates.GetHeight(villager) - BelowNameplate) - Vector3.Transform(new Vector3(CameraSideOffset, 0, CameraDistance), rotation), rotation);
        }

        bool IsAnyoneBehind(Vector3 eye, Quaternion rotation)
        {
            foreach (var other in ObjectsManager.SpriteList.Values)
                if (other != villager && other != Global.Data.GameScene!.Leader && other.CurrTrans is { } there
                    && Vector3.Transform(there.Position - eye, Quaternion.Inverse(rotation)) is { Z: > CameraDistance } seen && Math.Abs(seen.X / seen.Z * CameraDistance - CameraSideOffset) < HeadWidth)
                    return true;
            return false;
        }
    }

    /// <summary>He has done with the talk: the ground behind a face is no place to go to.</summary>
    /// <param name="last">The click before.</param>
    private static bool HasClickedGround(GScene scene, double last) => scene is { SelectedSprite: null, SelectedGoodsPack: null } && scene.LeftButtonClickTicks > last;

    private static void TurnBack(GSprite? villager)
    {
        if (villager != null) villager.Rotation = Global.GetQuaternionByDir(villager.Direction);
    }

    /// <summary>The key that has begun the talk presses the one button of its page, too.</summary>
    public static void Confirm()
    {
        if (UIManager.Instance.TryGetUI<NPCDoingTaskPart>(out var quest)) quest.OnConfirm();
        else if (UIManager.Instance.TryGetUI<NPCDialogPart>(out var words)) words.OnConfirm();
    }

    public static void Close()
    {
        foreach (var window in Windows) UIManager.Close(window);
    }
}

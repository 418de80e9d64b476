using System.Collections;
using System.Numerics;
using Dawnmere.Scripts.Quests;

namespace Dawnmere.Scripts.Npcs;

/// <summary>Opens the right window for an NPC and moves the camera to his face.</summary>
internal static class NpcDialog
{
    private static readonly UIDefine[] Windows = [UIDefine.eNPCDialogPart, UIDefine.eNPCDoingTaskPart, UIDefine.eNPCSalePart,
        UIDefine.ePortableBag, UIDefine.eHeChengPart];

    // Angles in degrees and distances in metres of the close-up. The camera looks from slightly above, with the NPC to the right of the
    // window. Trees on the hills need the far plane.
    private const float CameraYaw = 25, CameraPitch = 4, CameraDistance = 5.5f, CameraSideOffset = 0.8f, BelowNameplate = 0.75f,
        FieldOfView = 30, FarPlane = 200;

    /// <summary>In degrees: how far the camera turns if another head would appear behind the NPC's.</summary>
    private const float YawStep = 10;

    /// <summary>Width of a head with a hat, in metres.</summary>
    private const float HeadWidth = 0.5f;

    /// <summary>The NPC that the camera looks at, and the coroutine that controls it.</summary>
    private static readonly PerRole<(FrameCoroutine? Coroutine, int At)> CameraTurn = new();

    public static bool IsOpen => Array.Exists(Windows, static window => UIManager.Instance.UIIsOpen(window));

    /// <summary>Starts a dialog. If the NPC has a single quest, or has the quest that has led the hero here, its page opens at
    /// once.</summary>
    /// <param name="questID">ID of that quest, or 0.</param>
    public static void Open(int npc, int questID = 0)
    {
        // Close first, because an open window would keep showing its own NPC.
        Close();
        QuestMarker.HideArrow();
        // Deselect the NPC, because the window shows his name.
        if (Global.Data.GameScene?.Targets is { Selected.SpriteType: GSpriteTypes.NPC } targets) targets.Select(null);
        var role = Global.Data.roleData!;
        // Tell the server, because a quest may ask the hero to talk to this NPC.
        GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_CLICKON,
            new CS_ClickOn { RoleId = role.RoleID, MapCode = role.MapCode, NpcId = npc }, inWorld: true);
        var quests = QuestLog.QuestsAt(npc);
        if (quests.Count == 1 || quests.Exists(quest => quest.Row.ID == questID))
            UIManager.Instance.OpenUI(UIDefine.eNPCDoingTaskPart, npc, questID);
        else UIManager.Instance.OpenUI(UIDefine.eNPCDialogPart, npc);
        TurnCameraTo(npc);
    }

    private static void TurnCameraTo(int npc)
    {
        if (SceneObject.Find("scene")?.GetComponent<PlayerCamera>() is not { } camera)
            return;
        CameraTurn.Value.Coroutine?.Stop();
        if (npc != CameraTurn.Value.At)
        {
            camera.ReleaseFocus();
            TurnBack(ObjectsManager.FindSpriteByExtensionID(CameraTurn.Value.At));
        }
        CameraTurn.Value = (camera.StartTask(FocusOn(camera, npc)), npc);
    }

    /// <summary>Turns the NPC to the hero and moves the camera to his face. Ends when the dialog is closed or the hero does something
    /// else.</summary>
    private static IEnumerator FocusOn(PlayerCamera camera, int id)
    {
        // On a new map the dialog may open before the NPC is loaded.
        while (IsOpen && ObjectsManager.FindSpriteByExtensionID(id)?.CurrTrans == null) yield return null;
        if (ObjectsManager.FindSpriteByExtensionID(id) is not { CurrTrans: { } npcTransform } npc
            || Global.Data.GameScene is not { Leader: { } leader } scene)
            yield break;
        npc.Rotation = Global.FromToRotation(npc.Coordinate, leader.Coordinate, npc.Rotation);
        var (cameraPosition, rotation) = ChooseView(npc, npcTransform);
        // Only actions after this time end the dialog. The last attack before it may still be in progress.
        var startTime = Global.GetCorrectLocalTime();
        var lastClick = scene.LeftButtonClickTicks;
        while (IsOpen && !HasClickedGround(scene, lastClick) && !HasActedSince(scene.Leader, startTime))
        {
            // Repeat it in every frame, because the camera ignores the call while it follows something else.
            camera.FocusOnTarget(cameraPosition, rotation, FieldOfView, FarPlane, npcTransform);
            yield return null;
        }
        camera.ReleaseFocus();
        TurnBack(npc);
        // Close the dialog if the hero walks away, but not if he only defends himself.
        if (HasClickedGround(scene, lastClick) || scene.Leader is { Action: GActions.Walk or GActions.Run }) Close();
    }

    private static bool HasActedSince(GSprite? hero, long time) =>
        hero is { Action: GActions.Walk or GActions.Run or GActions.Magic or GActions.Collect } && hero.LastActionTicks > time;

    /// <summary>Chooses a camera angle beside the window where no other head appears right behind the NPC's.</summary>
    private static (Vector3 At, Quaternion Rotation) ChooseView(GSprite npc, Transform npcTransform)
    {
        foreach (var yaw in (ReadOnlySpan<float>)[CameraYaw, CameraYaw + YawStep, CameraYaw - YawStep])
            if (ViewFrom(yaw) is var view && !IsAnyoneBehind(view.At, view.Rotation))
                return view;
        return ViewFrom(CameraYaw);

        (Vector3 At, Quaternion Rotation) ViewFrom(float yaw)
        {
            var rotation = npc.Rotation * Angles.FromEuler(CameraPitch, 180 - yaw, 0);
            var face = npcTransform.Position + Vector3.UnitY * (Nameplates.GetHeight(npc) - BelowNameplate);
            return (face - Vector3.Transform(new Vector3(CameraSideOffset, 0, CameraDistance), rotation), rotation);
        }

        bool IsAnyoneBehind(Vector3 camera, Quaternion rotation)
        {
            foreach (var other in ObjectsManager.SpriteList.Values)
            {
                if (other == npc || other == Global.Data.GameScene!.Leader || other.CurrTrans is not { } otherTransform)
                    continue;
                var position = Vector3.Transform(otherTransform.Position - camera, Quaternion.Inverse(rotation));
                var isFartherAway = position.Z > CameraDistance;
                if (isFartherAway && Math.Abs(position.X / position.Z * CameraDistance - CameraSideOffset) < HeadWidth)
                    return true;
            }
            return false;
        }
    }

    /// <summary>Whether the player has clicked the ground since the dialog began.</summary>
    /// <param name="previousClick">Time of the player's last click before the dialog.</param>
    private static bool HasClickedGround(GScene scene, double previousClick) =>
        scene is { SelectedSprite: null, SelectedGoodsPack: null } && scene.LeftButtonClickTicks > previousClick;

    private static void TurnBack(GSprite? npc)
    {
        if (npc != null) npc.Rotation = Global.GetQuaternionByDir(npc.Direction);
    }

    /// <summary>Presses the main button of the open dialog. Called for the interaction key.</summary>
    public static void Confirm()
    {
        if (UIManager.Instance.TryGetUI<NPCDoingTaskPart>(out var quest)) quest.OnConfirm();
        else if (UIManager.Instance.TryGetUI<NPCDialogPart>(out var dialog)) dialog.OnConfirm();
    }

    /// <summary>Returns from a window that was opened in a dialog, such as a shop, to the dialog. Any other window of an NPC is
    /// closed.</summary>
    public static void GoBack()
    {
        if (UIManager.Instance.AllPanels.FindLast(static panel => panel is NpcWindow) is NpcWindow { LeadsBackToDialog: true } window)
            UIManager.Instance.OpenUI(UIDefine.eNPCDialogPart, window.Npc.ID);
        else Close();
    }

    /// <summary>Returns from the skill window to the dialog with the trainer. Returns false if the hero has walked away from her.</summary>
    public static bool TryGoBackTo(int npc)
    {
        if (!NpcWindow.IsNear(ObjectsManager.FindSpriteByExtensionID(npc)))
            return false;
        UIManager.Instance.OpenUI(UIDefine.eNPCDialogPart, npc);
        TurnCameraTo(npc);
        return true;
    }

    public static void Close()
    {
        foreach (var window in Windows) UIManager.Close(window);
    }
}

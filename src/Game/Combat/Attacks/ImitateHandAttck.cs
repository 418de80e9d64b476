namespace Dawnmere.Game;

/// <summary>Remembers the player that the leader follows in order to attack the same target. Only scripts of other editions choose one.
/// In this game the leader follows team mates with <see cref="GScene.StartFollowTarget"/>.</summary>
public sealed class ImitateHandAttck
{
    public static ImitateHandAttck Instance { get; } = new();

    /// <summary>0 if none.</summary>
    public int SelectOtherRoleID { get; set; }

    public void Clear() => SelectOtherRoleID = 0;

    public bool IsSelectOtherFace() => SelectOtherRoleID != 0;

    /// <summary>Selects the followed player if he is in sight. Returns true if the server has to be asked where he is.</summary>
    public bool IsSelectOtherFocus()
    {
        if (!IsSelectOtherFace())
            return false;
        if (ObjectsManager.FindSprite(SelectOtherRoleID) is not { } sprite)
            return true;
        if (Global.Data.GameScene is { } scene) scene.SelectedTargetID = SelectOtherRoleID;
        PlayZone.ShowObjectRoleFace_Proxy(new SpriteNotifyEventArgs
        {
            RoleID = sprite.RoleID,
            SpriteType = sprite.SpriteType,
            ExtensionID = sprite.ExtensionID,
        });
        return false;
    }

    public void Request_CMD_SPR_START_TRACE_ROLE() =>
        TunnelManager.Instance.UseSingle(TunnelIds.FollowStarted, TunnelData.Make(SelectOtherRoleID, 1));

    public void Request_CMD_SPR_CANCEL_TRACE_ROLE()
    {
        if (Global.Data.GameScene is not { } scene)
            return;
        scene.AttackController.Cancel();
        TunnelManager.Instance.UseSingle(TunnelIds.FollowEnded);
        Clear();
    }
}

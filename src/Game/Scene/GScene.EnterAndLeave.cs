namespace ZaVidaRideva.GameEngine.Scene;

// The leader enters the world, and other sprites leave his sight.
public partial class GScene
{
    /// <summary>Called when the leader has entered a map. From the first call on, the client sends requests.</summary>
    public void ServerPlayGame(int roleID)
    {
        PlayZone.MapTransition.OnServerData();
        var session = GameInstance.Game.CurrentSession;
        if (session.PlayGame)
            return;
        session.PlayGame = true;
        PlayZone.InitPlayGameNetwork_Proxy();
    }

    /// <summary>Called when a sprite of any kind has left the leader's sight, or will not appear after all.</summary>
    public void ServerRoleLeave(int roleID)
    {
        if (roleID == Leader?.RoleID)
            return;
        if (ObjectsManager.FindSprite(roleID) is { } sprite)
        {
            SpriteDeadNotify?.Invoke(this, ToNotifyArgs(sprite));
            Targets.Forget(sprite);
            if (sprite.SpriteType == GSpriteTypes.FakeRole) UIEventCenter.Instance.Execute(EventType.HideCaiJiBtn, sprite);
            Global.RemoveObject(sprite, true);
        }
        Global.Data.RemoveSprite(roleID);
    }
}

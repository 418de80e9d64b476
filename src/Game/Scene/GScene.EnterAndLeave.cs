namespace ZaVidaRideva.GameEngine.Scene;

// The server tells who comes into sight and who leaves it.
public partial class GScene
{
    /// <summary>The role is in the world: from now on requests are sent.</summary>
    public void ServerPlayGame(int roleID)
    {
        PlayZone.MapTransition.Hear();
        var session = GameInstance.Game.CurrentSession;
        if (session.PlayGame)
            return;
        session.PlayGame = true;
        PlayZone.InitPlayGameNetwork_Proxy();
    }

    /// <summary>Somebody, whatever he is, is out of sight or gone, or will not come after all.</summary>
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
        Global.Data.Forget(roleID);
    }
}

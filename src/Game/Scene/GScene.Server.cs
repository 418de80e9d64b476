namespace ZaVidaRideva.GameEngine.Scene;

// The server tells who comes into sight and who leaves it.
public partial class GScene
{
    /// <summary>The role is in the world: from now on requests are sent.</summary>
    public void ServerPlayGame(int roleID)
    {
        PlayZone.Passage.Hear();
        var session = GameInstance.Game.CurrentSession;
        if (session.PlayGame)
            return;
        session.PlayGame = true;
        PlayZone.InitPlayGameNetwork_Proxy();
    }

    /// <summary>Somebody is out of sight or gone.</summary>
    public void ServerRoleLeave(int roleID)
    {
        if (!EnableChangMap || roleID == Leader?.RoleID || ObjectsManager.FindSprite(roleID) is not { } sprite)
            return;
        SpriteDeadNotify?.Invoke(this, About(sprite));
        Targets.Forget(sprite);
        if (sprite.SpriteType == GSpriteTypes.Hero) Global.Data.Heros.Remove(roleID);
        if (sprite.SpriteType == GSpriteTypes.Other) RemoveOtherRole(sprite);
        else Global.RemoveObject(sprite, true);
    }
}

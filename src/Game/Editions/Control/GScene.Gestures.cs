namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>Speaks to whom the leader looks at, or who is near and listens.</summary>
    public void AutoTalk(bool isNPC, int radius, double angleLimit)
    {
        if (Global.IsDongJieSprite(Leader))
            return;
        var watched = JugeSpriteInAngle(FindSprite(Global.WatchSprite ?? ""), radius);
        if (watched is not { SpriteType: not GSpriteTypes.FakeRole, FakeRoleType: FakeRoleTypes.DiaoXiang or FakeRoleTypes.DiaoXiang2 }) watched = SeekSpriteToLock(isNPC, radius);
        if (watched is { SpriteType: GSpriteTypes.NPC } or { SpriteType: GSpriteTypes.FakeRole, FakeRoleType: FakeRoleTypes.DiaoXiang or FakeRoleTypes.DiaoXiang2 })
            TalkToNpc(watched, watched.ExtensionID, TalkDistance);
        else if (watched != null)
        {
            SetWatched(watched);
            NotifyClicked(watched);
        }
    }
}

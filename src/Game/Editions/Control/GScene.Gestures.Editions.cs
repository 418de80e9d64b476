namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>Talks to the selected character if the player faces it, else to one nearby. Characters that cannot talk are only
    /// selected.</summary>
    public void AutoTalk(bool isNPC, int radius, double angleLimit)
    {
        if (Global.IsDongJieSprite(Leader))
            return;
        var watched = JugeSpriteInAngle(FindSprite(Global.WatchSprite ?? ""), radius);
        if (watched is not { SpriteType: not GSpriteTypes.FakeRole, FakeRoleType: FakeRoleTypes.DiaoXiang or FakeRoleTypes.DiaoXiang2 })
            watched = SeekSpriteToLock(isNPC, radius);
        if (watched is { SpriteType: GSpriteTypes.NPC } or
            {
                SpriteType: GSpriteTypes.FakeRole,
                FakeRoleType: FakeRoleTypes.DiaoXiang or FakeRoleTypes.DiaoXiang2
            })
            TalkToNpc(watched, watched.ExtensionID, TalkDistance);
        else if (watched != null)
        {
            SetWatched(watched);
            NotifyClicked(watched);
        }
    }
}

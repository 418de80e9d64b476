namespace Dawnmere.Game;

/// <summary>
/// What is seen and heard when a monster begins a trick. Each has a sound. Those of great monsters are called by name, and so are all that the ground
/// does not show. The sign stays as long as the ground glows, or until somebody has put it out, and says what helps. What a skill puts out has a
/// picture: once that has been seen to help, words are for great monsters.
/// </summary>
internal static class CastWarning
{
    /// <summary>Seconds in which a trick of several parts goes on.</summary>
    private const double NextPart = 1;

    /// <summary>Seconds for a sign that tells what to do after it.</summary>
    private const float TimeToRead = 3;

    /// <summary>The pictures of those tricks that were put out before the player's eyes.</summary>
    private static readonly PerRole<HashSet<string>> Understood = new();

    public static void Make(GScene scene, GSprite monster, MagicInfoVO trick)
    {
        var isWord = AbilityKeyword.Say.IsIn(trick.MagicScripts);
        // Whom it has just beaten need not hear that it goes home.
        if (isWord && scene.Leader is not { VLife: > 0 })
            return;
        monster.PlaySign(ConfigDecoration.GetDecorationVOByCode(trick.MagicCodeVec.First));
        monster.Sign = new Telegraph(trick, GameTime.Time, IsForLeader(scene, monster));
        if (monster.Sign.IsForLeader) scene.LeaveStepsToPlayer(monster);
        if (!isWord && !monster.IsGreat && AbilityKeyword.Strikes(trick.MagicScripts))
            return;
        var name = Global.GetLang(trick.Name);
        var advice = Say(WayOut(trick.MagicScripts));
        var drink = Say(Global.Data.roleData is { TeamID: > 0 } ? "快喝药！队友的治疗能救你！" : "快喝药！");
        var stop = Say("用技能打断它！");
        var picture = monster.Sign.Picture;
        // Nothing stops it, and those who come are seen later than the sign.
        var isCall = picture == null && AbilityKeyword.Call.IsIn(trick.MagicScripts);
        UIEventCenter.Instance.Execute(EventType.ShowUIPopView, new UIPopViewData
        {
            Sprite = monster,
            PopText = isCall ? Say("先打帮手！") : name,
            Times = isCall ? TimeToRead : trick.DamageDelay / 1000f,
            Picture = picture,
            Words = scene.Dangers.ComeFrom(monster.RoleID) ? Flee : picture != null ? Stop : null,
        });

        string Say(string advice) => $"{name}\n{Global.GetLang(advice)}";

        string? Flee() => !scene.Dangers.ComeFrom(monster.RoleID) ? null : Global.IsDongJieSprite(scene.Leader) ? drink : advice;

        string? Stop()
        {
            if (monster.CanBePutOut)
                return monster.IsGreat || !Understood.Value.Contains(picture!) ? stop : "";
            if (monster.IsOutOfBreath) Understood.Value.Add(picture!);
            return null;
        }
    }

    /// <summary>The fight may be a stranger's. What began under the leader's feet and goes on elsewhere is for him, too.</summary>
    private static bool IsForLeader(GScene scene, GSprite monster) => scene.Leader is { } leader && scene.Dangers.Threaten(leader.Coordinate, monster.RoleID)
        || monster.Sign is { IsForLeader: true } first && GameTime.Time < first.End + NextPart;

    /// <summary>Stones around it leave its feet free. What follows whoever has stepped aside finds him there again, but a row of circles is soon left.</summary>
    private static string WayOut(string trick) => AbilityKeyword.Ring.IsIn(trick) ? "站到它脚边！"
        : AbilityKeyword.Again.IsIn(trick) && !AbilityKeyword.Lane.IsIn(trick) ? "别停下！" : "走开！";
}

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>How the sprite appears on the map.</remarks>
public partial class GSprite
{
    /// <summary>The effect of the spawn animation starts only if less than this share of the animation is over.</summary>
    private const float BirthEffectShare = 0.1f;

    /// <summary>Returns how many seconds of the spawn animation are already over; null if it is not needed. Shows the effect if the
    /// animation has just begun.</summary>
    internal float? BeginBirth(float length)
    {
        if (length <= 0 || !Global.Data.SystemMonsters.TryGetValue(RoleID, out var record) || record.RealiveAnimation == 0)
            return null;
        var elapsed = (Global.GetCorrectLocalTime() - record.RealiveAnimation) * 0.001f;
        if (elapsed >= length * BirthEffectShare)
            return elapsed;
        if (ConfigMonsters.GetMonsterXmlNodeByID(ExtensionID) is { } monster
            && ConfigDecoration.GetDecorationVOByCode(monster.BirthEffects) is { ResName.Length: > 0 } row)
            Load(new FxResLoaderData
            {
                assetName = row.ResName,
                parent = row.HangPos == HangOnRoot ? CurrTrans
                : null,
                localPosition = row.HangPos == 0 && CurrTrans is { } own ? own.LocalPosition : default
            }, null);
        return 0;
    }
}

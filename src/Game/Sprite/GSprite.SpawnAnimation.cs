namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>How it comes into the world.</remarks>
public partial class GSprite
{
    /// <summary>The part of a birth within which one counts as just being born.</summary>
    private const float Fresh = 0.1f;

    /// <summary>Seconds since its birth, which takes so long; null when nobody has to see it. At the beginning its light shows.</summary>
    internal float? BornSince(float length)
    {
        if (length <= 0 || !Global.Data.SystemMonsters.TryGetValue(RoleID, out var record) || record.RealiveAnimation == 0)
            return null;
        var elapsed = (Global.GetCorrectLocalTime() - record.RealiveAnimation) * 0.001f;
        if (elapsed >= length * Fresh)
            return elapsed;
        if (ConfigMonsters.GetMonsterXmlNodeByID(ExtensionID) is { } monster && ConfigDecoration.GetDecorationVOByCode(monster.BirthEffects) is { ResName.Length: > 0 } row)
            Load(new FxResLoaderData
            {
                assetName = row.ResName,
                parent = row.HangPos == Following ? CurrTrans
                : null,
                localPosition = row.HangPos == 0 && CurrTrans is { } own ? own.LocalPosition : default
            }, null);
        return 0;
    }
}

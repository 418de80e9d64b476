namespace Dawnmere.Game;

/// <summary>Detaches the dust effect of a charge, so that it stays where the sprite stopped.</summary>
internal static class ChargeEffect
{
    public static void Detach(GSprite sprite, int skillID)
    {
        if (sprite.CurrTrans is not { } body
            || ConfigMagicInfos.GetMaigcInfoVOByCode(skillID) is not { MagicCodeVec.First: >= 0 and var code }
            || ConfigDecoration.GetDecorationVOByCode(code) is not { ResName.Length: > 0 } row)
            return;
        for (var i = body.ChildCount - 1; i >= 0; i--)
        {
            var part = body.GetChild(i);
            if (part.Host.Name == row.ResName + "(Clone)") part.SetParent(null, keepWorld: true);
        }
    }
}

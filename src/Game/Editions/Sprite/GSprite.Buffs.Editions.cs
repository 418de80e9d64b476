namespace ZaVidaRideva.GameEngine.Sprite;

public partial class GSprite
{
    private const int TerritoryBuff = 34;

    public void RemoveBuffEffect(int buffCode) => StatusEffects.HideUntilNewBody(buffCode);

    public void ClearAllBuffEffect() => StatusEffects.HideAll();

    public void LoadAllBuffEffect() => StatusEffects.ShowAll();

    /// <summary>Whether the character has the buff for fighting on a territory.</summary>
    public bool HasLingDiHuoDongBuff() => Record is { } role && ConfigLingDiZhan.IsInLingDiMapByMapCode(role.MapCode)
        && (IsLeader ? Global.IsBufferExist(TerritoryBuff) : Global.IsOtherBufferExist(TerritoryBuff, role));
}

using System.Globalization;

namespace Dawnmere.Game;

/// <summary>Nameplate of a monster that shows only a name. The countdown's end is in seconds since the year 1.</summary>
internal sealed record NameOnlyPlate(string Name, string Title, int Element, long CountdownEnd, int FontSize);

/// <summary>Updates the nameplates of monsters: names, life and shield bars, and status icons.</summary>
public sealed partial class MonsterInfoManager
{
    private const string DefaultNameColor = "FFC4A6";
    private const int NameSize = 24;

    public static MonsterInfoManager Instance { get; } = new();

    /// <summary>Maximum number of monster nameplates.</summary>
    public int HUDMonsterCount { get; private set; } = 50;

    /// <summary>Changes the limit. All monster nameplates are removed, and monsters on the screen get new ones.</summary>
    public void SetHUDMonsterInfoCount(int count)
    {
        if (count == HUDMonsterCount)
            return;
        ClearHUDInfo();
        HUDMonsterCount = count;
    }

    public void ClearHUDInfo()
    {
        if (Nameplates.Instance is { } plates)
            for (var i = plates.Shown.Count - 1; i >= 0; i--)
                if (plates.Shown[i] is HUDMonsterInfo) plates.Release(plates.Shown[i].Owner!);
    }

    /// <summary>Shows the full nameplate of a monster, also if it had only a name before.</summary>
    public void ShowMonsterInfo(GSprite? sprite)
    {
        if (sprite == null)
            return;
        sprite.NameOnlyPlate = null;
        UpdatePlate(sprite);
    }

    /// <summary>Shows only a name and a countdown. This stays until <see cref="ShowMonsterInfo"/> is called.</summary>
    /// <param name="leftTime">End of the countdown in seconds since the year 1, or 0.</param>
    public void SetOtherMonsterName(GSprite? sprite, string monsterName, string chengHao, int wuXing, long leftTime, int fontSize)
    {
        if (sprite == null)
            return;
        sprite.NameOnlyPlate = new NameOnlyPlate(monsterName, chengHao, wuXing, leftTime, fontSize);
        UpdatePlate(sprite);
    }

    internal void UpdatePlate(GSprite sprite)
    {
        if (Nameplates.Instance?.GetOrCreate<HUDMonsterInfo>(sprite) is not { Data: var data } plate)
            return;
        if (sprite.NameOnlyPlate is { } nameOnly)
        {
            data.SetOtherName(nameOnly.Name, GetNameColor(sprite), nameOnly.Title, nameOnly.Element, nameOnly.FontSize);
            plate.SetLeftTime(nameOnly.CountdownEnd);
            return;
        }
        var row = ConfigMonsters.GetMonsterXmlNodeByID(sprite.ExtensionID);
        var style = sprite.MonsterType == MonsterTypes.FakePlayer && row?.Camp == 1 ? NameplateBarStyle.Friendly : NameplateBarStyle.Life;
        var (hudun, hudunName) = GetShownShield(sprite);
        data.SetData(sprite.RoleID, sprite.ExtensionID, sprite.MonsterName ?? sprite.DisplayName, GetNameColor(sprite),
            sprite.MonsterFashion, GetShownLife(sprite), style, hudun, hudunName, Nameplates.GetHeight(sprite), row?.WuXing ?? 0,
            NameSize);
        data.LastUpdatedLife = sprite.VLife;
        if (sprite.MonsterType == MonsterTypes.ShenLongZhu && long.TryParse(sprite.TagType, CultureInfo.InvariantCulture, out var free))
            plate.SetLeftTime(free);
        plate.SetJingMaiBuffer(sprite.JingMaiIDs);
    }

    public void DeleteSprite(GSprite sprite)
    {
        if (FindPlate(sprite) == null)
            return;
        sprite.JingMaiIDs = [];
        Nameplates.Instance!.Release(sprite);
    }

    public void HideMonsterHUD(bool show)
    {
        foreach (var plate in Nameplates.Instance?.Shown ?? [])
            if (plate is HUDMonsterInfo) plate.lookAtCamera!.IsHidden = !show;
    }

    /// <summary>Updates the status icons.</summary>
    public void UpdateSkillBuffer(GSprite sprite) => FindPlate(sprite)?.SetJingMaiBuffer(sprite.JingMaiIDs);

    public void UpdateChengHao(GSprite sprite, string chengHao) => FindPlate(sprite)?.SetChengHao(chengHao);

    public void PlayJingYuanEffect(int roleID, int effectID)
    {
        if (ObjectsManager.FindSprite(roleID) is { } sprite) FindPlate(sprite)?.Data.PlayJingYuanEffect(effectID);
    }

    /// <summary>Shows the life bar in the colour for weakened monsters.</summary>
    /// <param name="debuffEnd">Server time in milliseconds.</param>
    public void SetXueTiaoState(GSprite sprite, long debuffEnd) => FindPlate(sprite)?.SetHPBarState(debuffEnd);

    /// <summary>Updates life and shield. After a change of life the whole nameplate is updated, because more may have changed.</summary>
    internal void UpdateLife(GSprite sprite)
    {
        if (sprite.NameOnlyPlate != null || FindPlate(sprite) is not { } plate)
            return;
        if (plate.Data.LastUpdatedLife != sprite.VLife) UpdatePlate(sprite);
        var (hudun, hudunName) = GetShownShield(sprite);
        plate.SetBars(GetShownLife(sprite), hudun, hudunName);
    }

    /// <summary>Returns the life to show, from 0 to 1. Common monsters show it only after they were wounded, and gatherable objects
    /// never.</summary>
    private static float GetShownLife(GSprite sprite)
    {
        var isShown = IsMustShowBar(sprite.MonsterType) || sprite.IsWounded;
        if (!isShown || sprite.VLifeMax <= 0 || IsGatherable(sprite.MonsterType))
            return 0;
        return (float)(sprite.VLife / sprite.VLifeMax);
    }

    /// <summary>Returns the shield to show, from 0 to 1. For a broken shield this is the part of the recharge time that has
    /// passed.</summary>
    private static (float Value, string? Style) GetShownShield(GSprite sprite)
    {
        if (ConfigMonsters.GetMonsterXmlNodeByID(sprite.ExtensionID) is not { Moonforce: > 0 } row)
            return (0, null);
        if (sprite.Hudun != 0)
            return (sprite.HudunMax > 0 ? (float)sprite.Hudun / sprite.HudunMax : 1, NameplateBarStyle.Shield);
        if (row.ReplyTime <= 0)
            return (0, NameplateBarStyle.Recharging);
        var remaining = sprite.NextHudunFullTick - Global.GetCorrectLocalTime();
        return (1 - remaining / (row.ReplyTime * 1000f), NameplateBarStyle.Recharging);
    }

    private static Color GetNameColor(GSprite sprite)
    {
        var color = sprite.MonsterNameColor ?? ConfigMonsters.GetMonsterXmlNodeByID(sprite.ExtensionID)?.NameColor;
        return Colors.GetWithColor(string.IsNullOrEmpty(color) ? DefaultNameColor : color);
    }

    private static HUDMonsterInfo? FindPlate(GSprite sprite) => Nameplates.Instance?.Find(sprite) as HUDMonsterInfo;
}

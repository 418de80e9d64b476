using System.Globalization;

namespace Dawnmere.Game;

/// <summary>What hangs over a monster that shows only its name: a title, an element, and until when it counts down.</summary>
internal sealed record NameOnlyPlate(string Title, int Element, long CountdownEnd, int FontSize);

/// <summary>What stands over the heads of monsters: names of one line or two, lives, shields, and what has befallen them.</summary>
public sealed partial class MonsterInfoManager
{
    private const string DefaultNameColor = "FFC4A6";
    private const int NameSize = 24;

    public static MonsterInfoManager Instance { get; } = new();

    /// <summary>How many may have a plate at a time.</summary>
    public int HUDMonsterCount { get; private set; } = 50;

    /// <summary>Everybody gives his plate back; who is still there gets one again.</summary>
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

    /// <summary>Shows a monster with all that it has, also one that had only a name.</summary>
    public void ShowMonsterInfo(GSprite? sprite)
    {
        if (sprite == null)
            return;
        sprite.NameOnlyPlate = null;
        UpdatePlate(sprite);
    }

    /// <summary>Only a name, with the time until something happens to it, in seconds of the calendar, or 0. It stays, whatever befalls the monster.</summary>
    public void SetOtherMonsterName(GSprite? sprite, string monsterName, string chengHao, int wuXing, long leftTime, int fontSize)
    {
        if (sprite == null)
            return;
        sprite.MonsterName = monsterName;
        sprite.NameOnlyPlate = new NameOnlyPlate(chengHao, wuXing, leftTime, fontSize);
        UpdatePlate(sprite);
    }

    internal void UpdatePlate(GSprite sprite)
    {
        if (Nameplates.Instance?.GetOrCreate<HUDMonsterInfo>(sprite) is not { Data: var data } plate)
            return;
        if (sprite.NameOnlyPlate is { } only)
        {
            data.SetOtherName(sprite.MonsterName, GetNameColor(sprite), only.Title, only.Element, only.FontSize);
            plate.SetLeftTime(only.CountdownEnd);
            return;
        }
        var row = ConfigMonsters.GetMonsterXmlNodeByID(sprite.ExtensionID);
        var look = sprite.MonsterType == MonsterTypes.FakePlayer && row?.Camp == 1 ? NameplateBarStyle.Friendly : NameplateBarStyle.Life;
        var (hudun, hudunName) = GetShownShield(sprite);
        data.SetData(sprite.RoleID, sprite.ExtensionID, sprite.MonsterName
            ?? sprite.DisplayName, GetNameColor(sprite), sprite.MonsterFashion, GetShownLife(sprite), look, hudun, hudunName,
            Nameplates.GetHeight(sprite), row?.WuXing ?? 0, NameSize);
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

    /// <summary>Shows the icons of its effects anew.</summary>
    public void UpdateSkillBuffer(GSprite sprite) => FindPlate(sprite)?.SetJingMaiBuffer(sprite.JingMaiIDs);

    public void UpdateChengHao(GSprite sprite, string chengHao) => FindPlate(sprite)?.SetChengHao(chengHao);

    public void PlayJingYuanEffect(int roleID, int effectID)
    {
        if (ObjectsManager.FindSprite(roleID) is { } sprite) FindPlate(sprite)?.Data.PlayJingYuanEffect(effectID);
    }

    /// <summary>Until then, in milliseconds, its life has the colour of the weakened.</summary>
    public void SetXueTiaoState(GSprite sprite, long debuffEnd) => FindPlate(sprite)?.SetHPBarState(debuffEnd);

    /// <summary>Life and shield of the moment. With a blow everything may be another.</summary>
    internal void UpdateLife(GSprite sprite)
    {
        if (sprite.NameOnlyPlate != null || FindPlate(sprite) is not { } plate)
            return;
        if (plate.Data.LastUpdatedLife != sprite.VLife) UpdatePlate(sprite);
        var (hudun, hudunName) = GetShownShield(sprite);
        plate.SetBars(GetShownLife(sprite), hudun, hudunName);
    }

    /// <summary>Common monsters show theirs once they are wounded, and what one gathers has none.</summary>
    private static float GetShownLife(GSprite sprite) => sprite.VLifeMax > 0 && !IsGatherable(sprite.MonsterType)
        && (IsMustShowBar(sprite.MonsterType) || sprite.IsWounded) ? (float)(sprite.VLife / sprite.VLifeMax) : 0;

    /// <summary>The part that is left; when it is broken, the part of the time that it takes to come back.</summary>
    private static (float Part, string? Look) GetShownShield(GSprite sprite) =>
        ConfigMonsters.GetMonsterXmlNodeByID(sprite.ExtensionID) is not { Moonforce: > 0 } row ? (0, null)
        : sprite.Hudun != 0 ? (sprite.HudunMax > 0 ? (float)sprite.Hudun / sprite.HudunMax : 1, NameplateBarStyle.Shield)
        : (row.ReplyTime > 0 ? 1 - (sprite.NextHudunFullTick - Global.GetCorrectLocalTime()) / (row.ReplyTime * 1000f) : 0,
        NameplateBarStyle.Recharging);

    private static Color GetNameColor(GSprite sprite)
    {
        var color = sprite.MonsterNameColor ?? ConfigMonsters.GetMonsterXmlNodeByID(sprite.ExtensionID)?.NameColor;
        return Colors.GetWithColor(string.IsNullOrEmpty(color) ? DefaultNameColor : color);
    }

    private static HUDMonsterInfo? FindPlate(GSprite sprite) => Nameplates.Instance?.Find(sprite) as HUDMonsterInfo;
}

using System.Globalization;
using System.Runtime.InteropServices;

namespace Dawnmere.Game;

/// <summary>What stands over the heads of monsters: names of one line or two, lives, shields, and what has befallen them.</summary>
public sealed partial class MonsterInfoManager
{
    private const string UsualColor = "FFB08A";

    private readonly List<HeadPiece> _pieces = [];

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
        if (HeadPlates.Instance is { } plates)
            for (var i = plates.Shown.Count - 1; i >= 0; i--)
                if (IsMonster(plates.Shown[i])) plates.Release(plates.Shown[i].Owner!);
    }

    /// <summary>Gives a monster its plate, or writes it anew.</summary>
    public void ShowMonsterInfo(GSprite? sprite)
    {
        if (sprite == null || PlateFor(sprite) is not { } plate)
            return;
        var row = ConfigMonsters.GetMonsterXmlNodeByID(sprite.ExtensionID);
        Write(plate, sprite, sprite.MonsterName ?? Global.GetLang(sprite.VSName), sprite.MonsterFashion, row?.WuXing ?? 0);
        if (sprite.MonsterType == MonsterTypes.ShenLongZhu && long.TryParse(sprite.TagType, CultureInfo.InvariantCulture, out var free)) CountDown(plate, free);
        UpdateSkillBuffer(sprite);
        UpdateLife(sprite);
    }

    /// <summary>Only a name, with the time until something happens to it, in seconds of the calendar, or 0.</summary>
    public void SetOtherMonsterName(GSprite? sprite, string monsterName, string chengHao, int wuXing, long leftTime, int fontSize)
    {
        if (sprite == null || PlateFor(sprite) is not { } plate)
            return;
        sprite.MonsterName = monsterName;
        Write(plate, sprite, monsterName, chengHao, wuXing);
        plate.SetLife(null);
        plate.SetShield(null);
        CountDown(plate, leftTime);
    }

    public void DeleteSprite(GSprite sprite)
    {
        if (HeadPlates.Instance?.Find(sprite) == null)
            return;
        sprite.JingMaiIDs = [];
        HeadPlates.Instance.Release(sprite);
    }

    public void HideMonsterHUD(bool show)
    {
        foreach (var plate in HeadPlates.Instance?.Shown ?? [])
            if (IsMonster(plate)) plate.lookAtCamera!.IsHidden = !show;
    }

    /// <summary>Shows the icons of its effects anew.</summary>
    public void UpdateSkillBuffer(GSprite sprite)
    {
        _pieces.Clear();
        foreach (var icon in sprite.JingMaiIDs) _pieces.Add(new HeadPiece(icon, IsState: true));
        HeadPlates.Instance?.Find(sprite)?.SetRow(CollectionsMarshal.AsSpan(_pieces));
    }

    public void UpdateChengHao(GSprite sprite, string chengHao) => ShowTitle(HeadPlates.Instance?.Find(sprite), chengHao);

    public void PlayJingYuanEffect(int roleID, int effectID)
    {
        if (ObjectsManager.FindSprite(roleID) is { } sprite) HeadPlates.Instance?.Find(sprite)?.SetEffect(HeadEffects.Essence, effectID);
    }

    /// <summary>Until then, in milliseconds, its life has the colour of the weakened.</summary>
    public void SetXueTiaoState(GSprite sprite, long debuffEnd)
    {
        if (Global.Data.SystemMonsters.TryGetValue(sprite.RoleID, out var record)) record.ShenLongXueMaiDebuffEndTicks = debuffEnd;
    }

    /// <summary>Life and shield of the moment. Common monsters show theirs once they are wounded.</summary>
    public void UpdateLife(GSprite sprite)
    {
        if (HeadPlates.Instance?.Find(sprite) is not { } plate)
            return;
        var isShown = sprite.VLife > 0 && sprite.VLifeMax > 0 && sprite.MonsterType is not (MonsterTypes.CaiJi or MonsterTypes.CaiJiByTime) && (IsMustShowBar(sprite.MonsterType) || sprite.VLife < sprite.VLifeMax);
        plate.SetLife(isShown ? sprite.VLife / sprite.VLifeMax : null, LookOf(sprite));
        if (!isShown || ConfigMonsters.GetMonsterXmlNodeByID(sprite.ExtensionID) is not { Moonforce: > 0 } row) plate.SetShield(null);
        else if (sprite.Hudun != 0) plate.SetShield(sprite.HudunMax > 0 ? sprite.Hudun / (double)sprite.HudunMax : 1);
        else plate.SetShield(row.ReplyTime > 0 ? Math.Clamp(1 - (sprite.NextHudunFullTick - Global.GetCorrectLocalTime()) / (row.ReplyTime * 1000.0), 0, 1) : 0, HeadBars.Returning);
    }

    /// <summary>The last line is the time until then, in seconds of the calendar.</summary>
    private static void CountDown(HUDRoleInfo plate, long until)
    {
        if (until * TimeSpan.TicksPerSecond > Global.GetCorrectDateTime().Ticks)
            plate.CountDown(new DateTime(until * TimeSpan.TicksPerSecond), static (name, seconds) => name + UITimer.GetTimeStrAutoChange2BySec(seconds));
    }

    private static string LookOf(GSprite sprite) =>
        Global.Data.SystemMonsters.TryGetValue(sprite.RoleID, out var record) && record.ShenLongXueMaiDebuffEndTicks > Global.GetCorrectLocalTime() ? HeadBars.Weakened
        : sprite.MonsterType == MonsterTypes.FakePlayer && ConfigMonsters.GetMonsterXmlNodeByID(sprite.ExtensionID)?.Camp == 1 ? HeadBars.Friendly : HeadBars.Life;

    private static void Write(HUDRoleInfo plate, GSprite sprite, string name, string title, int element)
    {
        var color = sprite.MonsterNameColor ?? ConfigMonsters.GetMonsterXmlNodeByID(sprite.ExtensionID)?.NameColor;
        plate.SetName(name, Colors.GetWithColor(string.IsNullOrEmpty(color) ? UsualColor : color));
        plate.SetSign(HeadSign.Element, element > 0 ? ConfigSystemParam.GetSystemParamStringArrayByName("WuXingIcon")?.ElementAtOrDefault(element - 1) : null);
        ShowTitle(plate, title);
    }

    private static void ShowTitle(HUDRoleInfo? plate, string title)
    {
        if (title.Length > 0) plate?.SetTitles(Global.GetGoodsIconString(title));
        else plate?.SetTitles();
    }

    private HUDRoleInfo? PlateFor(GSprite sprite)
    {
        if (HeadPlates.Instance is not { } plates || sprite.CurrTrans is not { } place)
            return null;
        var count = 0;
        if (plates.Find(sprite) == null)
            for (var i = 0; i < plates.Shown.Count; i++)
                if (IsMonster(plates.Shown[i])) count++;
        return count >= HUDMonsterCount ? null : plates.Get(sprite, place, HeadPlates.HeightOf(sprite));
    }

    private static bool IsMonster(HUDRoleInfo plate) => plate.Owner is GSprite { SpriteType: GSpriteTypes.Monster };
}

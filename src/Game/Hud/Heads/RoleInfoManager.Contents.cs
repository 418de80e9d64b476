using System.Globalization;
using System.Runtime.InteropServices;

namespace Dawnmere.Game;

// What a plate says of its role.
public sealed partial class RoleInfoManager
{
    private const int Masked = 10001046, Capital = 5010009;
    internal const string TeamLeader = "zjm_duizhang", TeamMember = "zjm_duiyuan";
    private const string Master = "zjm_gm", Friend = "hqrq_meng2", Post = "gytd_1060000", Place = "rc_paim",
        Killed = "hyt_kuloutou", ToKill = "hyt_kuloutou1", Body = "dbqb_baoxiang3", Ore = "kuangmai", OreColor = "FFC358", TimeColor = "5AAC46", White = "FFFFFF";

    /// <summary>By type, the highest last.</summary>
    private static readonly string[] Chests = ["dbqb_baoxiang3", "dbqb_baoxiang2", "dbqb_baoxiang1"];

    private readonly List<HeadPiece> _pieces = [];
    private readonly List<string> _pictures = [];

    public void UpdateRoleInfo(GSprite sprite, HUDRoleInfo plate)
    {
        if (!IsTower) sprite.HuYueTaKillNum = 0;
        if (IsRemains(sprite))
        {
            ShowTime(sprite, plate);
            return;
        }
        if (sprite.RoleInfoBasicUpdated)
        {
            sprite.RoleInfoBasicUpdated = false;
            plate.SetName(IsMasked && sprite.RoleID != Global.Data.RoleID ? LangVO.GetContent(Masked) : sprite.ShowName ?? sprite.VSName ?? "", sprite.NameColor);
        }
        var guild = IsHideAlliance(sprite) ? "" : sprite.GangName ?? "";
        if (guild.Length > 0 && Global.Data.roleData is { WangDuGongHuiID: > 0 and var holder } && holder == sprite.HangHuiID) guild = $"{LangVO.GetContent(Capital)}•{guild}";
        plate.SetHangHuiName(guild, sprite.HangHuiNameColor);
        var isBattle = Global.CurrentSceneUIClass == SceneUIClasses.Battle;
        plate.SetSign(HeadSign.Team, IsHideTeam(sprite) ? null : sprite.TeamIcon switch { FlagsTypes.TeamLeader => TeamLeader, FlagsTypes.TeamMember => TeamMember, _ => null });
        plate.SetSign(HeadSign.Rank, isBattle ? sprite.BiQiBattleRank is >= 1 and <= 3 ? Place + sprite.BiQiBattleRank : null
            : sprite.GuanYinTitleID > 0 && !IsHideGuanYinTitle(sprite) ? Post + sprite.GuanYinTitleID : null);
        plate.SetSign(HeadSign.Buff, isBattle && sprite.BiQiBattleBuffer > 0 ? sprite.BiQiBattleBuffer.ToString(CultureInfo.InvariantCulture) : null);
        plate.SetSign(HeadSign.Master, sprite.GMAuth == 1 && !IsHideGM(sprite) ? Master : null);
        if (sprite.SpriteType == GSpriteTypes.Other) plate.SetSign(HeadSign.Ally, IsAlly(sprite) && !IsHideAlly(sprite) ? Friend : null);
        ShowTitles(sprite, plate);
        ShowPieces(sprite, plate);
    }

    /// <summary>Decides at once whether somebody is an ally.</summary>
    public void UpdateAlly(GSprite sprite)
    {
        if (PlateOf(sprite) is not { } plate)
            return;
        if (sprite.SpriteType == GSpriteTypes.Other) plate.SetSign(HeadSign.Ally, IsAlly(sprite) ? Friend : null);
        else if (sprite.SpriteType == GSpriteTypes.Hero && Global.Data.Heros.TryGetValue(sprite.RoleID, out var hero)
            && (hero.JMBHID > 0 && hero.JMBHID == Global.Data.roleData?.HangHuiID && hero.OwnerID != Global.Data.RoleID
                && Global.CurrentSceneUIClass is not (SceneUIClasses.PKKing or SceneUIClasses.Battle or SceneUIClasses.RaidersLostVault) || ObjectsManager.FindSprite(hero.OwnerID) != null))
            sprite.NameColor = Color.White;
    }

    /// <summary>When the boss comes back whose remains these are.</summary>
    public string GetTickText(GSprite sprite, long remainingTicks)
    {
        if (!Global.Data.FakeRoles.TryGetValue(sprite.FakeRoleID, out var remains))
            return "";
        var seconds = remainingTicks / TimeSpan.TicksPerSecond;
        return ConfigBossYiLiu.GetBossYiLiuVOByBossID(remains.BossID) == null ? ReturnOf(sprite, seconds)
            : Colors.Bracket(TimeColor, UITimer.GetTimeStrAutoChange1BySec(seconds)) + "\n" + Colors.Bracket(White, ConfigMonsters.GetMonsterSNameByID(remains.BossID));
    }

    private static string ReturnOf(GSprite sprite, long seconds) =>
        $"{Global.GetLang("【")}{sprite.ShowName}{Global.GetLang("】")}{Global.GetLang("刷新：")}{UITimer.GetTimeStrAutoChange(seconds)}";

    private static bool IsAlly(GSprite sprite) => sprite.Ally > 0 && sprite.Ally == Global.Data.roleData?.HangHuiID;

    /// <summary>Remains have no name, only the time until something becomes of them.</summary>
    private static void ShowTime(GSprite sprite, HUDRoleInfo plate)
    {
        var left = sprite.LParam1 > 0 && (sprite.FakeRoleType != FakeRoleTypes.BaoKuang || sprite.ExtensionID <= 0) ? sprite.LParam1 - TimeManager.GetCorrectDateTime().Ticks : 0;
        if (left <= 0 || !Global.Data.FakeRoles.TryGetValue(sprite.FakeRoleID, out var remains))
        {
            plate.SetName("", Color.White);
            plate.SetRow();
            return;
        }
        var (seconds, isOre) = (left / TimeSpan.TicksPerSecond, sprite.FakeRoleType == FakeRoleTypes.BaoKuang);
        plate.SetName(isOre ? (ConfigWaKuangQuYu.Instance.GetWaKuangQuYuVODataById(remains.BossID)?.Name ?? Global.GetLang("矿脉")) + " " + UITimer.GetTimeStrAutoChange1BySec(seconds) + Global.GetLang("后刷新")
            : ReturnOf(sprite, seconds), isOre ? Colors.GetWithColor(OreColor) : Color.White);
        if (isOre) plate.SetRow(new HeadPiece(Ore));
        else if (sprite.FakeRoleType == FakeRoleTypes.DeadBody) plate.SetRow(new HeadPiece(Body));
    }

    /// <summary>A title of the training, above it one that is worn. Only some may show theirs at a time.</summary>
    private void ShowTitles(GSprite sprite, HUDRoleInfo plate)
    {
        var honour = IsHideLiLianTitle(sprite) ? 0 : sprite.LiLianTitleID;
        if (honour < 1) plate.HonourID = 0;
        else if ((plate.HonourID > 0 || mCurrentLiLianCount < MaxLiLianTitleCount) && ConfigMinistry.Instance.GetMinistryVODataById(honour) != null) plate.HonourID = honour;
        var title = sprite.SpecialTitleID > 0 ? sprite.SpecialTitleID : IsHideAchievement(sprite) ? 0 : sprite.AchievementIconIndex;
        if (title < 1) plate.TitleID = 0;
        else if ((plate.TitleID > 0 || mCurrentChengHaoCount < MaxChengHaoCount) && ConfigShiZhuang.GetFshionVOByID(title) != null) plate.TitleID = title;
        _pictures.Clear();
        if (plate.HonourID > 0) _pictures.Add(Global.GetBigImageTexture(ConfigMinistry.Instance.GetMinistryVODataById(plate.HonourID)!.ZiYuan2));
        var worn = plate.TitleID > 0 ? ConfigShiZhuang.GetFshionVOByID(plate.TitleID) : null;
        if (worn is { ChengHaoEffect: < 1 } && ConfigGoods.GetGoodsXmlNodeByID(worn.GetGoodsId(sprite.RoleSex, sprite.Occupation)) is { } goods) _pictures.Add(Global.GetGoodsIconString(goods.IconCode));
        plate.SetTitles(CollectionsMarshal.AsSpan(_pictures));
        plate.SetEffect(HeadEffects.Title, worn?.ChengHaoEffect ?? 0);
    }

    /// <summary>What has befallen it, the chests it carries, and the kills that its floor of the tower asks for.</summary>
    private void ShowPieces(GSprite sprite, HUDRoleInfo plate)
    {
        _pieces.Clear();
        foreach (var icon in sprite.JingMaiIDs) _pieces.Add(new HeadPiece(icon, IsState: true));
        if (Global.CurrentSceneUIClass == SceneUIClasses.RaidersLostVault && sprite.ListHeadBox is { Count: > 0 } boxes)
            foreach (var box in ConfigDBQiBinBaoXiang.Instance.GetHeadBoxData(boxes).OrderBy(static box => box.type))
                if (box.type >= 1 && box.type <= Chests.Length) _pieces.Add(new HeadPiece(Chests[box.type - 1], box.count.ToString(CultureInfo.InvariantCulture)));
        if (IsTower)
            for (var i = 0; i < ConfigHuYueTaInfo.Instance.KillNumByCeng; i++) _pieces.Add(new HeadPiece(i < sprite.HuYueTaKillNum ? Killed : ToKill));
        plate.SetRow(CollectionsMarshal.AsSpan(_pieces));
    }
}

using System.Globalization;
using System.Numerics;

namespace Dawnmere.Game;

public sealed partial class RoleInfoManager
{
    private const string OreColor = "FFC358";

    /// <summary>What one role shows, value by value. What has not changed costs nothing, so all may be set again and again.</summary>
    public sealed class RoleInfoDisplay(HUDRoleInfo widgets)
    {
        // In metres above the name: a title with two lines below it, and a boss's owner with three
        private const float TitleHeight = 1.17f, BossOwnerHeight = 1.9f, LineHeight = 0.3f;

        public int roleID, ChengHaoID, AchievementIconIndex, LiLianTitleID, GuanYinTitleID, BiQiBattleBuffer, GMAuth;
        public string? HangHuiName;
        public FlagsTypes TeamIcon = FlagsTypes.TeamNone;
        public double FHVLifeMax;

        /// <summary>It has a shield: the bar shows even when nothing is left.</summary>
        public bool showFangHu => FHVLifeMax > 0;

        /// <summary>When something becomes of remains, in ticks of the calendar; -1 for never.</summary>
        public long targetTicks = -1;

        public HUDRoleInfo hudRoleInfo => widgets;

        /// <summary>What it is called, also where nobody may read it.</summary>
        public string? name { get; private set; }

        /// <summary>The title that is worn.</summary>
        public ShiZhuangVO? chengHao { get; private set; }

        public Transform? Anchor { get => widgets.lookAtCamera!.Anchor; set => widgets.lookAtCamera!.Anchor = value; }

        public float BaseHight { get => widgets.lookAtCamera!.baseHeight; set => widgets.lookAtCamera!.baseHeight = value; }

        /// <summary>The part of its life that is left. It is seen over the wounded; the leader's own stands in the corner of the screen.</summary>
        public float HP
        {
            get;
            set
            {
                field = value;
                widgets.obj!.SetActive(value > 0);
                widgets.SetLife(value is > 0 and < 1 && roleID != Global.Data.RoleID ? value : null);
                if (value > 0)
                    return;
                ListHeadBox = null;
                widgets.ClearActivityParts();
            }
        }

        /// <summary>The part of its shield that is left.</summary>
        public float FangHu
        {
            get;
            set
            {
                field = value;
                widgets.SetShield(value > 0 || showFangHu ? value : null);
            }
        }

        // Signs, by the names of their pictures

        public string? GuanZhi { get; set => widgets.SetIcon(widgets.guanZhi, field = value); }

        public string? GM { get; set => widgets.SetIcon(widgets.gm, field = value); }

        public string? Ally { get; set => widgets.SetIcon(widgets.ally, field = value); }

        public string? Buffer { get; set => widgets.SetIcon(widgets.buffer, field = value); }

        public string? Team { get; set => widgets.SetIcon(widgets.team, field = value); }

        /// <summary>The title of its training.</summary>
        public string? LiLian
        {
            get;
            set
            {
                field = value;
                widgets.SetImage(widgets.spriteLiLian, string.IsNullOrEmpty(value) ? null : Global.GetBigImageTexture(value));
                SetBossDiaoLuoEffctPosition();
            }
        }

        /// <summary>The treasure chests that it carries.</summary>
        public List<int>? ListHeadBox
        {
            get;
            set
            {
                if (value != null) RefreshDuoBaoBoxHead(ConfigDBQiBinBaoXiang.Instance.GetHeadBoxData(value));
                else if (field != null) widgets.ClearActivityParts();
                field = value;
            }
        }

        /// <summary>In some fights everybody else is a stranger.</summary>
        public void SetName(string? name, Color color, int roleID, int fontSize)
        {
            this.name = name;
            widgets.SetName(IsAnonymousMap && roleID != Global.Data.RoleID ? LangVO.GetContent(AnonymousNameText) : name, color, fontSize);
        }

        public void SetHangHuiName(string? name, Color color, int fontSize)
        {
            widgets.SetHangHuiName(name, color, fontSize);
            SetBossDiaoLuoEffctPosition();
        }

        /// <summary>A title that is a picture, or without one words.</summary>
        public void ChengHao(ShiZhuangVO? row, string? image)
        {
            widgets.SetChengHao(row == null ? null : image);
            widgets.SetTitle(row == null || image != null ? null : Global.GetLang(row.Name), Colors.GetWithColor(Colors.W), GuildSize);
            chengHao = row;
            _titleEffect = 0;
            SetBossDiaoLuoEffctPosition();
        }

        /// <summary>A title that is an effect.</summary>
        public void ChengHaoEffect(ShiZhuangVO? row, int effect)
        {
            widgets.SetChengHao(null);
            widgets.SetTitle(null, Color.White, GuildSize);
            chengHao = row;
            _titleEffect = row == null ? 0 : effect;
            SetBossDiaoLuoEffctPosition();
        }

        /// <summary>Shows that a boss is its own; below 1 for nothing.</summary>
        public void ShowBossDiaoLuoEffect(int effect)
        {
            _bossOwnerEffect = effect;
            SetBossDiaoLuoEffctPosition();
        }

        /// <summary>Puts effects above the lines that there are, and that one above all titles.</summary>
        public void SetBossDiaoLuoEffctPosition()
        {
            var missing = (2 - LineCount) * LineHeight;
            widgets.SetEffect(HeadEffects.Title, _titleEffect, TitleHeight - missing);
            widgets.SetEffect(HeadEffects.BossOwner, _bossOwnerEffect, BossOwnerHeight - missing - (chengHao == null ? 2 * LineHeight : 0));
        }

        public void PlayJingYuanEffect(int effect) => widgets.SetEffect(HeadEffects.Essence, effect);

        public void SetHuYueTaKillNum(int count, int most) => widgets.SetKillNum(count, most);

        /// <summary>When something becomes of remains.</summary>
        public string GetTickText(GSprite sprite, long remainingTicks, out Color color)
        {
            color = Color.White;
            if (!Global.Data.FakeRoles.TryGetValue(sprite.FakeRoleID, out var remains))
                return "";
            var seconds = remainingTicks / TimeSpan.TicksPerSecond;
            if (sprite is not { SpriteType: GSpriteTypes.FakeRole, FakeRoleType: FakeRoleTypes.BaoKuang })
                return FormatRespawnText(sprite, seconds);
            color = Colors.GetWithColor(OreColor);
            return $"{ConfigWaKuangQuYu.Instance.GetWaKuangQuYuVODataById(remains.BossID)?.Name ?? Global.GetLang("矿脉")} "
                + $"{UITimer.GetTimeStrAutoChange1BySec(seconds)}{Global.GetLang("后刷新")}";
        }

        /// <summary>A grave has its time in place of a name.</summary>
        public void SetMuBeiName(GSprite sprite, long remainingTicks) =>
            widgets.SetName(GetTickText(sprite, remainingTicks, out var color), color, NameSize);

        public void SetBossWaJue(GSprite sprite, long remainingTicks) =>
            widgets.GetActivityPart<BossWaJueHead>().SetData(GetTickText(sprite, remainingTicks, out var color), color);

        /// <summary>A vein tells itself where its time stands.</summary>
        public void SetYeWaiCaiKuang(GSprite sprite, long remainingTicks)
        {
            widgets.GetActivityPart<YeWaiCaiKuangHead>().SetData(GetTickText(sprite, remainingTicks, out var color), color);
            if (Global.Data.FakeRoles.TryGetValue(sprite.FakeRoleID, out var remains)
                && ConfigWaKuangQuYu.Instance.GetWaKuangQuYuVODataById(remains.BossID)?.XianShiXY.Split(',') is [var x, var y, var z, ..])
                widgets.lookAtCamera!.Shift = new Vector3(Read(x), Read(y), Read(z));

            static float Read(string text) => float.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0;
        }

        /// <summary>One display for each kind of chest.</summary>
        public void RefreshDuoBaoBoxHead(List<HeadBoxData> boxes)
        {
            for (var kind = 1; kind <= ChestTypes; kind++)
            {
                var box = boxes.Find(box => box.type == kind);
                widgets.GetActivityPart<DuoBaoBoxHead>(kind - 1).RefreshDuoBaoInfo(box?.count > 0 ? kind : 0, box?.count ?? 0);
            }
        }

        internal void Reset()
        {
            roleID = 0;
            ChengHaoID = 0;
            targetTicks = -1;
            chengHao = null;
            _bossOwnerEffect = 0;
            _titleEffect = 0;
            GuanZhi = null;
            GM = null;
            Ally = null;
            Buffer = null;
            Team = null;
            LiLian = null;
            ListHeadBox = null;
            widgets.SetHangHuiName(null, Color.White, GuildSize);
            widgets.SetTitle(null, Color.White, GuildSize);
        }

        private const int ChestTypes = 3;

        private int _bossOwnerEffect, _titleEffect;

        /// <summary>How many lines there are between the name and the title.</summary>
        private int LineCount => (widgets.textHangHuiName!.Host.ActiveSelf ? 1 : 0) + (string.IsNullOrEmpty(LiLian) ? 0 : 1);
    }
}

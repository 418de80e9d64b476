using System.Globalization;
using System.Numerics;

namespace Dawnmere.Game;

public sealed partial class RoleInfoManager
{
    private const string OreColor = "FFC358";

    /// <summary>Content of a character's nameplate. Unchanged values cost little, so all can be set in every frame.</summary>
    public sealed class RoleInfoDisplay(HUDRoleInfo widgets)
    {
        // In metres above the name: the title effect above two lines of text, and the boss owner's mark above that title. If lines are
        // missing, both are lower.
        private const float TitleHeight = 1.17f, BossOwnerHeight = 1.9f, LineHeight = 0.3f;

        public int roleID, ChengHaoID, AchievementIconIndex, LiLianTitleID, GuanYinTitleID, BiQiBattleBuffer, GMAuth;
        public string? HangHuiName;
        public FlagsTypes TeamIcon = FlagsTypes.TeamNone;
        public double FHVLifeMax;

        /// <summary>Whether the character has a shield. Its bar is then visible even when it is empty.</summary>
        public bool showFangHu => FHVLifeMax > 0;

        /// <summary>When the state of a grave, dead boss or ore vein changes, as <see cref="DateTime.Ticks"/>. -1 for never.</summary>
        public long targetTicks = -1;

        public HUDRoleInfo hudRoleInfo => widgets;

        /// <summary>The real name, also if the nameplate hides it.</summary>
        public string? name { get; private set; }

        /// <summary>The title that the player has chosen.</summary>
        public ShiZhuangVO? chengHao { get; private set; }

        public Transform? Anchor { get => widgets.lookAtCamera!.Anchor; set => widgets.lookAtCamera!.Anchor = value; }

        public float BaseHight { get => widgets.lookAtCamera!.baseHeight; set => widgets.lookAtCamera!.baseHeight = value; }

        /// <summary>Remaining life, from 0 to 1. The bar is shown only for wounded characters and never for the player's own.</summary>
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

        /// <summary>Remaining shield, from 0 to 1.</summary>
        public float FangHu
        {
            get;
            set
            {
                field = value;
                widgets.SetShield(value > 0 || showFangHu ? value : null);
            }
        }

        // Icons, by sprite name.

        public string? GuanZhi { get; set => widgets.SetIcon(widgets.guanZhi, field = value); }

        public string? GM { get; set => widgets.SetIcon(widgets.gm, field = value); }

        public string? Ally { get; set => widgets.SetIcon(widgets.ally, field = value); }

        public string? Buffer { get; set => widgets.SetIcon(widgets.buffer, field = value); }

        public string? Team { get; set => widgets.SetIcon(widgets.team, field = value); }

        /// <summary>Image of the training title.</summary>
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

        /// <summary>The treasure chests that the character carries.</summary>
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

        /// <summary>Sets the name. On some maps the names of other players are replaced by a placeholder.</summary>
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

        /// <summary>Sets a title that is an image, or a text if there is no image.</summary>
        public void ChengHao(ShiZhuangVO? row, string? image)
        {
            widgets.SetChengHao(row == null ? null : image);
            widgets.SetTitle(row == null || image != null ? null : Global.GetLang(row.Name), Colors.GetWithColor(Colors.W), GuildSize);
            chengHao = row;
            _titleEffect = 0;
            SetBossDiaoLuoEffctPosition();
        }

        /// <summary>Sets a title that is an effect.</summary>
        public void ChengHaoEffect(ShiZhuangVO? row, int effect)
        {
            widgets.SetChengHao(null);
            widgets.SetTitle(null, Color.White, GuildSize);
            chengHao = row;
            _titleEffect = row == null ? 0 : effect;
            SetBossDiaoLuoEffctPosition();
        }

        /// <summary>Marks the owner of a boss's drops. Below 1 removes the mark.</summary>
        public void ShowBossDiaoLuoEffect(int effect)
        {
            _bossOwnerEffect = effect;
            SetBossDiaoLuoEffctPosition();
        }

        /// <summary>Places the effects above the existing lines. The boss owner's mark is above the title.</summary>
        public void SetBossDiaoLuoEffctPosition()
        {
            var missing = (2 - LineCount) * LineHeight;
            widgets.SetEffect(HeadEffects.Title, _titleEffect, TitleHeight - missing);
            widgets.SetEffect(HeadEffects.BossOwner, _bossOwnerEffect, BossOwnerHeight - missing - (chengHao == null ? 2 * LineHeight : 0));
        }

        public void PlayJingYuanEffect(int effect) => widgets.SetEffect(HeadEffects.Essence, effect);

        public void SetHuYueTaKillNum(int count, int max) => widgets.SetKillNum(count, max);

        /// <summary>Returns the text for the time until the state of a grave, dead boss or ore vein changes.</summary>
        public string GetTickText(GSprite sprite, long remainingTicks, out Color color)
        {
            color = Color.White;
            if (!Global.Data.FakeRoles.TryGetValue(sprite.FakeRoleID, out var fakeRole))
                return "";
            var seconds = remainingTicks / TimeSpan.TicksPerSecond;
            if (sprite is not { SpriteType: GSpriteTypes.FakeRole, FakeRoleType: FakeRoleTypes.BaoKuang })
                return FormatRespawnText(sprite, seconds);
            color = Colors.GetWithColor(OreColor);
            return $"{ConfigWaKuangQuYu.Instance.GetWaKuangQuYuVODataById(fakeRole.BossID)?.Name ?? Global.GetLang("矿脉")} "
                + $"{UITimer.GetTimeStrAutoChange1BySec(seconds)}{Global.GetLang("后刷新")}";
        }

        /// <summary>Shows the countdown of a grave in place of its name.</summary>
        public void SetMuBeiName(GSprite sprite, long remainingTicks) =>
            widgets.SetName(GetTickText(sprite, remainingTicks, out var color), color, NameSize);

        public void SetBossWaJue(GSprite sprite, long remainingTicks) =>
            widgets.GetActivityPart<BossWaJueHead>()?.SetData(GetTickText(sprite, remainingTicks, out var color), color);

        /// <summary>Shows the countdown of an ore vein, at the position from the configuration.</summary>
        public void SetYeWaiCaiKuang(GSprite sprite, long remainingTicks)
        {
            widgets.GetActivityPart<YeWaiCaiKuangHead>()?.SetData(GetTickText(sprite, remainingTicks, out var color), color);
            if (Global.Data.FakeRoles.TryGetValue(sprite.FakeRoleID, out var fakeRole)
                && ConfigWaKuangQuYu.Instance.GetWaKuangQuYuVODataById(fakeRole.BossID)?.XianShiXY.Split(',') is [var x, var y, var z, ..])
                widgets.lookAtCamera!.Shift = new Vector3(Read(x), Read(y), Read(z));

            static float Read(string text) => float.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0;
        }

        /// <summary>Shows one icon with a number for each type of chest.</summary>
        public void RefreshDuoBaoBoxHead(List<HeadBoxData> boxes)
        {
            for (var kind = 1; kind <= ChestTypes; kind++)
            {
                var box = boxes.Find(box => box.type == kind);
                widgets.GetActivityPart<DuoBaoBoxHead>(kind - 1)?.RefreshDuoBaoInfo(box?.count > 0 ? kind : 0, box?.count ?? 0);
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

        /// <summary>Number of lines between the name and the title: guild and training title.</summary>
        private int LineCount => (widgets.textHangHuiName!.Host.ActiveSelf ? 1 : 0) + (string.IsNullOrEmpty(LiLian) ? 0 : 1);
    }
}

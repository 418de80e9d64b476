using System.Collections;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Dungeons;

/// <summary>Result of a cleared dungeon: grade, time, score and rewards.</summary>
public sealed class DungeonResultPart : DefaultPanel
{
    private const int MaxStars = 3;

    /// <summary>In seconds. Lets the player see the boss die before the panel covers it.</summary>
    private const float BossDeathDelay = 3;

    public CTongGuanScore Stamp = null!;
    public UILabel Grade = null!, Title = null!, TimeText = null!, Score = null!, Coins = null!, Experience = null!;
    public UISprite[] StarSprites = [];
    public SceneObject EffectHost = null!, CoinRow = null!, ExperienceRow = null!;

    /// <summary>Names the rewards that did not fit into the bag.</summary>
    public UILabel UndeliveredGoods = null!;

    public GoodsSlot[] Goods = [];
    public GButton DoneBtn = null!;

    /// <summary>The server's result of the dungeon that was cleared last.</summary>
    internal static FuBenTongGuanData LastResult { get; set; } = new();

    /// <summary>Opens the panel after the boss has died. If the hero leaves the dungeon meanwhile, it opens on the next map.</summary>
    internal static IEnumerator OpenAfterBossDeath(int dungeon, bool isFirst)
    {
        yield return new WaitForSeconds(BossDeathDelay);
        UIManager.Instance.OpenAfterMapChange(UIDefine.CommonFuBenBattleResult, dungeon, isFirst);
    }

    /// <param name="args">ID of the dungeon, and whether it was cleared for the first time.</param>
    public override void OnEnter(object?[] args)
    {
        if (args is not [int id, bool isFirst, ..] || ConfigFuBen.GetFuBenVOByID(id) is not { } dungeon
            || ConfigFuBenMap.GetFuBenMapVOByMapCode(dungeon.MapCode) is not { } award)
            return;
        ReopenAfterMapChange(() => args);
        var grades = DungeonGrades.GetGrades(id);
        var gradeIndex = grades.FindIndex(static grade => LastResult.TotalScore >= grade.MinFen);
        Grade.text = grades.ElementAtOrDefault(gradeIndex)?.PingFenName ?? "";
        for (var i = 0; i < StarSprites.Length; i++)
            StarSprites[i].spriteName = i < MaxStars - Math.Max(0, gradeIndex) ? "sys_star" : "sys_star_empty";
        Stamp.Play();
        UIEffectMgr.Instance.LoadUIEffectTemplate("TongGuan", EffectHost);
        var duration = TimeSpan.FromSeconds(LastResult.UsedSecs);
        Title.text = Global.GetLang(dungeon.CopyName);
        TimeText.text = string.Format(Global.GetLang("用时 {0}"), $"{(int)duration.TotalMinutes}:{duration.Seconds:00}");
        Score.text = DescribeScore(LastResult);
        var coins = LastResult.AwardJinBi;
        var experience = LastResult.AwardExp;
        var goods = isFirst ? award.FirstGiftGoods : award.GiftGoods;
        CoinRow.SetActive(coins > 0);
        ExperienceRow.SetActive(experience > 0);
        Coins.text = $"{coins:N0}";
        Experience.text = $"{experience:N0}";
        for (var i = 0; i < Goods.Length; i++)
        {
            var reward = goods?.ElementAtOrDefault(i);
            Goods[i].Host.SetActive(reward != null);
            if (reward != null) Goods[i].Show(new GoodsData { GoodsID = reward.goodID, GCount = reward.count });
        }
        var undelivered = LastResult.GoodsIDList ?? [];
        UndeliveredGoods.text = undelivered.Count == 0 ? "" : string.Format(Global.GetLang("背包满了：有空位时就给你{0}。"),
            string.Join(Global.GetLang("、"), undelivered
                .Select(static id => Global.GetLang(ConfigGoods.GetGoodsXmlNodeByID(id)?.Title ?? ""))));
        KyAudioManager.Instance.PlaySound(KyAudioConst.FB_Victory);
    }

    /// <summary>The total score and the points lost for time, and for heavy hits and defeats.</summary>
    private static string DescribeScore(FuBenTongGuanData result)
    {
        (string Text, int Points)[] losses =
            [("用时 −{0}", result.MaxTimeScore - result.TimeScore), ("挨打和倒下 −{0}", result.MaxDieScore - result.DieScore)];
        var lost = losses.Where(static loss => loss.Points > 0)
            .Select(static loss => string.Format(Global.GetLang(loss.Text), loss.Points));
        return string.Join(" · ", lost.Prepend(string.Format(Global.GetLang("{0}分"), result.TotalScore)));
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        // The panel appears while the player collects loot: ignore a click that was meant for that.
        DoneBtn.OnClick = _ =>
        {
            if (AcceptsClicks) Close();
        };
    }
}

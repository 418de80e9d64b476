using System.Collections;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Dungeons;

/// <summary>The dungeon is cleared: how well, and what for.</summary>
public sealed class DungeonResultPart : DefaultPanel
{
    private const int MaxStars = 3;

    /// <summary>Seconds: whoever has won sees his foe fall first, and reads who has slain it.</summary>
    private const float BossDeathDelay = 3;

    public CTongGuanScore Stamp = null!;
    public UILabel Grade = null!, Title = null!, TimeText = null!, Score = null!, Coins = null!, Experience = null!;
    public UISprite[] StarSprites = [];
    public SceneObject EffectHost = null!, CoinRow = null!, ExperienceRow = null!;

    /// <summary>Names what the bag has no room for.</summary>
    public UILabel UndeliveredGoods = null!;

    public GoodsSlot[] Goods = [];
    public GButton DoneBtn = null!;

    /// <summary>What the realm has said of the last dungeon that was cleared.</summary>
    internal static FuBenTongGuanData LastResult { get; set; } = new();

    /// <summary>Opens it after the fall of the boss. Who goes out meanwhile reads it where he arrives.</summary>
    internal static IEnumerator OpenAfterBossDeath(int dungeon, bool isFirst)
    {
        yield return new WaitForSeconds(BossDeathDelay);
        UIManager.Instance.OpenAfterMapChange(UIDefine.CommonFuBenBattleResult, dungeon, isFirst);
    }

    /// <param name="args">The dungeon, and whether it was cleared for the first time.</param>
    public override void OnEnter(object?[] args)
    {
        if (args is not [int id, bool isFirst, ..] || ConfigFuBen.GetFuBenVOByID(id) is not { } dungeon || ConfigFuBenMap.GetFuBenMapVOByMapCode(dungeon.MapCode) is not { } award)
            return;
        ReopenAfterMapChange(() => args);
        var grades = DungeonGrades.GetGrades(id);
        var reached = grades.FindIndex(static grade => LastResult.TotalScore >= grade.MinFen);
        Grade.text = grades.ElementAtOrDefault(reached)?.PingFenName ?? "";
        for (var i = 0; i < StarSprites.Length; i++) StarSprites[i].spriteName = i < MaxStars - Math.Max(0, reached) ? "sys_star" : "sys_star_empty";
        Stamp.Play();
        UIEffectMgr.Instance.LoadUIEffectTemplate("TongGuan", EffectHost);
        var used = TimeSpan.FromSeconds(LastResult.UsedSecs);
        Title.text = Global.GetLang(dungeon.CopyName);
        TimeText.text = string.Format(Global.GetLang("用时 {0}"), $"{(int)used.TotalMinutes}:{used.Seconds:00}");
        Score.text = DescribeScore(LastResult);
        var coins = LastResult.AwardJinBi;
        var experience = LastResult.AwardExp;
        var goods = isFirst ? award.FirstGiftGoods : award.GiftGoods;
        CoinRow.SetActive(coins > 0);
        ExperienceRow.SetActive(experience > 0);
        (Coins.text, Experience.text) = ($"{coins:N0}", $"{experience:N0}");
        for (var i = 0; i < Goods.Length; i++)
        {
            var gift = goods?.ElementAtOrDefault(i);
            Goods[i].Host.SetActive(gift != null);
            if (gift != null) Goods[i].Show(new GoodsData { GoodsID = gift.goodID, GCount = gift.count });
        }
        var late = LastResult.GoodsIDList ?? [];
        UndeliveredGoods.text = late.Count == 0 ? "" : string.Format(Global.GetLang("背包满了：有空位时就给你{0}。"),
            string.Join(Global.GetLang("、"), late.Select(static id => Global.GetLang(ConfigGoods.GetGoodsXmlNodeByID(id)?.Title ?? ""))));
        KyAudioManager.Instance.PlaySound(KyAudioConst.FB_Victory);
    }

    /// <summary>His points, and what has cost him the others.</summary>
    private static string DescribeScore(FuBenTongGuanData result)
    {
        var lost = new[] { ("用时 −{0}", result.MaxTimeScore - result.TimeScore), ("挨打 −{0}", result.MaxDieScore - result.DieScore) }
            .Where(static one => one.Item2 > 0).Select(static one => string.Format(Global.GetLang(one.Item1), one.Item2));
        return string.Join(" · ", lost.Prepend(string.Format(Global.GetLang("{0}分"), result.TotalScore)));
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        // It comes while he picks up what lies there.
        DoneBtn.OnClick = _ =>
        {
            if (AcceptsClicks) Close();
        };
    }
}

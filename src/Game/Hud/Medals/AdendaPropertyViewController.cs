/*
 * Fills the medal panel from the config row of a medal and the player's own medal data. Init has
 * to run first, because RefreshNewPropertiesByMedalID does nothing before it. If the requested
 * medal is the one the player is raising, the refresh shows the values reached, the gains and the
 * costs; for another medal it shows the full values with all stars lit. The star bar depends on
 * starIndex, which GetMedalItemCompletePercent stores and GetTrismStarCompletePercent reads
 * afterwards.
 */
namespace Dawnmere.Game;

/// <summary>Shows a medal with its bonuses, the progress to the next star and to the full value, and the cost of the next
/// upgrade.</summary>
public class AdendaPropertyViewController : Behaviour
{
    private const int FirstMedal = 1;
    private const int LastMedal = 6;
    private const int StarCount = 5;

    /// <summary>Progress for one star, as a part of the whole medal. The part after the last star is longer.</summary>
    private const float StarShare = 0.16f;
    /// <summary>
    /// The rest after five stars: 1 - 5 * 0.16 = 0.2. It has to change together with StarCount and
    /// StarShare.
    /// </summary>
    private const float LastShare = 0.2f;

    /// <summary>Texts for life, attack, defence and hit, padded for the layout of the panel.</summary>
    private static readonly string[] Names = ["生命上限：{0}", "攻击力     : {0}", "防御力     : {0}", "命中       ：{0}"];

    public AdendaItemPropertyHelperController hpItem = null!, attackItem = null!, defenceItem = null!, hitItem = null!;
    public ShowNetImage? thumbnail;
    public SceneObject diamondField = null!, prestigeField = null!;
    public UILabel diamondLabel = null!, prestigeLabel = null!, leftDiamond = null!, leftPrestige = null!, levelupMinimumPrestige = null!,
        levelupMinimumDiamond = null!;
    public SceneObject? fontAddition, shinningEffect;
    public GImgProgressBar progressBar = null!;
    public UILabel progressPercent = null!;

    /// <summary>Effects for an upgrade, by type, and the stars in order.</summary>
    public List<SceneObject> burstEffects = [], trismStar = [];

    /// <summary>Number of reached stars.</summary>
    public int starIndex;

    public SceneObject hintReachedTheTop = null!;
    public string netImagePath = "", imagePrefix = "", imageSuffix = "";

    /// <summary>
    /// Only its count is read: an empty dictionary means that Init has not run yet.
    /// </summary>
    private readonly Dictionary<string, AdendaItemPropertyHelperController> _propertyDic = [];

    /// <summary>
    /// Whole percentages at which the stars light up, in ascending order, because setStarBar stops
    /// at the first one not reached. They should match the steps of StarShare, or the bar will not
    /// start at 0 after a new star.
    /// </summary>
    private static int[] Thresholds => ConfigSystemParam.GetSystemParamIntArrayByName("DianLiangBiaoZhi") ?? [];

    public static IEnumerable<XElement> Rows =>
        XmlManager.GetGameResXml("Config/ShengWangXunZhang.xml")?.ElementsList("ShengWangXunZhang") ?? [];

    public static XElement? GetXElementByID(int id) =>
        Global.GetXElement(XmlManager.GetGameResXml("Config/ShengWangXunZhang.xml"), "ShengWangXunZhang", "ID", $"{id}");

    public void Init()
    {
        (levelupMinimumPrestige.text, levelupMinimumDiamond.text) = (Global.GetLang("消耗声望："), Global.GetLang("消耗元宝："));
        _propertyDic.Clear();
        (_propertyDic["hp"], _propertyDic["att"], _propertyDic["def"], _propertyDic["hit"]) = (hpItem, attackItem, defenceItem, hitItem);
        progressPercent.text = "0/100";
        progressBar.BodyWidth = 276;
        progressBar.BodyHeight = 16;
        progressBar.Percent = 0;
    }

    public void RefreshNewPropertiesByMedalID(int id)
    {
        if (_propertyDic.Count == 0)
            return;
        var row = GetXElementByID(id);
        // Only the group before the first '|' is used. Its entry 0 is skipped below, and entries 1
        // to 4 are the gains for life, attack, defence and hit.
        var steps = (row?.GetAttributeStr("QiangHua") ?? "").Split('|')[0].Split(',');
        // The same order of life, attack, defence and hit holds for the reached values, the lines,
        // the gains and Names, since one index runs through them all.
        var full = Array.ConvertAll(["LifeV", "AddAttack", "AddDefense", "HitV"], name => row?.GetAttributeInt(name, -1) ?? -1);
        var medal = Global.Data.adendaData;
        var isRising = medal?.MedalID == id;
        int[] reached = isRising ? [medal!.LifeAdd, medal.AttackAdd, medal.DefenseAdd, medal.HitAdd] : full;
        AdendaItemPropertyHelperController[] lines = [hpItem, attackItem, defenceItem, hitItem];
        for (var i = 0; i < lines.Length; i++)
        {
            var gain = isRising ? Global.SafeConvertToInt32(steps.ElementAtOrDefault(i + 1)) : 0;
            // Integer division rounds down, so 199 of 200 gives 99 and the line does not count as
            // complete too early. A missing or zero maximum gives 100 instead of a division by
            // zero.
            var percent = isRising && full[i] > 0 ? reached[i] * 100 / full[i] : 100;
            lines[i].SetAdditionProperty($"{reached[i]}", gain, isRising ? 0 : -1, percent, Names[i]);
        }
        SetAvailableAttributeFields(isRising ? medal!.Diamond : 0, isRising ? medal!.Prestige : 0);
        hintReachedTheTop.SetActive(!isRising);
        // The order of the two arguments matters: C# evaluates them from left to right, so the
        // first call updates starIndex before the second one uses it. The maxima are passed in
        // reverse order, from hit to life.
        if (isRising)
            setStarBar(GetMedalItemCompletePercent(full[3], full[2], full[1], full[0]),
                GetTrismStarCompletePercent(full[3], full[2], full[1], full[0]));
        else setStarBar(100, 1);
    }

    public void SetThumbnail(int id)
    {
        // Another id leaves the previous picture in place.
        if (thumbnail.Exists() && id is >= FirstMedal and <= LastMedal)
            thumbnail.URL = $"NetImages/GameRes/Images/Adenda/hornour_level_{id}.png";
    }

    public void SetAvailableAttributeFields(int diamond, int prestige)
    {
        // An upgrade that costs prestige but no diamonds keeps this field visible with the text
        // for "free". Only when both costs are 0 does it disappear.
        diamondField.SetActive(diamond != 0 || prestige != 0);
        prestigeField.SetActive(prestige > 0);
        (diamondLabel.text, prestigeLabel.text) = (diamond < 1 ? Global.GetLang("免费") : $"{diamond:N0}", $"{prestige:N0}");
    }

    public void PlayBurstEffectByType(int typeIndex)
    {
        // The cast turns a negative index into a huge number, so one comparison covers both ends
        // of the range.
        if ((uint)typeIndex >= (uint)burstEffects.Count)
            return;
        // Switching it off first makes an effect that is still active start from a new activation.
        burstEffects[typeIndex].SetActive(false);
        burstEffects[typeIndex].SetActive(true);
    }

    /// <summary>
    /// Removes the whole object that carries the component, not just the component.
    /// </summary>
    public void DestroyBurstEffect(Component game) => Destroy(game.Host);

    public void SetMedalItemCompletePercent(float percent)
    {
        progressBar.Percent = Math.Min(percent, 1);
        // Rounded down, so 0.999 shows 99% and 100% appears only for a full bar.
        progressPercent.text = $"{MathF.Floor(Math.Min(percent, 1) * 100)}%";
    }

    public void SetStarVisible(bool visible) => trismStar.ForEach(star => star.SetActive(visible));

    /// <param name="percent">Progress of the whole medal, from 0 to 100.</param>
    /// <param name="starPercent">Progress to the next star, from 0 to 1.</param>
    public void setStarBar(float percent, float starPercent)
    {
        // The exact comparison works because the percentage is a floored whole number or the
        // constant 100. A full medal lights every star, whatever the thresholds say.
        if (percent == 100)
        {
            SetStarVisible(true);
            starPercent = 1;
        }
        // Stars are only switched on here; SetStarVisible(false) clears those lit earlier. Zip
        // ends with the shorter list, so surplus stars or thresholds are ignored.
        foreach (var (star, _) in trismStar.Zip(Thresholds).TakeWhile(pair => pair.Second <= percent)) star.SetActive(true);
        SetMedalItemCompletePercent(starPercent);
    }

    /// <summary>Returns the progress of the player's medal in percent. Also updates <see cref="starIndex"/>. The parameters are the medal's
    /// maximum values.</summary>
    public float GetMedalItemCompletePercent(float hitv, float defense, float attack, float lifev)
    {
        var percent = MathF.Floor(100 * GetProgress(hitv, defense, attack, lifev));
        starIndex = Thresholds.Count(threshold => percent >= threshold);
        return percent;
    }

    /// <summary>
    /// Needs a current starIndex. With progress 0.4 and two stars the result is (0.4 - 0.32) / 0.16
    /// = 0.5; with 0.9 and five stars it is (0.9 - 0.8) / 0.2 = 0.5.
    /// </summary>
    public float GetTrismStarCompletePercent(float hitv, float defense, float attack, float lifev) =>
        (GetProgress(hitv, defense, attack, lifev) - StarShare * starIndex) / (starIndex == StarCount ? LastShare : StarShare);

    public void RefreshAvailablePrestigeField() => leftPrestige.text = $"{Global.Data.adendaData?.PrestigeLeft ?? 0:N0}";

    public void RefreshAvailableDiamondField() => leftDiamond.text = $"{Global.Data.roleData?.UserMoney ?? 0:N0}";

    /// <summary>
    /// Average of the four ratios, each worth a quarter: three full values and one at half give
    /// 0.875. The maxima must be above 0. Without medal data the progress is 0.
    /// </summary>
    private static float GetProgress(float hitv, float defense, float attack, float lifev) => Global.Data.adendaData is { } medal
        ? 0.25f * (medal.HitAdd / hitv + medal.DefenseAdd / defense + medal.AttackAdd / attack + medal.LifeAdd / lifev) : 0;
}

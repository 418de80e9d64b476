/*
 * Compares the bonus for the medals the player has completed with the bonus that one more would
 * give. SetLevelupExtraProperty turns the player's MedalID into a medal count for each of the two
 * columns. Show then reads the config row of that count, and SetProperties writes and colours the
 * labels. The player's data is read only during that call, so a changed MedalID needs another one.
 */
namespace Dawnmere.Game;

/// <summary>The extra bonus for completed medals: the current one, and the one with the next medal.</summary>
public class AdendaLevelupExtraPropertyController : Behaviour
{
    private const int MaxMedals = 6;
    private const int CurrentLevel = 0;
    private const int NextLevel = 1;
    private const string ActiveColor = "17e43e";
    private const string InactiveColor = "808081";

    public UILabel? curLevelTitle, nextLevelTitle;
    public UILabel? criticalHitValue_currentLevel, antiCriticalHitValue_currentLevel, criticalHitValue_nextLevel,
        antiCriticalHitValue_nextLevel;
    public GButton? closeBtn;
    public string fontColor_currentLevel = "", fontColor_nextLevel = "";

    public static XElement? GetXElementByID(int id) =>
        Global.GetXElement(XmlManager.GetGameResXml("Config/ShengWangSpecialAttribute.xml"), "ShengWangSpecialAttribute", "ID", $"{id}");

    /// <summary>
    /// The medal in progress does not count as completed: with MedalID 4 the current column shows
    /// row 3 in the active colour and the next column row 4 in grey. MedalID 1 shows row 1 in grey
    /// and hides the next group. MedalID 7 shows row 6 as reached, again without a next group.
    /// </summary>
    public void SetLevelupExtraProperty()
    {
        var medal = Global.Data.adendaData?.MedalID ?? 0;
        SetLevelTitle(Math.Max(1, medal - 1), CurrentLevel);
        SetLevelTitle(Math.Min(MaxMedals, medal), NextLevel);
        Show(Math.Max(1, medal - 1), CurrentLevel, medal <= 1);
        Show(medal > MaxMedals ? medal - 1 : medal, NextLevel, true);
        SetNextLevelGroupVisible(medal is >= 2 and <= MaxMedals);
    }

    public void SetLevelTitle(int medal_num, int level)
    {
        if ((level == CurrentLevel ? curLevelTitle : nextLevelTitle).OrNull() is { } title)
            title.text = StringUtil.substitute(Global.GetLang("拥有满级勋章：{0}枚"), medal_num);
    }

    /// <param name="value_field_1">Critical hit rate, from 0 to 1.</param>
    /// <param name="value_field_2">Resistance to critical hits, from 0 to 1.</param>
    /// <param name="default_font_color">Whether the texts are grey, because the bonus is not reached yet.</param>
    public void SetProperties(float value_field_1, float value_field_2, int level, bool default_font_color)
    {
        var (critical, resistance) = level == CurrentLevel ? (criticalHitValue_currentLevel, antiCriticalHitValue_currentLevel)
            : (criticalHitValue_nextLevel, antiCriticalHitValue_nextLevel);
        Write(critical, "致命一击率：+{0}%", value_field_1);
        Write(resistance, "抵抗致命一击率：+{0}%", value_field_2);
        // Show passes -1 for a missing row or attribute, which hides this label just as 0 does.
        resistance.OrNull()?.Host.SetActive(value_field_2 > 0);

        void Write(UILabel? label, string text, float share)
        {
            if (!label.Exists())
                return;
            // Seven significant digits drop the rounding noise of the float product, so 0.015
            // becomes 1.5.
            var percent = (share * 100).ToString("G7", System.Globalization.CultureInfo.InvariantCulture);
            var color = default_font_color ? InactiveColor : ActiveColor;
            label.text = Colors.Bracket(color, StringUtil.substitute(Global.GetLang(text), percent));
        }
    }

    /// <summary>
    /// Switches the parent of the title, so whatever else lies under it is switched too.
    /// </summary>
    public void SetNextLevelGroupVisible(bool visible) => nextLevelTitle.OrNull()?.Transform.Parent?.Host.SetActive(visible);

    protected override void OnCreated()
    {
        if (closeBtn.Exists()) closeBtn.OnClick = _ => Host.SetActive(false);
    }

    private void Show(int medals, int level, bool isGrey)
    {
        var row = GetXElementByID(medals);
        var critical = row?.GetAttributeFloat("ZhiMingYiJi", -1) ?? -1;
        var resistance = row?.GetAttributeFloat("DiKangZhiMingYiJi", -1) ?? -1;
        SetProperties(critical, resistance, level, isGrey);
    }
}

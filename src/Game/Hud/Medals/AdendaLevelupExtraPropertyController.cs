namespace Dawnmere.Game;

/// <summary>What full medals add together: now, and with the next one.</summary>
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

    /// <param name="value_field_1">How often one strikes doubly, as a share.</param>
    /// <param name="value_field_2">How often others fail to.</param>
    /// <param name="default_font_color">Grey: not reached yet.</param>
    public void SetProperties(float value_field_1, float value_field_2, int level, bool default_font_color)
    {
        var (critical, resistance) = level == CurrentLevel ? (criticalHitValue_currentLevel, antiCriticalHitValue_currentLevel)
            : (criticalHitValue_nextLevel, antiCriticalHitValue_nextLevel);
        Write(critical, "致命一击率：+{0}%", value_field_1);
        Write(resistance, "抵抗致命一击率：+{0}%", value_field_2);
        resistance.OrNull()?.Host.SetActive(value_field_2 > 0);

        void Write(UILabel? label, string text, float share)
        {
            if (label.Exists())
                label.text = Colors.Bracket(default_font_color ? InactiveColor
                    : ActiveColor, StringUtil.substitute(Global.GetLang(text),
                    (share * 100).ToString("G7", System.Globalization.CultureInfo.InvariantCulture)));
        }
    }

    public void SetNextLevelGroupVisible(bool visible) => nextLevelTitle.OrNull()?.Transform.Parent?.Host.SetActive(visible);

    protected override void OnCreated()
    {
        if (closeBtn.Exists()) closeBtn.OnClick = _ => Host.SetActive(false);
    }

    private void Show(int medals, int level, bool isGrey)
    {
        var row = GetXElementByID(medals);
        SetProperties(row?.GetAttributeFloat("ZhiMingYiJi", -1) ?? -1, row?.GetAttributeFloat("DiKangZhiMingYiJi", -1)
            ?? -1, level, isGrey);
    }
}

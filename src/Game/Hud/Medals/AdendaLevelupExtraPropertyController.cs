namespace Dawnmere.Game;

/// <summary>What full medals add together: now, and with the next one.</summary>
public class AdendaLevelupExtraPropertyController : Behaviour
{
    private const int MostMedals = 6;
    private const int Now = 0;
    private const int Next = 1;
    private const string Green = "17e43e";
    private const string Grey = "808081";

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
        SetLevelTitle(Math.Max(1, medal - 1), Now);
        SetLevelTitle(Math.Min(MostMedals, medal), Next);
        Show(Math.Max(1, medal - 1), Now, medal <= 1);
        Show(medal > MostMedals ? medal - 1 : medal, Next, true);
        SetNextLevelGroupVisible(medal is >= 2 and <= MostMedals);
    }

    public void SetLevelTitle(int medal_num, int level)
    {
        if ((level == Now ? curLevelTitle : nextLevelTitle).OrNull() is { } title)
            title.text = StringUtil.substitute(Global.GetLang("拥有满级勋章：{0}枚"), medal_num);
    }

    /// <param name="value_field_1">How often one strikes doubly, as a share.</param>
    /// <param name="value_field_2">How often others fail to.</param>
    /// <param name="default_font_color">Grey: not reached yet.</param>
    public void SetProperties(float value_field_1, float value_field_2, int level, bool default_font_color)
    {
        var (critical, resistance) = level == Now ? (criticalHitValue_currentLevel, antiCriticalHitValue_currentLevel)
            : (criticalHitValue_nextLevel, antiCriticalHitValue_nextLevel);
        Write(critical, "致命一击率：+{0}%", value_field_1);
        Write(resistance, "抵抗致命一击率：+{0}%", value_field_2);
        resistance.OrNull()?.Host.SetActive(value_field_2 > 0);

        void Write(UILabel? label, string text, float share)
        {
            if (label.Exists())
                label.text = Colors.Bracket(default_font_color ? Grey
                    : Green, StringUtil.substitute(Global.GetLang(text),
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

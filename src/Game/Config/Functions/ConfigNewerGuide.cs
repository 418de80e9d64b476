/*
 * Holds the tutorial steps and offers them as a list, as a dictionary by key and through a lookup
 * by id. Plain columns are declared by attributes alone, while the panel and the four vectors are
 * marked IsReadByRow and set in Complete from the XML element. The table is static and separate
 * from the instance that Configbase manages, so ClearInstance does not discard the steps.
 */
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A tutorial step: a finger that points at a control, and a text.</summary>
[Table("NewerGuide", "NewerGuide")]
public sealed class NewerGuideVo : XmlRow
{
    [Column(DefaultNumber = 0)] public int ID;
    [Column(DefaultNumber = 0)] public int PanelIndex;
    [Column] public int FunctionID;
    [Column] public string FunctionName = "";
    [Column] public int Occupation;
    [Column(IsReadByRow = true)] public UIDefine MeiJuZhi = UIDefine.eNone; // the panel, by its name
    [Column] public int PrevID;
    [Column] public int NextID;
    [Column(DefaultNumber = 0)] public int GuideType;
    [Column] public int TriggerCondition;
    [Column] public string TimeParameters = "";
    [Column] public string ExtData = "";
    [Column(IsReadByRow = true)] public Vector3 Offset;
    [Column] public int GuideStep;
    [Column] public string ButtonName = "";
    [Column(DefaultNumber = 0)] public int TeXiaoID;
    [Column] public float TeXiaoSize;
    [Column] public string FingerTeXiaoName = "";
    [Column(DefaultNumber = 0)] public int FingerTowards;
    [Column(IsReadByRow = true)] public Vector3 FingerPos;
    [Column(IsReadByRow = true)] public Vector3 SkipPos;
    [Column(IsReadByRow = true)] public Vector3 PicPoint;
    [Column] public string TouXiang = "";
    [Column] public string GuideText = "";
    [Column(DefaultNumber = 0)] public float TimeDelay;
    [Column] public string VoiceEffect = "";
    [Column] public int KeyStep;
    [Column(DefaultNumber = 0)] public int ImageTyep;
    [Column] public float AutoTouchTime;

    // For scripts that run the tutorial
    public string NeedDongHua = "";
    public int DongHuaName;
    public int ParentPanel;
    public float FingerScal = -1;

    public bool IsKeyStep => KeyStep > 0;

    /// <summary>
    /// Sets each column marked IsReadByRow. A further column with that mark needs its own line
    /// here, otherwise it keeps its initial value.
    /// </summary>
    protected override void Complete(XElement element)
    {
        // The name must match an enum member including case. Text that cannot be parsed gives
        // eNone rather than an error, so a misspelt panel goes unreported.
        MeiJuZhi = Enum.TryParse<UIDefine>(element.GetAttributeStr("MeiJuZhi"), out var panel) ? panel : UIDefine.eNone;
        Offset = ParseVector("Offset");
        FingerPos = ParseVector("FingerPos");
        SkipPos = ParseVector("SkipPos");
        PicPoint = ParseVector("PicPoint");

        // The text "1,2,3" becomes the vector (1, 2, 3). With fewer than three parts, as in "1,2"
        // or an empty text, the result is the zero vector, and parts after the third are ignored.
        Vector3 ParseVector(string column) => element.GetAttributeStr(column).Split(',') is [var x, var y, var z, ..]
            ? new Vector3((float)CellParser.ParseDouble(x), (float)CellParser.ParseDouble(y), (float)CellParser.ParseDouble(z))
            : default;
    }
}

/// <summary>Steps of the tutorial for new players.</summary>
public sealed class ConfigNewerGuide : Configbase<ConfigNewerGuide>
{
    private static readonly Table<NewerGuideVo> Steps = new();

    public List<NewerGuideVo> NewerGuideList => Steps.Rows;

    public Dictionary<int, NewerGuideVo> NewerGuideDic => Steps.ByKey;

    public NewerGuideVo? GetNewerGuideVoByID(int id)
    {
        // A missing step is only logged, so callers have to handle null.
        var step = Steps.Find(id);
        if (step == null)
            OBDebug.Log("NewerGuideDic not find vo:id = " + id);
        return step;
    }
}

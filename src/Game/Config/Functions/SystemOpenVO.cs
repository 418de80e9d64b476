namespace Dawnmere.Game;

/// <summary>A game function and the condition that unlocks it.</summary>
[Table("SystemOpen", "System", Key = "ID Order")]
public sealed class SystemOpenVO : XmlRow, IComparer<SystemOpenVO>
{
    private const int LevelTrigger = 1, TimeTrigger = 7;

    [Column] public int ID;
    [Column] public int Order;
    [Column] public int Cartoon;
    [Column] public string Name = "";
    [Column("occupation")] public int Occupation;
    [Column] public int TriggerCondition;
    [Column] public int PostWizardID;
    [Column] public string ImageOne = "";
    [Column] public string ImageTwo = "";
    [Column] public string Description = "";
    [Column] public string Music = "";
    [Column] public int SpecialOpenType;
    [Column] public int NotOpenShow;
    [Column] public int OpenShow;
    [Column] public int PosType;
    [Column("PosNum")] public int PosIndex;
    [Column("IsDropDown")] public int ShowType;
    [Column] public int UIID;
    [Column] public int KuaFuYinCang;
    [Column] public string HotExtended = "";

    /// <summary>The value that the trigger requires. For levels: the rebirths, then the level.</summary>
    [Column(IsReadByRow = true), Tuple("rebirths,?level")] public int TimeParameters;
    public int TimeParameters2;

    /// <summary>Only for scripts.</summary>
    public bool IsOpened;

    /// <summary>Compares two functions by their unlocking order.</summary>
    public int Compare(SystemOpenVO? x, SystemOpenVO? y)
    {
        if (x == null || y == null)
            return (x == null ? 0 : 1) - (y == null ? 0 : 1);
        if (x.TriggerCondition != y.TriggerCondition)
            return x.TriggerCondition.CompareTo(y.TriggerCondition);
        return x.TriggerCondition switch
        {
            TimeTrigger => x.TimeParameters.CompareTo(y.TimeParameters),
            LevelTrigger => Global.GetUnionLevel(x.TimeParameters,
                x.TimeParameters2).CompareTo(Global.GetUnionLevel(y.TimeParameters, y.TimeParameters2)),
            _ => 0,
        };
    }

    protected override void Complete(XElement element)
    {
        var numbers = element.GetAttributeIntArray("TimeParameters", ',') ?? [];
        TimeParameters = numbers.ElementAtOrDefault(0);
        TimeParameters2 = numbers.ElementAtOrDefault(1);
    }
}

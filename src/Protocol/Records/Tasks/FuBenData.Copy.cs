namespace Server.Data;

public partial class FuBenData
{
    public FuBenData()
    {
    }

    /// <summary>Copies the counters, but not how many awards were drawn.</summary>
    public FuBenData(FuBenData other)
    {
        FuBenID = other.FuBenID;
        DayID = other.DayID;
        EnterNum = other.EnterNum;
        QuickPassTimer = other.QuickPassTimer;
        FinishNum = other.FinishNum;
        HisFinishNum = other.HisFinishNum;
        BelowLife = other.BelowLife;
        ExtNumber = other.ExtNumber;
    }
}

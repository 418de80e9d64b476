/*
 * Lets FuBenData be copied field by field; a counter added to the class must be added to the copy
 * constructor too.
 */
namespace Server.Data;

public partial class FuBenData
{
    /// <summary>
    /// Must be declared, because C# supplies no parameterless constructor once another one exists,
    /// and protobuf-net creates objects with it.
    /// </summary>
    public FuBenData()
    {
    }

    /// <summary>Copies all counters except for the claimed rewards.</summary>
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

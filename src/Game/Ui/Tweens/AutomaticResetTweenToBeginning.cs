namespace Dawnmere.Game;

/// <summary>Flies the bars of a panel in whenever it is shown.</summary>
[Pending]
public partial class AutomaticResetTweenToBeginning : Behaviour
{
    /// <summary>Seconds that a closing panel has to wait.</summary>
    public float PlayCloseTween() => 0;
}

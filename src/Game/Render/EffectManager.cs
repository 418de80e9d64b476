namespace Dawnmere.Game;

/// <summary>Tells who cast an effect when a part of it touches somebody.</summary>
[Pending]
public partial class EffectManager : Behaviour
{
    public string OwnerName = "";

    /// <summary>The kind of hit; below 0 for none.</summary>
    public int TriggerType = -1;
}

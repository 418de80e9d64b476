namespace Dawnmere.Game;

/// <summary>A row of the damage ranking, filled by scripts.</summary>
public sealed class BattleDamageShowItem : Behaviour
{
    public UILabel? nameLabel, shanghaiLabel;
}

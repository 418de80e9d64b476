namespace Dawnmere.Game;

/// <summary>A row in a list of who has done how much damage. Scripts fill it.</summary>
public sealed class BattleDamageShowItem : Behaviour
{
    public UILabel? nameLabel, shanghaiLabel;
}

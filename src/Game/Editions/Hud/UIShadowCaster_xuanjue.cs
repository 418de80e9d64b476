namespace Dawnmere.Game;

/// <summary>The shadow on the character selection screen, where the models are smaller.</summary>
public sealed class UIShadowCaster_xuanjue : UIShadowCaster
{
    protected override float Size => 2;
}

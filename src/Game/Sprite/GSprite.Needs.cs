using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Its model and its life on the map.</remarks>
public partial class GSprite
{
    /// <summary>Another player who is shown.</summary>
    public bool OtherRoleVisiable { get; set; }

    [Pending]
    public IObject? FindName(string name) => null;

    [Pending]
    public void Add(IObject obj)
    {
    }

    [Pending]
    public void RemoveChild(string name)
    {
    }

    /// <summary>The glow of another player's weapons, as long as not too many are shown.</summary>
    [Pending]
    public void ShowOtherRoleWeaponEffect()
    {
    }

    [Pending]
    public void HideOtherRoleWeaponEffect()
    {
    }

    [Pending]
    public void ShowWings()
    {
    }

    [Pending]
    public void HideWings()
    {
    }

    /// <summary>Takes off a thing that hangs on it.</summary>
    [Pending]
    public void Remove(IObject child)
    {
    }

    /// <summary>Puts the model on a render layer, for a camera that shows nothing else.</summary>
    [Pending]
    public void ModifyLayers(string layerName, string[]? ignoreList)
    {
    }

    /// <summary>Shows the effect of a buff until a moment of the server's clock, in milliseconds.</summary>
    [Pending]
    public void AddBuff(int buffCode, long endTicks)
    {
    }

    /// <summary>The size of its body.</summary>
    [Pending]
    public Vector3 GetOrigMeshSize() => Vector3.Zero;
}

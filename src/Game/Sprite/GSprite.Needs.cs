using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>What the rules ask of a being.</remarks>
public partial class GSprite
{
    public GSpriteTypes SpriteType { get; set; }

    public GActions Action { get; set; }

    /// <summary>The role that a hero or a pet follows.</summary>
    public int MasterRoleID { get; set; }

    public double VLife { get; set; }

    public double VLifeMax { get; set; }

    /// <summary>Above 0 in a fight.</summary>
    public int FightState { get; set; }

    /// <summary>Another player who is shown.</summary>
    public bool OtherRoleVisiable { get; set; }

    [Pending]
    public void RemoveChild(string name)
    {
    }

    [Pending]
    public void LoadRoleRes()
    {
    }

    /// <summary>Shows or hides the glow of weapons, and wings.</summary>
    [Pending]
    public void ShowWeaponEffects(bool show)
    {
    }

    /// <summary>Takes off a thing that hangs on it.</summary>
    [Pending]
    public void Remove(IObject child)
    {
    }

    [Pending]
    public void Destroy()
    {
    }

    /// <summary>Puts the model on a render layer, for a camera that shows nothing else.</summary>
    [Pending]
    public void ModifyLayers(string layerName, string[]? ignoreList)
    {
    }

    /// <summary>The size of its body.</summary>
    [Pending]
    public Vector3 GetOrigMeshSize() => Vector3.Zero;
}

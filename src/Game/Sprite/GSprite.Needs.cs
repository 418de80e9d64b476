using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Its model and its life on the map.</remarks>
public partial class GSprite
{
    /// <summary>The root of its model, null while it has none.</summary>
    public SceneObject? The3DGameObject { get; private set; }

    public Transform? CurrTrans => The3DGameObject.OrNull()?.Transform;

    public Transform? Parent
    {
        get => CurrTrans?.Parent;
        set
        {
            if (CurrTrans.Exists() && value.Exists()) CurrTrans.SetParent(value, keepWorld: false);
        }
    }

    public bool CurrentObjectState => The3DGameObject.OrNull()?.ActiveSelf == true;

    /// <summary>Another player who is shown.</summary>
    public bool OtherRoleVisiable { get; set; }

    public GActions LastAction { get; set; }

    [Pending]
    public GActions Action { get; set; }

    [Pending]
    public void ChangeAction(GActions action)
    {
    }

    [Pending]
    public void Start()
    {
    }

    [Pending]
    public bool ShowObject() => true;

    [Pending]
    public bool HideObject() => true;

    [Pending]
    public void Destroy()
    {
    }

    [Pending]
    public IObject? FindName(string name) => null;

    [Pending]
    public void Add(IObject obj)
    {
    }

    [Pending]
    public void OnFrameRender()
    {
    }

    [Pending]
    public void RemoveChild(string name)
    {
    }

    [Pending]
    public void LoadRoleRes()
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

    /// <summary>The size of its body.</summary>
    [Pending]
    public Vector3 GetOrigMeshSize() => Vector3.Zero;
}

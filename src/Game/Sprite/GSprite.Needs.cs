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

    // What a body loader calls when a new body is there, and before an old one goes.
    [Pending]
    public void LoadAllBuffEffect()
    {
    }

    [Pending]
    public void ClearAllBuffEffect()
    {
    }

    [Pending]
    public void RemoveAllTaoZhuangEffects()
    {
    }

    [Pending]
    public void UpdateTaoZhuangEffects()
    {
    }

    [Pending]
    public void UpdateRoleHorcruxObj()
    {
    }

    [Pending]
    public void LoadDefenseEffectBuffForLoadSprite()
    {
    }

    [Pending]
    public void ManageMonsterHuDunEffect(bool toZero)
    {
    }

    [Pending]
    public void UpdateMonsterName()
    {
    }

    [Pending]
    public void SetParentAgain(Transform parent)
    {
    }

    [Pending]
    public void OnFakeShadowLoadComplete(ChildResLoaderData data, SceneObject? shadow)
    {
    }

    /// <summary>Off the mount.</summary>
    [Pending]
    public void UnLoadHorse(bool playAdmin, bool GspriteDestory)
    {
    }

    /// <summary>The colour that its buffs give it.</summary>
    [Pending]
    public Color GetColorByAllBuffs(out bool grey)
    {
        grey = false;
        return Color.White;
    }

    // What the body tells of a role's movements.
    [Pending]
    private void PrepareAnimation(object? sender, EventArgs e)
    {
    }

    [Pending]
    private void PlayingAnimation(object? sender, EventArgs e)
    {
    }

    [Pending]
    private void EndAnimation(object? sender, EventArgs e)
    {
    }
}

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Colours, flashes, and the shadow on the ground.</remarks>
public partial class GSprite
{
    private const float FlashTime = 0.15f;

    /// <summary>After the ground, and just before everything transparent.</summary>
    private const int ShadowQueue = 2999;

    private double _endFlashTime;

    /// <summary>Lets the body flash for a moment, because it was hit.</summary>
    public void InvokeBodyFlash()
    {
        if (_endFlashTime == 0) SetFlash(true);
        _endFlashTime = GameTime.Time + FlashTime;
    }

    public void SetFlash(bool flash)
    {
        mManagedBody.OrNull()?.SetFlash(flash);
        foreach (var weapon in WeaponList ?? []) weapon.OrNull()?.GetComponent<ManagedObject>()?.SetFlash(flash);
        Wings.OrNull()?.GetComponent<ManagedObject>()?.SetFlash(flash);
    }

    /// <summary>Tints the body, the weapons and the wings.</summary>
    public void SetColor(float r, float g, float b, float a, bool gray)
    {
        mManagedBody.OrNull()?.SetColor(r, g, b, a, gray);
        foreach (var weapon in WeaponList ?? []) weapon.OrNull()?.GetComponent<ManagedObject>()?.SetColor(r, g, b, a, gray);
        Wings.OrNull()?.GetComponent<ManagedObject>()?.SetColor(r, g, b, a, gray);
    }

    public void OnFakeShadowLoadComplete(ChildResLoaderData data, SceneObject? shadow)
    {
        if (shadow == null)
            return;
        if (mDestroyed)
        {
            ManagedObject.RemoveObject(shadow);
            return;
        }
        mFakeShadow = shadow.GetComponent<ManagedObject>();
        if (mFakeShadow is { isNewInstantiate: true }
            && shadow.GetComponentInChildren<Renderer>(includeInactive: true)?.SharedMaterial is { } material)
            material.RenderQueue = ShadowQueue;
        UpdateFakeShadow();
    }

    /// <summary>Shows the round shadow. Sleeping and dead sprites have none, and the leader has it only if his body casts no real
    /// shadow.</summary>
    public void UpdateFakeShadow() =>
        SetFakeShadowEnable(!IsHidden && TagType != SleepingTag && _action != GActions.Death && (!IsLeader || SetShadowMap.UsesRoundSpot));

    public void SetFakeShadowEnable(bool enable)
    {
        if (mFakeShadow.OrNull()?.Host.GetComponentInChildren<Renderer>(includeInactive: true) is { } shadow) shadow.Enabled = enable;
    }

    private void EndFlash()
    {
        if (_endFlashTime == 0 || GameTime.Time <= _endFlashTime)
            return;
        _endFlashTime = 0;
        SetFlash(false);
    }
}

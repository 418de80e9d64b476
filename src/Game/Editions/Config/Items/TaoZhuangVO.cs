namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>The bonus of an equipment set at one level, for scripts.</summary>
public sealed class TaoZhuangVO
{
    public int Level;
    public float HPAdded, HurtAdded;
}

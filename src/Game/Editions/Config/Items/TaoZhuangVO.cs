namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>What a set adds at a level, for the scripts.</summary>
public sealed class TaoZhuangVO
{
    public int Level;
    public float HPAdded, HurtAdded;
}

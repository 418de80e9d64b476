namespace ZaVidaRideva.GameEngine.Sprite;

public partial class GSprite
{
    /// <summary>Reusable list for paths.</summary>
    public List<int> TmpPathList => field ??= [];
}

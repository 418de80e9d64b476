using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

public partial class GSprite
{
    /// <summary>Scratch space for ways.</summary>
    public List<int> TmpPathList => field ??= [];
}

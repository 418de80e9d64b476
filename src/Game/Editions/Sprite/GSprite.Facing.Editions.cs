namespace ZaVidaRideva.GameEngine.Sprite;

public partial class GSprite
{
    public int GetDirection() => _direction;
}

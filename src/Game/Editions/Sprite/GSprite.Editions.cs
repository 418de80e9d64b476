namespace ZaVidaRideva.GameEngine.Sprite;

public partial class GSprite
{
    public bool IsBigMonster => LiuGuangNum > 1;
}

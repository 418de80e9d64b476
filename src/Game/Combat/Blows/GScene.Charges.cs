namespace ZaVidaRideva.GameEngine.Scene;

// Skills that move somebody.
public partial class GScene
{
    private const int OwnCharge = 1, ThrownBack = 2;

    /// <summary>The server has moved somebody: by his own charge (1) or by somebody's blow (2). His body follows in some seconds.</summary>
    public void CMD_SPR_BUMPRespond(int roleID, int x, int y, int direction, int state, int skillId, float second, float beginTime)
    {
        if (ObjectsManager.FindSprite(roleID) is not { VLife: > 0, The3DGameObject: { } body } sprite)
            return;
        if (sprite == Leader) TimeMark.End(TimeMarkTypes.DisableInput);
        var (place, isThrown) = (new Point(x, y), sprite == Leader ? state != OwnCharge : state == ThrownBack);
        if (isThrown && place == sprite.Coordinate)
            return;
        StopHere(sprite);
        if (!isThrown)
        {
            (sprite.Direction, sprite.Rotation, sprite.CurrentMagic) = (direction, Global.FromToRotation(sprite.Coordinate, place, sprite.Rotation), skillId);
            if (sprite.Action != GActions.Magic) sprite.Action = GActions.Magic;
            // It ended where it began.
            if (place == sprite.Coordinate)
                return;
        }
        sprite.LockSpriteChangePosition = true;
        sprite.Coordinate = place;
        sprite.LockSpriteChangePosition = false;
        body.GetOrAddComponent<LeaderMove>().Init(sprite, x, y, second, skillId, beginTime, isThrown);
    }
}

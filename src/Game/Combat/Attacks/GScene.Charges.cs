namespace ZaVidaRideva.GameEngine.Scene;

// Skills that move somebody.
public partial class GScene
{
    private const int ChargeState = 1;
    private const int KnockbackState = 2;

    /// <summary>Where the leader's charge has ended on this screen, until the server answers.</summary>
    private Point? _predictedChargeEnd;

    /// <summary>The server has moved somebody: by his own charge (1) or by somebody's blow (2). His body follows in some seconds.</summary>
    public void CMD_SPR_BUMPRespond(int roleID, int x, int y, int direction, int state, int skillId, float second, float beginTime)
    {
        if (ObjectsManager.FindSprite(roleID) is not { VLife: > 0, The3DGameObject: { } body } sprite)
            return;
        if (sprite == Leader && state == ChargeState && _predictedChargeEnd is { } end)
        {
            _predictedChargeEnd = null;
            // He has gone on since, or is about to.
            if (end != sprite.Coordinate || StoryBoard.FindStoryBoard(roleID) is { IsOver: false }) return;
            if (CellOf(end) == CellOf(new Point(x, y)))
            {
                // The server has heard of the cell alone: it had him up to 70 centimetres aside, and so his friends saw him.
                GameInstance.Game.SpriteMoveEnd(end, sprite.Direction);
                return;
            }
        }
        var place = new Point(x, y);
        var isKnockback = sprite == Leader ? state != ChargeState : state == KnockbackState;
        if (isKnockback && sprite == Leader) HearOfPlace(place, direction);
        // Who charges at a foe does not mean the gate where that one stands.
        else if (sprite == Leader && sprite.AttackingSprite != null) LastTeleportKey = GateKeyAt(CellOf(place));
        if (isKnockback && place == sprite.Coordinate && !StoryBoard.ContainStoryBoard(roleID))
            return;
        if (sprite == Leader) Interrupt(sprite, place);
        // A word about where he was would take him back there.
        StoryBoard.RemoveStoryBoard(roleID);
        if (sprite.Action is GActions.Walk or GActions.Run or GActions.Zuoxia or GActions.Shuijiao) sprite.Action = GActions.Stand;
        if (!isKnockback)
        {
            var rotation = Global.FromToRotation(sprite.Coordinate, sprite.AttackingSprite?.Coordinate ?? place, sprite.Rotation);
            sprite.Direction = direction;
            sprite.Rotation = rotation;
            sprite.CurrentMagic = skillId;
            if (sprite.Action != GActions.Magic) sprite.Action = GActions.Magic;
            // It ended where it began.
            if (place == sprite.Coordinate)
                return;
        }
        body.GetOrAddComponent<LeaderMove>().Init(sprite, x, y, second, skillId, beginTime, isKnockback);
    }
}

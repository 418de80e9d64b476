namespace ZaVidaRideva.GameEngine.Scene;

// Skills that move a sprite: charges and knockbacks.
public partial class GScene
{
    private const int ChargeState = 1;
    private const int KnockbackState = 2;

    /// <summary>Where the predicted charge of the leader ended, until the server answers.</summary>
    private Point? _predictedChargeEnd;

    /// <summary>Moves a sprite by its own charge (state 1) or by a knockback (2). Called for messages of the server, and for a charge of
    /// the leader before the server has answered.</summary>
    public void CMD_SPR_BUMPRespond(int roleID, int x, int y, int direction, int state, int skillId, float second, float beginTime)
    {
        if (ObjectsManager.FindSprite(roleID) is not { VLife: > 0, The3DGameObject: { } body } sprite)
            return;
        var place = new Point(x, y);
        if (sprite == Leader && state == ChargeState && ConfirmPredictedCharge(sprite, place))
            return;
        var isKnockback = sprite == Leader ? state != ChargeState : state == KnockbackState;
        if (isKnockback && sprite == Leader) ConfirmServerMove(place, direction);
        // A charge at an enemy who stands in a gate must not take the leader through it.
        else if (sprite == Leader && sprite.AttackingSprite != null) LastTeleportKey = GateKeyAt(CellOf(place));
        if (isKnockback && place == sprite.Coordinate && !StoryBoard.ContainStoryBoard(roleID))
            return;
        if (sprite == Leader) InterruptMovement(sprite, place);
        // Remove the old path, or it would lead the sprite back.
        StoryBoard.RemoveStoryBoard(roleID);
        if (sprite.Action is GActions.Walk or GActions.Run or GActions.Zuoxia or GActions.Shuijiao) sprite.Action = GActions.Stand;
        if (!isKnockback)
        {
            var rotation = Global.FromToRotation(sprite.Coordinate, sprite.AttackingSprite?.Coordinate ?? place, sprite.Rotation);
            sprite.Direction = direction;
            sprite.Rotation = rotation;
            sprite.CurrentMagic = skillId;
            if (sprite.Action != GActions.Magic) sprite.Action = GActions.Magic;
            // The charge ended where it began.
            if (place == sprite.Coordinate)
                return;
        }
        body.GetOrAddComponent<LeaderMove>().Init(sprite, x, y, second, skillId, beginTime, isKnockback);
    }

    /// <summary>Compares the end of a charge on the server with the predicted one. Returns false if the leader still has to move to the
    /// server's position.</summary>
    private bool ConfirmPredictedCharge(GSprite leader, Point place)
    {
        if (_predictedChargeEnd is not { } end)
            return false;
        _predictedChargeEnd = null;
        // Too late for a correction: the leader has moved on, or his next movement has begun.
        if (end != leader.Coordinate || StoryBoard.FindStoryBoard(leader.RoleID) is { IsOver: false })
            return true;
        if (CellOf(end) != CellOf(place))
            return false;
        // The server knows only the cell. Without the exact position other players would see him up to 70 cm beside it.
        GameInstance.Game.SpriteMoveEnd(end, leader.Direction);
        return true;
    }
}

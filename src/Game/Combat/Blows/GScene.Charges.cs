namespace ZaVidaRideva.GameEngine.Scene;

// Skills that move somebody.
public partial class GScene
{
    private const int OwnCharge = 1, ThrownBack = 2;

    /// <summary>Where the leader's charge has ended on this screen, until the server answers.</summary>
    private Point? _charged;

    /// <summary>The server has moved somebody: by his own charge (1) or by somebody's blow (2). His body follows in some seconds.</summary>
    public void CMD_SPR_BUMPRespond(int roleID, int x, int y, int direction, int state, int skillId, float second, float beginTime)
    {
        if (ObjectsManager.FindSprite(roleID) is not { VLife: > 0, The3DGameObject: { } body } sprite)
            return;
        if (sprite == Leader && state == OwnCharge && _charged is { } end)
        {
            _charged = null;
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
        var isThrown = sprite == Leader ? state != OwnCharge : state == ThrownBack;
        if (isThrown && sprite == Leader) HearOfPlace(place, direction);
        // Who charges at a foe does not mean the gate where that one stands.
        else if (sprite == Leader && sprite.AttackingSprite != null) LastTeleportKey = GateKeyAt(CellOf(place));
        if (isThrown && place == sprite.Coordinate && !StoryBoard.ContainStoryBoard(roleID))
            return;
        if (sprite == Leader) Interrupt(sprite, place);
        // A word about where he was would take him back there.
        StoryBoard.RemoveStoryBoard(roleID);
        if (sprite.Action is GActions.Walk or GActions.Run or GActions.Zuoxia or GActions.Shuijiao) sprite.Action = GActions.Stand;
        if (!isThrown)
        {
            (sprite.Direction, sprite.Rotation, sprite.CurrentMagic) =
                (direction, Global.FromToRotation(sprite.Coordinate, sprite.AttackingSprite?.Coordinate ?? place, sprite.Rotation), skillId);
            if (sprite.Action != GActions.Magic) sprite.Action = GActions.Magic;
            // It ended where it began.
            if (place == sprite.Coordinate)
                return;
        }
        body.GetOrAddComponent<LeaderMove>().Init(sprite, x, y, second, skillId, beginTime, isThrown);
    }
}

namespace ZaVidaRideva.GameEngine.Scene;

// Whoever strikes from afar keeps his distance while he fights by himself.
public partial class GScene
{
    /// <summary>In centimetres: how far the plain blow of those reaches who need no one near, who stands at their feet, and how far they go from him.</summary>
    private const int Afar = 500, AtFeet = 300, StepsBack = 500;

    /// <summary>Seconds: nobody wins a fight by running.</summary>
    private const double StandingSpan = 5;

    private double _nextStepBack;
    private bool _isSteppingBack;

    /// <summary>Lets an archer or a mage leave whoever has come to his feet, if there is more room somewhere near. True while he is on his way.</summary>
    public bool KeepDistance(GSprite leader)
    {
        if (_isSteppingBack && StoryBoard.ContainStoryBoard(leader.RoleID))
            return true;
        _isSteppingBack = false;
        if (GameTime.Time < _nextStepBack || GetSkillAttackRange(BaseSkill) < Afar || RoomAt(leader.Coordinate) > AtFeet)
            return false;
        _nextStepBack = GameTime.Time + StandingSpan;
        var (best, most) = (leader.Coordinate, (double)AtFeet);
        for (var angle = 0; angle < 360; angle += 45)
        {
            var place = CentreOf(CellOf(Global.GetExtensionPoint(leader.Coordinate, angle, StepsBack)));
            if (RoomAt(place) is var room && room > most && FindLinearNoObsMaxPoint(leader, place, out var last) && last == CellOf(place) && IsInFightRange(place))
                (best, most) = (place, room);
        }
        return _isSteppingBack = best != leader.Coordinate && LinearMoveByRunTo(best, 0, ExtActionTypes.EXTACTION_NONE);
    }

    /// <summary>How far it is from a place to the nearest foe.</summary>
    private double RoomAt(Point place)
    {
        var room = double.MaxValue;
        foreach (var sprite in ObjectsManager.SpriteList.Values)
            if (sprite is { SpriteType: GSpriteTypes.Monster, IsDeath: false, VLife: > 0 } && IsFoe(sprite))
                room = Math.Min(room, Global.GetTwoPointDistance(place, sprite.Coordinate));
        return room;
    }
}

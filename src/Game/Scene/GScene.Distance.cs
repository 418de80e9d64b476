namespace ZaVidaRideva.GameEngine.Scene;

// Whoever strikes from afar keeps his distance while he fights by himself.
public partial class GScene
{
    /// <summary>In centimetres: how far the plain blow of those reaches who need nobody near, who stands at their feet, how far they go from him, and who else might notice them there.</summary>
    private const int Afar = 500, AtFeet = 300, StepsBack = 500, Noticed = 700;

    /// <summary>Seconds: nobody wins a fight by running.</summary>
    private const double StandingSpan = 8;

    private readonly List<Point> _near = [], _others = [];
    private double _nextStepBack;
    private int _hasLeft;
    private bool _isSteppingBack;

    /// <summary>Lets an archer or a mage leave whoever stands at his feet, if that wakes nobody else: once for each enemy, who would give up and heal if he were led too far. True while he is on his way.</summary>
    public bool KeepDistance(GSprite leader, GSprite enemy)
    {
        if (_isSteppingBack && StoryBoard.ContainStoryBoard(leader.RoleID))
            return true;
        _isSteppingBack = false;
        if (GameTime.Time < _nextStepBack || enemy.RoleID == _hasLeft || GetSkillAttackRange(BaseSkill) < Afar)
            return false;
        LookAround(leader.Coordinate);
        if (_near.Count == 0)
            return false;
        (_nextStepBack, _hasLeft) = (GameTime.Time + StandingSpan, enemy.RoleID);
        var (best, most) = (leader.Coordinate, (double)AtFeet);
        for (var angle = 0; angle < 360; angle += 45)
        {
            var place = CentreOf(CellOf(Global.GetExtensionPoint(leader.Coordinate, angle, StepsBack)));
            if (Room(place, _near) is var room && room > most && Room(place, _others) > Noticed && IsInFightRange(place) && FindLinearNoObsMaxPoint(leader, place, out var last) && last == CellOf(place))
                (best, most) = (place, room);
        }
        return _isSteppingBack = best != leader.Coordinate && LinearMoveByRunTo(best, 0, ExtActionTypes.EXTACTION_NONE);
    }

    private void LookAround(Point place)
    {
        _near.Clear();
        _others.Clear();
        foreach (var sprite in ObjectsManager.SpriteList.Values)
            if (sprite is { SpriteType: GSpriteTypes.Monster, IsDeath: false, VLife: > 0 } && IsFoe(sprite))
                (Global.GetTwoPointDistance(place, sprite.Coordinate) < AtFeet ? _near : _others).Add(sprite.Coordinate);
    }

    /// <summary>How far it is to the nearest of them.</summary>
    private static double Room(Point place, List<Point> foes)
    {
        var room = double.MaxValue;
        foreach (var foe in foes) room = Math.Min(room, Global.GetTwoPointDistance(place, foe));
        return room;
    }
}

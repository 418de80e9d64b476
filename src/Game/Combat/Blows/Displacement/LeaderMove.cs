using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Carries somebody's body to a place where the server has put him already: a charge, or a knock-back. Until then he does not move by himself.</summary>
public sealed class LeaderMove : Behaviour
{
    private GSprite? _sprite;
    private Point _target;
    private Vector3 _speed;
    private float _left;

    /// <summary>When it begins, on the server's clock; 0 for at once.</summary>
    public long BeginTime { get; private set; }

    public int SkillId { get; private set; }

    /// <summary>He is thrown back; else he charges.</summary>
    public bool IsBeiTui { get; private set; }

    /// <param name="beginTime">Seconds until it begins.</param>
    public void Init(GSprite sprite, int x, int y, float seconds, int skillId, float beginTime, bool isBeiTui)
    {
        (_sprite, _target, SkillId, IsBeiTui) = (sprite, new Point(x, y), skillId, isBeiTui);
        BeginTime = beginTime > 0 ? Global.GetCorrectLocalTime() + (long)(beginTime * 1000) : 0;
        var way = new Vector3(x * 0.01f, Transform.LocalPosition.Y, y * 0.01f) - Transform.LocalPosition;
        (_left, _speed) = way == Vector3.Zero || seconds <= 0 ? (0, Vector3.Zero) : (seconds, way / seconds);
        sprite.canMove = _left <= 0;
        Enabled = _left > 0;
        if (Enabled && !isBeiTui) Afterimages.Begin(sprite);
    }

    /// <summary>The dust of the charge stays where it ended.</summary>
    public void ZSTuJin()
    {
        if (_sprite != null) ChargeEffect.Leave(_sprite, SkillId);
    }

    protected override void OnUpdate()
    {
        if (_sprite is not { } sprite || Global.GetCorrectLocalTime() < BeginTime)
            return;
        _left -= GameTime.Delta;
        if (_left > 0)
        {
            sprite.Move3D(_speed * GameTime.Delta);
            return;
        }
        sprite.cx = _target.X;
        sprite.cy = _target.Y;
        sprite.MoveOnGrid();
        if (!IsBeiTui) ZSTuJin();
        Enabled = false;
    }

    protected override void OnDisabled()
    {
        if (_sprite == null)
            return;
        _sprite.canMove = true;
        Afterimages.End(_sprite);
    }
}

using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Where the sprite looks. Its model turns there gradually.</remarks>
public partial class GSprite
{
    private int _direction;
    private Quaternion _rotation = Quaternion.Identity;

    /// <summary>While set, the sprite cannot turn.</summary>
    public bool LockDirection;

    public bool IsFixedDirection;
    public int FixedDirection;
    public Quaternion FixedRotation = Quaternion.Identity;

    /// <summary>0 to 7, clockwise from north.</summary>
    public int Direction
    {
        get => _direction;
        set
        {
            if (LockDirection)
                return;
            if (IsFixedDirection) FixedRotation = Global.GetQuaternionByDir(FixedDirection);
            var direction = IsFixedDirection ? FixedDirection : Math.Clamp(value, 0, 7);
            if (direction == _direction)
                return;
            _direction = direction;
            _rotation = Global.GetQuaternionByDir(direction);
        }
    }

    public Quaternion Rotation
    {
        get => _rotation;
        set
        {
            if (!LockDirection) _rotation = IsFixedDirection ? FixedRotation : value;
        }
    }

    /// <summary>Rotation of the effects of a monster's attack.</summary>
    public Quaternion MonsterAttackEffect { get; set; } = Quaternion.Identity;

    /// <summary>Rotation in whole degrees. Negative values change nothing.</summary>
    public int YAngle
    {
        get => Global.GetYAngle(_rotation);
        set
        {
            if (value >= 0) Rotation = Global.GetRotaionByAngle(value);
        }
    }
}

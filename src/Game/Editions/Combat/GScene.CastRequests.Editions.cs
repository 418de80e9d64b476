namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    private const int CastDone = 0, CastBlocked = -1, UnknownSkill = -3, NotEnoughMagic = -5;

    // Names that scripts use for casting a skill.

    /// <summary>Turns the leader and casts a skill. Returns false if he is frozen.</summary>
    public bool OB_Attack(int yAngle, Point targetPos, int skillID, bool forceAttack, bool hint)
    {
        if (Leader is not { } leader || Global.IsDongJieSprite(leader))
            return false;
        leader.YAngle = yAngle;
        DoMagicAttack(skillID, targetPos, null, forceAttack, hint);
        return true;
    }

    /// <summary>Casts a skill. Returns <see cref="CastBlocked"/> if the last cast is not over, but <see cref="CastDone"/> if the leader is
    /// dead, rooted or frozen.</summary>
    /// <param name="enemyTarget">-1 for the default position.</param>
    /// <param name="enemyObject">Name of the target; null for the current one.</param>
    /// <param name="forceMagic">Returns <see cref="CastDone"/> even if the last cast is not over. Such casts are ignored during the
    /// auto-fight.</param>
    /// <param name="hint">Whether the player is told why the cast fails, and a cast that comes too early is queued.</param>
    public int DoMagicAttack(int magicCode, Point enemyTarget, string? enemyObject, bool forceMagic, bool hint)
    {
        if (magicCode < 1 || Leader is not { VLife: > 0, canMove: true } leader || Global.IsDongJieSprite(leader))
            return CastDone;
        if (forceMagic && Global.IsAutoFighting())
            return CastDone;
        if (!forceMagic && !hint && !CanAttack(leader))
            return CastBlocked;
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(magicCode) is not { } skill)
            return UnknownSkill;
        var hasMagic = HasMagicForSkill(magicCode);
        var cast = Cast.Create(this, skill, CastTrigger.Continuation);
        TryCast(cast with
        {
            Target = FindSprite(enemyObject ?? "") ?? cast.Target,
            TargetPosition = enemyTarget is { X: -1 } or { Y: -1 }
            ? cast.TargetPosition
            : enemyTarget
        },
            hint);
        return hasMagic ? CastDone : NotEnoughMagic;
    }

    public void MagicAttack(int magicCode, int magicRange, bool notChangeDirection) =>
        DoMagicAttack(magicCode, Leader?.EnemyTarget ?? default, null, forceMagic: false, hint: false);

    public void HideMouseLeftButtonUpEffect() => HideClickMarker();
}

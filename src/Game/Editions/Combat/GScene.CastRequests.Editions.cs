namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    private const int CastDone = 0, CastBlocked = -1, UnknownSkill = -3, NotEnoughMagic = -5;

    // Names that scripts use for casting a skill.
    public bool OB_Attack(int yAngle, Point targetPos, int skillID, bool forceAttack, bool hint) =>
        DoMagicAttack(skillID, targetPos, null, forceAttack, hint) != CastBlocked;

    /// <param name="enemyTarget">-1 for the default position.</param>
    /// <param name="enemyObject">Name of the target; null for the current one.</param>
    public int DoMagicAttack(int magicCode, Point enemyTarget, string? enemyObject, bool forceMagic, bool hint)
    {
        if (Leader is not { } leader || Global.IsDongJieSprite(leader))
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

namespace ZaVidaRideva.GameEngine.Sprite;

public partial class GSprite
{
    /// <summary>Shows the hit effect of a skill on this character and plays its sound.</summary>
    public void HitBySkill(MagicInfoVO? skill)
    {
        if (HidesHits)
            return;
        ShowHitBy(skill);
        if (skill != null && Global.Data.GameScene is { Leader: { } leader } scene) scene.HitPrediction.PlayHitSound(leader, skill);
    }

    /// <summary>Plays the effect with the number of the current skill, turned towards the target.</summary>
    public void ReleaseAttackEffect()
    {
        if (CurrentMagic < 0)
            return;
        var row = ConfigDecoration.GetDecorationVOByCode(CurrentMagic);
        if (row is not { ResName.Length: > 0 })
            OBDebug.LogError($"没有特效号为{CurrentMagic}的特效");
        else if (CurrTrans is { } own)
        {
            var data = CreateRequest(row);
            (data.localPosition, data.localRotation) = (own.LocalPosition, AttackingSprite?.CurrTrans is { } target
                ? RotationToward(own.Position, target.Position, own.Rotation) : own.LocalRotation);
            Load(data, FxLoadComplete);
        }
        PlayAttackSoundEffect(row);
    }
}

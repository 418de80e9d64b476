using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

public partial class GSprite
{
    /// <summary>Shows on this one what a skill does to those it hits, and lets it sound.</summary>
    public void HitBySkill(MagicInfoVO? skill)
    {
        ShowHitBy(skill);
        if (skill != null && Global.Data.GameScene is { Leader: { } leader } scene) scene.HitPrediction.PlayHitSound(leader, skill);
    }

    /// <summary>The effect that has the number of the skill it casts, turned toward its target.</summary>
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

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Adapts the speed of the steps to the speed of the sprite, so that its feet do not slide over the ground.</remarks>
public partial class GSprite
{
    /// <summary>In m/s: the speeds for which the walk of monsters and the run of characters and mounts were animated.</summary>
    internal const float WalkClipSpeed = 2, RunClipSpeed = 6;

    private const float BaseSpeed = (float)StoryBoard._MovingSpeedPerSec / 100;

    /// <summary>Playback speed of the steps; 1 is the original speed.</summary>
    public float StepSpeed => (float)MoveSpeed * BaseSpeed / (!IsMonster ? RunClipSpeed
        : WalkClipSpeed * (ConfigMonsters.GetMonster3DResScaleByID(ExtensionID) is > 0 and var size ? (float)size
        : 1) / DataObject.Instance.GetMonsterSpeed(ExtensionID));

    /// <summary>The speed factor while nothing slows the sprite down: 1 on foot, more on a mount.</summary>
    internal double NormalMoveSpeed => Record is not { HorseDbID: > 0 and var mount } ? 1
        : 1 + (ConfigGoods.GetGoodsXmlNodeByID((int)mount)?.EquipProps.ElementAtOrDefault(ExtPropIndexes.MoveSpeed) ?? 0);

    /// <summary>Called once per frame for characters and mounts. Monsters set their speed while they walk.</summary>
    private void UpdateStepSpeed()
    {
        if (IsMonster || AnimationMgr.OrNull() == null)
            return;
        var speed = Action is GActions.Walk or GActions.Run ? StepSpeed : 1;
        if (AnimatorComponent.Exists()) AnimatorComponent.Speed = speed;
        if (mHorseAnimator.Exists()) mHorseAnimator.Speed = speed;
    }
}

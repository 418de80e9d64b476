namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Feet keep to the ground: they go as fast as the map moves their owner, whether he strolls, hunts, is slowed or runs home.</remarks>
public partial class GSprite
{
    /// <summary>Metres a second for which the walks of creatures and the runs of heroes and mounts are made, at the size of the model.</summary>
    internal const float WalkMadeFor = 2, RunMadeFor = 6;

    private const float MetresASecond = (float)StoryBoard._MovingSpeedPerSec / 100;

    /// <summary>How fast its steps have to play, 1 as they were made.</summary>
    public float Pace => (float)MoveSpeed * MetresASecond / (!IsMonster ? RunMadeFor
        : WalkMadeFor * (ConfigMonsters.GetMonster3DResScaleByID(ExtensionID) is > 0 and var size ? (float)size : 1) / DataObject.Instance.GetMonsterSpeed(ExtensionID));

    /// <summary>Once a frame, for roles and their mounts. Creatures do it while they walk.</summary>
    private void KeepPace()
    {
        if (IsMonster || AnimationMgr.OrNull() == null)
            return;
        var pace = Action is GActions.Walk or GActions.Run ? Pace : 1;
        if (AnimatorComponent.Exists()) AnimatorComponent.Speed = pace;
        if (mHorseAnimator.Exists()) mHorseAnimator.Speed = pace;
    }
}

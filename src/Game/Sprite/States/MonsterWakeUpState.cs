namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>Wakes up. Afterwards a new sprite for the awake monster replaces this one.</summary>
public sealed class MonsterWakeUpState(GSprite sprite) : SpriteStateBase(sprite)
{
    private const string Clip = "WakeUp";

    /// <summary>In seconds: how long before the end of the animation the new sprite appears, so that there is no gap.</summary>
    private const float ReplaceLeadTime = 0.2f;

    private double _animEndTime;
    private bool _isReplaced;

    public override SpriteAnimState State => SpriteAnimState.WakeUp;

    public override void EnterState()
    {
        _animEndTime = GameTime.Time;
        if (!mSprite.HasClip(Clip))
        {
            OBDebug.Log("沉睡苏醒怪美术动画命名不对!:WakeUp");
            return;
        }
        if (!Global.Data.SystemMonsters.TryGetValue(mSprite.RoleID, out var record))
            return;
        var length = mSprite.GetClipLength(Clip);
        var elapsed = Math.Max(0, (Global.GetCorrectLocalTime() - record.WakeUpTick) * 0.001f);
        if (elapsed >= length)
            return;
        Body.Play(Clip, elapsed / length);
        _animEndTime += length - elapsed - ReplaceLeadTime;
    }

    public override void Update()
    {
        if (_isReplaced || GameTime.Time <= _animEndTime || !Global.Data.SystemMonsters.TryGetValue(mSprite.RoleID, out var record))
            return;
        _isReplaced = true;
        record.Tag = "1";
        record.PosX = mSprite.cx;
        record.PosY = mSprite.cy;
        record.RoleDirection = mSprite.Direction;
        record.isRemoveAnother = true;
        // The new sprite gets the role id and the name of this one.
        var id = -mSprite.RoleID;
        var name = "-" + mSprite.Name;
        ObjectsManager.ReplaceSpriteID(mSprite.RoleID, id, mSprite.Name, name);
        mSprite.RoleID = id;
        mSprite.Name = name;
        Global.Data.GameScene?.ToLoadMonster(record, record.PosX, record.PosY, record.RoleDirection);
    }

    public override void ExitState() => Body.SetBool(Clip, false);
}

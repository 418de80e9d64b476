namespace Dawnmere.Game;

/// <summary>Walks to loot, requests it from the server, and waits for it.</summary>
public sealed class PickupGoodsPackState(GSprite leader) : AutoFightBaseState(leader)
{
    private GGoodsPack? _loot;
    private long _pickupTime;

    public override void EnterState(GGoodsPack goodsPack)
    {
        _loot = goodsPack;
        _pickupTime = 0;
        mCurrentScene.EnablePickUp = mCurrentScene.Telegraphs.MoveTo(goodsPack.Coordinate, ExtActionTypes.EXTACTION_AUTOFIGHTPACKUP);
    }

    public override void Update()
    {
        var data = Global.Data;
        var now = Global.GetCorrectLocalTime();
        if (_loot is not { The3DGameObject: not null } pack)
        {
            ExitState();
            return;
        }
        if (!GroundLoot.HasRoom(pack))
        {
            mCurrentScene.SetAutoFightState(AutoFightEnum.SeekEnemy);
            return;
        }
        // Wait until the leader has arrived or was stopped on the way.
        if (mCurrentScene.EnablePickUp && StoryBoard.ContainStoryBoard(mLeader.RoleID))
            return;
        if (mCurrentScene.Telegraphs.IsBlockingLeader)
        {
            EnterState(pack);
            return;
        }
        mCurrentScene.EnablePickUp = false;
        if (!Global.CompareTowPointByGridXY(mLeader.Coordinate, pack.Coordinate) || _pickupTime > 0 && now - _pickupTime >= data.ShiQuTime)
        {
            // Unreachable or refused by the server: ignore this loot for a while.
            GroundLoot.IgnoreTemporarily(pack);
            ExitState();
        }
        else if (_pickupTime == 0 && now - data.StandBegainTick >= data.TingDunTime)
        {
            data.PickAutoID = pack.AutoID;
            _pickupTime = now;
            GameInstance.Game.SpriteNotifyGetGoodsPack();
        }
    }
}

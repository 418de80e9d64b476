namespace Dawnmere.Game;

/// <summary>Goes to a pack, asks the server for it, and waits a moment until it is there.</summary>
public sealed class PickupGoodsPackState(GSprite leader) : AutoFightBaseState(leader)
{
    private GGoodsPack? gGoodsPack;
    private long mPickupTime;

    public override void EnterState(GGoodsPack goodsPack)
    {
        (gGoodsPack, mPickupTime) = (goodsPack, 0);
        mCurrentScene.EnablePickUp = mCurrentScene.Dangers.Go(goodsPack.Coordinate, ExtActionTypes.EXTACTION_AUTOFIGHTPACKUP);
    }

    public override void Update()
    {
        var (data, now) = (Global.Data, Global.GetCorrectLocalTime());
        if (gGoodsPack is not { The3DGameObject: not null } pack)
        {
            ExitState();
            return;
        }
        if (!GroundGoods.HasRoom(pack))
        {
            mCurrentScene.SetAutoFightState(AutoFightEnum.SeekEnemy);
            return;
        }
        // Whoever is held up on the way has arrived as far as he gets.
        if (mCurrentScene.EnablePickUp && StoryBoard.ContainStoryBoard(mLeader.RoleID))
            return;
        if (mCurrentScene.Dangers.HoldHim)
        {
            EnterState(pack);
            return;
        }
        mCurrentScene.EnablePickUp = false;
        if (!Global.CompareTowPointByGridXY(mLeader.Coordinate, pack.Coordinate) || mPickupTime > 0 && now - mPickupTime >= data.ShiQuTime)
        {
            // He cannot get there, or the server did not give it: others come first for a while.
            GroundGoods.GiveUp(pack);
            ExitState();
        }
        else if (mPickupTime == 0 && now - data.StandBegainTick >= data.TingDunTime)
        {
            (data.PickAutoID, mPickupTime) = (pack.AutoID, now);
            GameInstance.Game.SpriteNotifyGetGoodsPack();
        }
    }
}

namespace Dawnmere.Game;

/// <summary>Goes to a pack, asks the server for it, and waits a moment until it is there.</summary>
public sealed class PickupGoodsPackState(GSprite leader) : AutoFightBaseState(leader)
{
    private GGoodsPack? gGoodsPack;
    private bool mCanPickUp;
    private long mPickupTime;

    public override void EnterState(GGoodsPack goodsPack)
    {
        (gGoodsPack, mCanPickUp, mPickupTime, mLeader.LockObject) = (goodsPack, mCurrentScene.GoodsPackIsBelongToMe(goodsPack), 0, null);
        if (!mCanPickUp) mCurrentScene.TellProtection(goodsPack);
        mCurrentScene.EnablePickUp = mCurrentScene.LinearMove(mLeader, goodsPack.Coordinate, GActions.Run, ExtActionTypes.EXTACTION_AUTOFIGHTPACKUP, noMouseHint: true);
    }

    public override void Update()
    {
        var (data, now) = (Global.Data, Global.GetCorrectLocalTime());
        if (gGoodsPack is not { The3DGameObject: not null } pack)
        {
            ExitState();
            return;
        }
        if (Global.IsBagFull() && !GScene.IsAutoUseGoods(pack.GoodsID))
        {
            mCurrentScene.SetAutoFightState(AutoFightEnum.SeekEnemy);
            return;
        }
        // Whoever is held up on the way has arrived as far as he gets.
        if (mCurrentScene.EnablePickUp && StoryBoard.ContainStoryBoard(mLeader.RoleID))
            return;
        mCurrentScene.EnablePickUp = false;
        if (mCanPickUp && !Global.CompareTowPointByGridXY(mLeader.Coordinate, pack.Coordinate))
        {
            OBDebug.Log($"玩家和拾取点的坐标分别是{mLeader.cx}|{mLeader.cy}|||{pack.cx}|{pack.cy}");
            mCurrentScene.RemoveGoodsPack(pack.AutoID, true);
            ExitState();
        }
        else if (mCanPickUp && mPickupTime == 0)
        {
            if (now < data.StandBegainTick) OBDebug.Log("拾取失败是因为时间倒流了！！！！！！！！");
            if (now - data.StandBegainTick < data.TingDunTime)
                return;
            (data.PickAutoID, mPickupTime) = (pack.AutoID, now);
            GameInstance.Game.SpriteNotifyGetGoodsPack();
        }
        else if (now - (mCanPickUp ? mPickupTime : data.StandBegainTick) >= data.ShiQuTime)
        {
            // The server did not give it: others come first until the packs are sorted anew.
            mCurrentScene.RemoveGoodsPack(pack.AutoID, false);
            ExitState();
        }
    }
}

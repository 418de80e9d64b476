namespace Dawnmere.Game;

/// <summary>Between two fights the leader gathers what has fallen.</summary>
public sealed class SeekGoodsPackState(GSprite leader) : AutoFightBaseState(leader)
{
    /// <summary>In some dungeons what falls comes to the leader, who fights on.</summary>
    private bool IsDrawnIn => ConfigFuBenMap.GetFuBenMapVOByMapCode(mCurrentScene.MapCode) is { } map && ConfigFuBen.GetFuBenVOByID(map.CopyID) is { XiQuDiaoLuo: 1 };

    public override void Update()
    {
        // What lies in reach comes to him: he would only run into the body of whom he has felled.
        mCurrentScene.Goods.TakeHere(mLeader, Taker.Leader);
        // A friend stays chosen between two foes.
        var isFree = mCurrentScene.SelectedSprite is null or { MonsterType: MonsterTypes.CityGuard } || mCurrentScene.Targets.IsFriendChosen && mCurrentScene.AttackingSprite is not { VLife: > 0 };
        if (isFree && mCurrentScene.Goods.Nearest(mLeader, Taker.Leader) is { } pack)
        {
            if (IsDrawnIn) RoleInfoManager.Instance.PickUpGoodsPack(mCurrentScene, pack);
            // Whoever has shot over a river fights on from his side: the way around may lead him into the pack of whom he has felled.
            else if (mCurrentScene.IsFarAround(mLeader.Coordinate, pack.Coordinate)) GroundGoods.GiveUp(pack);
            else
            {
                mCurrentScene.SetAutoFightState(AutoFightEnum.PickupGoodsPack, pack);
                return;
            }
        }
        mCurrentScene.SetAutoFightState(AutoFightEnum.SeekEnemy);
    }
}

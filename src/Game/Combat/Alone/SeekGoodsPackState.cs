namespace Dawnmere.Game;

/// <summary>Between two fights the leader gathers what has fallen.</summary>
public sealed class SeekGoodsPackState(GSprite leader) : AutoFightBaseState(leader)
{
    /// <summary>In some dungeons what falls comes to the leader, who fights on.</summary>
    private bool IsDrawnIn => ConfigFuBenMap.GetFuBenMapVOByMapCode(mCurrentScene.MapCode) is { } map && ConfigFuBen.GetFuBenVOByID(map.CopyID) is { XiQuDiaoLuo: 1 };

    public override void Update()
    {
        // What lies in reach comes to him: he would only run into the body of whom he has felled.
        mCurrentScene.Goods.TakeHere(mLeader, Looter.Leader);
        // A friend stays chosen between two foes.
        var isFree = mCurrentScene.SelectedSprite is null or { MonsterType: MonsterTypes.CityGuard }
            || mCurrentScene.Targets.IsFriendChosen && mCurrentScene.AttackingSprite is not { VLife: > 0 };
        if (isFree && mCurrentScene.Goods.Nearest(mLeader, Looter.Leader, IsWorthTheWay) is { } pack)
        {
            if (!IsDrawnIn)
            {
                mCurrentScene.SetAutoFightState(AutoFightEnum.PickupGoodsPack, pack);
                return;
            }
            RoleInfoManager.Instance.PickUpGoodsPack(mCurrentScene, pack);
        }
        mCurrentScene.SetAutoFightState(AutoFightEnum.SeekEnemy);
    }

    /// <summary>Whoever has shot over a river fights on from his side: the way around may lead him into the pack of whom he has felled. He goes when no
    /// foe is near to him or to what lies there.</summary>
    private bool IsWorthTheWay(GGoodsPack pack) => IsDrawnIn || !mCurrentScene.IsFoeNear(mLeader.Coordinate) && !mCurrentScene.IsFoeNear(pack.Coordinate)
        || !mCurrentScene.IsFarAround(mLeader.Coordinate, pack.Coordinate);
}

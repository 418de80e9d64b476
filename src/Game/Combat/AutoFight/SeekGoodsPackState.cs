namespace Dawnmere.Game;

/// <summary>Between two fights the leader gathers what has fallen.</summary>
public sealed class SeekGoodsPackState(GSprite leader) : AutoFightBaseState(leader)
{
    /// <summary>In some dungeons what falls comes to the leader, who fights on.</summary>
    private bool IsLootAttracted =>
        ConfigFuBenMap.GetFuBenMapVOByMapCode(mCurrentScene.MapCode) is { } map
        && ConfigFuBen.GetFuBenVOByID(map.CopyID) is { XiQuDiaoLuo: 1 };

    public override void Update()
    {
        // What lies in reach comes to him: he would only run into the body of whom he has felled.
        mCurrentScene.Goods.TakeHere(mLeader, Looter.Leader);
        // A friend stays chosen between two foes.
        var isFree = mCurrentScene.SelectedSprite is null or { MonsterType: MonsterTypes.CityGuard }
            || mCurrentScene.Targets.IsFriendSelected && mCurrentScene.AttackingSprite is not { VLife: > 0 };
        if (isFree && mCurrentScene.Goods.Nearest(mLeader, Looter.Leader, IsSafeToFetch) is { } pack)
        {
            if (!IsLootAttracted)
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
    private bool IsSafeToFetch(GGoodsPack pack) =>
        IsLootAttracted || !mCurrentScene.HasEnemyNear(mLeader.Coordinate) && !mCurrentScene.HasEnemyNear(pack.Coordinate)
        || !mCurrentScene.IsFarAround(mLeader.Coordinate, pack.Coordinate);
}

namespace Dawnmere.Game;

/// <summary>Picks up loot between two fights.</summary>
public sealed class SeekGoodsPackState(GSprite leader) : AutoFightBaseState(leader)
{
    /// <summary>Whether loot comes to the leader by itself, as in some dungeons.</summary>
    private bool IsLootAttracted =>
        ConfigFuBenMap.GetFuBenMapVOByMapCode(mCurrentScene.MapCode) is { } map
        && ConfigFuBen.GetFuBenVOByID(map.CopyID) is { XiQuDiaoLuo: 1 };

    public override void Update()
    {
        // Pick up loot in reach from here. Walking there would only take the leader into the body of the dead enemy.
        mCurrentScene.Goods.PickUpInReach(mLeader, Looter.Leader);
        // The leader fetches loot only if no enemy is selected. A selected friend does not matter.
        var isFree = mCurrentScene.SelectedSprite is null or { MonsterType: MonsterTypes.CityGuard }
            || mCurrentScene.Targets.IsFriendSelected && mCurrentScene.AttackingSprite is not { VLife: > 0 };
        if (isFree && mCurrentScene.Goods.FindNearest(mLeader, Looter.Leader, IsSafeToFetch) is { } pack)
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

    /// <summary>Whether the leader can walk to loot without danger. While enemies are near, loot across a river is left, because the long
    /// way around may lead into a group of them.</summary>
    private bool IsSafeToFetch(GGoodsPack pack)
    {
        if (IsLootAttracted)
            return true;
        var areEnemiesNear = mCurrentScene.HasEnemyNear(mLeader.Coordinate) || mCurrentScene.HasEnemyNear(pack.Coordinate);
        return !areEnemiesNear || !mCurrentScene.IsLongDetour(mLeader.Coordinate, pack.Coordinate);
    }
}

namespace Dawnmere.Game;

/// <summary>Between two fights the leader gathers what has fallen.</summary>
public sealed class SeekGoodsPackState(GSprite leader) : AutoFightBaseState(leader)
{
    public override void Update()
    {
        var isFree = mCurrentScene.HaveCanPickUpGoodsPack() && mCurrentScene.SelectedSprite is null or { MonsterType: MonsterTypes.CityGuard };
        if (isFree && mCurrentScene.GetNearestPickableGoodsPack_AutoFight(mLeader, Global.IsBagFull()) is { } pack) mCurrentScene.SetAutoFightState(AutoFightEnum.PickupGoodsPack, pack);
        else mCurrentScene.SetAutoFightState(AutoFightEnum.SeekEnemy);
    }
}

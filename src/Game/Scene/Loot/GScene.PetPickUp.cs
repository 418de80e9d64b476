namespace ZaVidaRideva.GameEngine.Scene;

// The leader's pet fetches loot for him.
public partial class GScene
{
    private const int PetPickUpFunction = 40000, UnlockedByFunction = 1, UnlockedByRole = 2, PetPickUpInterval = 3000;

    private long _nextPetPickUp = -1;
    private bool _isPetFetching;

    /// <summary>Whether the pet can already fetch loot.</summary>
    public static bool PetPickUpOpen() => ConfigCWInFo.Instance.GetCWInFoVODataById(1)?.ShiQuOpenType switch
    {
        UnlockedByFunction => GongnengYugaoMgr.IsGongNengOpened(PetPickUpFunction),
        UnlockedByRole => Global.Data.roleData?.PetPickFunc == 1,
        _ => true,
    };

    /// <summary>The leader's pet if its body is loaded and it can fetch loot; else null. Also null while the leader is dead.</summary>
    private GSprite? FetchingPet =>
        Leader is { VLife: > 0, Pet: { CurrentObjectState: true } pet } && pet.BodyObject.Exists() && PetPickUpOpen() ? pet : null;

    public bool PetCanPickUp(int pickuptype, Point Coordinate) =>
        (pickuptype & PetFetches) != 0 && Leader?.Pet is { } pet
            && IsInRectAngle(pet.Coordinate, Coordinate, ConfigCWInFo.Instance.PickUpRange);

    public bool PetCanPickUpThisGoods(GGoodsPack pack)
    {
        if (GameTime.Time < pack.PetIgnoresUntil || !PetPickUpOpen() || ConfigCWInFo.Instance.GetCWInFoVODataById(1) is not { } pet)
            return false;
        var isForAnother = pet.ShiQuType == 1 && pack.OwnerRoleID != Leader?.RoleID;
        return !isForAnother && (pet.ShiQuGoods.Contains(-1) || pet.ShiQuGoods.Contains(pack.PickUpType));
    }

    public void ClearPetPickUpList() => _isPetFetching = false;

    /// <summary>Called several times per second. Returns true while the pet is busy with loot.</summary>
    public bool AutoPickUp_Pet()
    {
        if (FetchingPet is not { } pet)
            return false;
        ShowPop();
        var data = Global.Data;
        var now = Global.GetCorrectLocalTime();
        if (_isPetFetching && StoryBoard.ContainStoryBoard(pet.RoleID) && Goods.Find(data.PetPickAutoID) != null)
            return true;
        if (Global.IsBagFull() || Goods.FindNearest(pet, Looter.Pet) is not { } pack)
            return false;
        data.PetPickAutoID = pack.AutoID;
        if (CellOf(pet.Coordinate) != CellOf(pack.Coordinate))
        {
            _isPetFetching = LinearMove(pet, pack.Coordinate, GActions.Walk, ExtActionTypes.EXTACTION_PACKUPGOODS);
            if (!_isPetFetching) Goods.LeaveToLeader(pack);
        }
        else if (now > _nextPetPickUp)
        {
            _nextPetPickUp = now + PetPickUpInterval;
            PickUpWithPet(pet);
        }
        return true;
    }

    /// <summary>Returns the centre of the cell at this distance from the first place, towards the second one. If it is blocked, returns
    /// that of the first place, or of a cell at this distance on one of its four sides.</summary>
    public static Point GetAStepPoint(Point pt1, Point pt2, int stepLength)
    {
        var place = pt1 == pt2 ? new Point(pt1.X - stepLength, pt1.Y - stepLength) : Global.GetExtensionPoint(pt1, pt2, stepLength);
        if (Global.CurrentMapData is not { } map)
            return CenterOf(CellOf(place));
        if (Global.OnObstruction(place, map))
            place = Global.GetAPointIn4Direction(pt1, stepLength, map.fixedObstruction, map.MapWidth, map.MapHeight, map.GridSizeX,
                map.GridSizeY);
        return CenterOf(CellOf(new Point(Math.Clamp(place.X, 0, map.MapWidth - 1), Math.Clamp(place.Y, 0, map.MapHeight - 1))));
    }

    /// <summary>Called when the pet has reached its loot. Afterwards this loot is ignored for a while, even if the pet has not got
    /// it.</summary>
    private void PickUpWithPet(GSprite pet)
    {
        _isPetFetching = false;
        if (Goods.Find(Global.Data.PetPickAutoID) is { } pack) GroundLoot.IgnoreTemporarily(pack);
        GameInstance.Game.PetNotifyGetGoodsPack(pet.RoleID);
        // A pet that has passed the loot on its way does not stop.
        if (!StoryBoard.ContainStoryBoard(pet.RoleID)) pet.Action = GActions.Stand;
    }
}

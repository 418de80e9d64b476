namespace ZaVidaRideva.GameEngine.Scene;

// The leader's pet fetches goods for him.
public partial class GScene
{
    private const int PetPicksUp = 40000, ByFunction = 1, ByRole = 2, PetPause = 3000;

    private long _sandTime = -1;
    private bool _petToPick;

    /// <summary>Whether the pet has learnt it yet.</summary>
    public static bool PetPickUpOpen() => ConfigCWInFo.Instance.GetCWInFoVODataById(1)?.ShiQuOpenType switch
    {
        ByFunction => GongnengYugaoMgr.IsGongNengOpened(PetPicksUp),
        ByRole => Global.Data.roleData?.PetPickFunc == 1,
        _ => true,
    };

    /// <summary>The pet, when it is to be seen and can fetch things. Nobody gives it anything for the fallen.</summary>
    private GSprite? FetchingPet => Leader is { VLife: > 0, Pet: { CurrentObjectState: true } pet } && pet.BodyObject.Exists() && PetPickUpOpen() ? pet : null;

    public bool PetCanPickUp(int pickuptype, Point Coordinate) =>
        (pickuptype & PetTakes) != 0 && Leader?.Pet is { } pet && IsInRectAngle(pet.Coordinate, Coordinate, ConfigCWInFo.Instance.PickUpRange);

    public bool PetCanPickUpThisGoods(GGoodsPack pack)
    {
        if (GameTime.Time < pack.MastersUntil || !PetPickUpOpen() || ConfigCWInFo.Instance.GetCWInFoVODataById(1) is not { } pet)
            return false;
        var isForAnother = pet.ShiQuType == 1 && pack.OwnerRoleID != Leader?.RoleID;
        return !isForAnother && (pet.ShiQuGoods.Contains(-1) || pet.ShiQuGoods.Contains(pack.PickUpType));
    }

    public void ClearPetPickUpList() => _petToPick = false;

    /// <summary>A step of the pet, several times a second. True while it is busy with a pack.</summary>
    public bool AutoPickUp_Pet()
    {
        if (FetchingPet is not { } pet)
            return false;
        ShowPop();
        var data = Global.Data;
        var now = Global.GetCorrectLocalTime();
        if (_petToPick && StoryBoard.ContainStoryBoard(pet.RoleID) && Goods.Find(data.PetPickAutoID) != null)
            return true;
        if (Global.IsBagFull() || Goods.FindNearest(pet, Looter.Pet) is not { } pack)
            return false;
        data.PetPickAutoID = pack.AutoID;
        if (CellOf(pet.Coordinate) != CellOf(pack.Coordinate))
        {
            _petToPick = LinearMove(pet, pack.Coordinate, GActions.Walk, ExtActionTypes.EXTACTION_PACKUPGOODS);
            if (!_petToPick) Goods.LeaveToMaster(pack);
        }
        else if (now > _sandTime)
        {
            _sandTime = now + PetPause;
            TakeWithPet(pet);
        }
        return true;
    }

    /// <summary>The centre of a free cell so far from the first place, on the side of the second: there the pet stays beside the leader, and he before a large body.</summary>
    public static Point GetAStepPoint(Point pt1, Point pt2, int stepLength)
    {
        var place = pt1 == pt2 ? new Point(pt1.X - stepLength, pt1.Y - stepLength) : Global.GetExtensionPoint(pt1, pt2, stepLength);
        if (Global.CurrentMapData is not { } map)
            return CenterOf(CellOf(place));
        if (Global.OnObstruction(place, map))
            place = Global.GetAPointIn4Direction(pt1, stepLength, map.fixedObstruction, map.MapWidth, map.MapHeight, map.GridSizeX, map.GridSizeY);
        return CenterOf(CellOf(new Point(Math.Clamp(place.X, 0, map.MapWidth - 1), Math.Clamp(place.Y, 0, map.MapHeight - 1))));
    }

    /// <summary>The pet has come to its pack. Whether it gets it or not, others come next.</summary>
    private void TakeWithPet(GSprite pet)
    {
        _petToPick = false;
        if (Goods.Find(Global.Data.PetPickAutoID) is { } pack) GroundLoot.IgnoreTemporarily(pack);
        GameInstance.Game.PetNotifyGetGoodsPack(pet.RoleID);
        // What lies on its way it takes in passing.
        if (!StoryBoard.ContainStoryBoard(pet.RoleID)) pet.Action = GActions.Stand;
    }
}

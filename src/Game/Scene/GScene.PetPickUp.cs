namespace ZaVidaRideva.GameEngine.Scene;

// The leader's pet fetches goods for him.
public partial class GScene
{
    private const int PetPicksUp = 40000, ByFunction = 1, ByRole = 2, PetPause = 3000;

    private long mSandTime = -1;
    private bool mPetToPick;

    /// <summary>When it was last looked for something to fetch, while there was nothing.</summary>
    public long lastCheckTick { get; private set; } = -1;

    /// <summary>Whether the pet has learnt it yet.</summary>
    public static bool PetPickUpOpen() => ConfigCWInFo.Instance.GetCWInFoVODataById(1)?.ShiQuOpenType switch
    {
        ByFunction => GongnengYugaoMgr.IsGongNengOpened(PetPicksUp),
        ByRole => Global.Data.roleData?.PetPickFunc == 1,
        _ => true,
    };

    public bool PetCanPickUp(int pickuptype, Point Coordinate) =>
        (pickuptype & PetTakes) != 0 && Leader?.Pet is { } pet && IsInRectAngle(pet.Coordinate, Coordinate, ConfigCWInFo.Instance.PickUpRange);

    /// <summary>Too far from the pet, and from the leader too.</summary>
    public bool IsNotInRange(GGoodsPack pack) => Leader is { Pet: { } pet } leader && ConfigCWInFo.Instance.PickUpRange is var range
        && !IsInRectAngle(pet.Coordinate, pack.Coordinate, range) && !IsInRectAngle(leader.Coordinate, pack.Coordinate, range);

    /// <summary>While the pet has nothing to fetch, looks now and then whether that has changed.</summary>
    public void RefreshPickAble()
    {
        var now = Global.GetCorrectLocalTime();
        if (mPetCanPickUpGoodsPacks.Count > 0 || now - lastCheckTick < (ConfigCWInFo.Instance.GetCWInFoVODataById(1)?.KongXianJianCeTime ?? 0))
            return;
        RefreshPickableGoodsPacks();
        lastCheckTick = now;
    }

    public GGoodsPack? GetNearestPickableGoodsPack_Pets(GSprite? sprite) => sprite == null || mAllGoodsPacks.Count == 0 ? null : Nearest(sprite, Pet_NearestGoodsPacks);

    public void ClearPetPickUpList()
    {
        mPet_NearestGoodsPacks = [];
        mPetToPick = false;
    }

    /// <summary>A step of the pet, several times a second. True while it is busy with a pack.</summary>
    public bool AutoPickUp_Pet()
    {
        if (Leader?.Pet is not { CurrentObjectState: true } pet || !PetPickUpOpen())
            return false;
        ShowPop();
        if (Global.IsBagFull() || GetNearestPickableGoodsPack_Pets(pet) is not { } pack)
            return false;
        var (data, now) = (Global.Data, Global.GetCorrectLocalTime());
        var isKnown = data.PetPickAutoID == pack.AutoID;
        if (mPetToPick && isKnown && StoryBoard.ContainStoryBoard(pet.RoleID))
            return true;
        if (KeyOf(pet.Coordinate) != KeyOf(pack.Coordinate))
        {
            data.PetPickAutoID = pack.AutoID;
            mPetToPick = LinearMove(pet, pack.Coordinate, GActions.Walk, ExtActionTypes.EXTACTION_PACKUPGOODS);
        }
        else if (!isKnown && now > mSandTime)
        {
            pet.Action = GActions.Stand;
            (data.PetPickAutoID, mSandTime) = (pack.AutoID, now + PetPause);
            GameInstance.Game.PetNotifyGetGoodsPack(pet.RoleID);
        }
        return true;
    }

    /// <summary>Where the pet goes to stay beside the leader: the centre of a free cell so far from him.</summary>
    public static Point GetAStepPoint(Point pt1, Point pt2, int stepLength)
    {
        var place = pt1 == pt2 ? new Point(pt1.X - stepLength, pt1.Y - stepLength) : Global.GetExtensionPoint(pt1, pt2, stepLength);
        if (Global.CurrentMapData is not { } map)
            return CentreOf(CellOf(place));
        if (Global.OnObstruction(place, map)) place = Global.GetAPointIn4Direction(pt1, stepLength, map.fixedObstruction, map.MapWidth, map.MapHeight, map.GridSizeX, map.GridSizeY);
        return CentreOf(CellOf(new Point(Math.Clamp(place.X, 0, map.MapWidth - 1), Math.Clamp(place.Y, 0, map.MapHeight - 1))));
    }

    /// <summary>The pet has come to its pack.</summary>
    private void TakeWithPet(GSprite pet)
    {
        mPetToPick = false;
        GameInstance.Game.PetNotifyGetGoodsPack(pet.RoleID);
        if (mPetCanPickUpGoodsPacks.Count <= 1) pet.Action = GActions.Stand;
    }
}

using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// Pets: they come and go at their masters' word.
public partial class GScene
{
    private const int Recalled = 0, Summoned = 1;

    // The pet tells that the bag is full: where it looks, what it says, and how often, in milliseconds.
    private const int PetHint = 1601, PetWords = 831, HintPause = 5000, LookPause = 1000;

    /// <summary>So often, in milliseconds, the server is asked to bring back a pet that has lost its way.</summary>
    private const int CallPause = 2000;

    private readonly UIPopViewData mPopData = new() { OffSet = new Vector3(0, 100, 0), Times = 3 };
    private long mNextPopTime;

    /// <summary>Where the leader's pet was sent last to stay with him.</summary>
    public Point targetPoint;

    /// <summary>When the server was last asked to bring it back.</summary>
    public long lastTick;

    /// <summary>It fetches something just now.</summary>
    public bool petIsPick { get; private set; }

    /// <summary>A pet was summoned or sent away.</summary>
    public void PetCommond(PetData petData)
    {
        if (petData.State is not (Recalled or Summoned))
            return;
        if (ObjectsManager.FindSprite(petData.PetId) is { } before) Global.RemoveObject(before, true);
        if (petData.State == Recalled) RemoveWaitingLoadPet(petData.PetId);
        var pet = petData.State == Summoned ? LoadPet(petData) : null;
        var isOwn = petData.OwnerRoleID == Global.Data.RoleID;
        if ((isOwn ? Leader : ObjectsManager.FindSprite(petData.OwnerRoleID)) is { } master) master.Pet = pet;
        if (isOwn && pet != null) ClearPetPickUpList();
    }

    public GSprite LoadPet(PetData petData)
    {
        var sprite = new GSprite { SpriteType = GSpriteTypes.Pet, MasterRoleID = petData.OwnerRoleID, MoveSpeed = petData.MoveSpeed };
        sprite.SpriteChangeAction += ProcessMonsterChangeAction;
        sprite.CoordinateChanged += UpdatePetEvent;
        LoadSprite(sprite, petData.PetId, name: $"Role_{petData.PetId}", extensionID: petData.ExtensionId, life: 1, equipmentBody: petData.FashionPetCode,
            coordinate: new Point(petData.X, petData.Y), direction: petData.Direction, moveSpeed: petData.MoveSpeed, factionID: Global.Data.roleData?.HangHuiID ?? 0);
        sprite.LoadPetRoot();
        AddWaitingLoadPet(sprite);
        return sprite;
    }

    public static void UpdatePetEvent(GSprite pet) => pet.MoveOnGrid();

    /// <summary>The leader's pet fetches what lies around, or stays near him.</summary>
    public void ProcessPetTrackingLeader()
    {
        if (Leader is not { Pet: { } pet } leader)
            return;
        if (petIsPick = AutoPickUp_Pet())
        {
            // It comes back to the same place.
            targetPoint = default;
            return;
        }
        ClearPetPickUpList();
        var (near, far, now) = (ConfigCWInFo.Instance.NearestRange, ConfigCWInFo.Instance.FarthestRange, Global.GetCorrectLocalTime());
        if (IsInRectAngle(leader.Coordinate, pet.Coordinate, near))
            return;
        var goal = GetAStepPoint(leader.Coordinate, pet.Coordinate, near * 100);
        if (IsInRectAngle(leader.Coordinate, pet.Coordinate, far))
        {
            if (goal == targetPoint && StoryBoard.ContainStoryBoard(pet.RoleID))
                return;
            targetPoint = goal;
            LinearMove(pet, goal, GActions.Walk);
        }
        else if (now - lastTick >= CallPause)
        {
            lastTick = now;
            GameInstance.Game.SpriteChangePos(pet.RoleID, MapCode, goal.X, goal.Y, CalcDirection(pet.Coordinate, leader.Coordinate));
        }
    }

    public static bool CanShowOthersPet() => Global.Data.SysSetting is not { HideOtherPetes: true };

    /// <summary>Lets the leader's pet say why it picks up nothing any more.</summary>
    public void ShowPop()
    {
        var now = Global.GetCorrectLocalTime();
        if (now < mNextPopTime)
            return;
        var isBagFull = ActivityTipManager_Main.GetActivityTipItem(PetHint) is { IsActive: true };
        mNextPopTime = now + (isBagFull ? HintPause : LookPause);
        if (!isBagFull)
            return;
        (mPopData.PopText, mPopData.Sprite) = (LangVO.GetContent(PetWords), Leader?.Pet);
        UIEventCenter.Instance.Execute(EventType.ShowUIPopView, mPopData);
    }
}

namespace ZaVidaRideva.GameEngine.Scene;

// Pets: they come and go at their masters' word.
public partial class GScene
{
    private const int Recalled = 0, Summoned = 1;

    // The pet tells that the bag is full: where it looks, what it says, and how often, in milliseconds.
    private const int PetHint = 1601, PetWords = 831, HintPause = 5000, LookPause = 1000;

    /// <summary>So often, in milliseconds, the server is asked to bring back a pet that has lost its way.</summary>
    private const int CallPause = 2000;

    /// <summary>In centimetres: so much room the leader takes with the companion at his side, and anybody else, alive or not.</summary>
    private const int RoomForTwo = 170, RoomForOne = 120;

    /// <summary>Cells from the leader to his pet's own place, and the eighths of a turn around him in which it looks for one: behind him first.</summary>
    private const int AtHeel = 2;

    private static readonly int[] FromBehind = [3, 5, 4, 2, 6, 1, 7, 0];

    /// <summary>In centimetres: there its way ends while he runs, so that it is never there before he is further on.</summary>
    private const int RightBehind = 100;

    private readonly UIPopViewData _popData = new() { Times = 3 };
    private long _nextPopTime;

    /// <summary>Where the leader's pet was sent last to stay with him.</summary>
    public Point targetPoint;

    /// <summary>When the server was last asked to bring it back.</summary>
    public long lastTick;

    /// <summary>No way has led it to the leader: until then it looks for none, for that means a search of the whole land.</summary>
    private long _isLostUntil;

    /// <summary>It fetches something just now.</summary>
    public bool petIsPick { get; private set; }

    /// <summary>It has fetched something, and not come home yet.</summary>
    private bool _petWasOut;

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

    /// <summary>The leader's pet fetches what lies around, or stays near him. While he walks it follows him; where he stands it has a place of its own.</summary>
    public void ProcessPetTrackingLeader()
    {
        if (Leader is not { Pet: { } pet } leader)
            return;
        petIsPick = AutoPickUp_Pet();
        var near = ConfigCWInFo.Instance.NearestRange;
        var isUnderWay = leader.Action is GActions.Walk or GActions.Run;
        // It makes up what it has lost and then runs with him: being faster, it would reach him, stop and set out again at every fourth step.
        var keepsPace = !petIsPick && isUnderWay && IsInRectAngle(leader.Coordinate, pet.Coordinate, pet.Action == GActions.Run ? near : AtHeel);
        pet.MoveSpeed = keepsPace ? leader.MoveSpeed : pet.SpriteMoveSpeed;
        if (petIsPick)
        {
            _petWasOut = true;
            return;
        }
        ClearPetPickUpList();
        var isOnItsWay = StoryBoard.ContainStoryBoard(pet.RoleID);
        if (isUnderWay && isOnItsWay || !IsInRectAngle(leader.Coordinate, pet.Coordinate, near))
            Follow(leader, pet, (isUnderWay ? null : PlaceOf(leader, pet)) ?? GetAStepPoint(leader.Coordinate, pet.Coordinate, isUnderWay ? RightBehind : near * 100), keepsPace);
        else if (!isUnderWay && (_petWasOut || !HasRoom(pet, isOnItsWay ? pet.Destination : pet.Coordinate)) && PlaceOf(leader, pet) is { } place)
        {
            _petWasOut = false;
            LinearMove(pet, place, GActions.Walk);
        }
    }

    /// <summary>A pet that has fallen behind comes nearer. From too far away the server brings it back.</summary>
    /// <param name="keepsPace">It runs with him, and its way never ends before he is further on.</param>
    private void Follow(GSprite leader, GSprite pet, Point goal, bool keepsPace)
    {
        var far = ConfigCWInFo.Instance.FarthestRange;
        var now = Global.GetCorrectLocalTime();
        if (IsInRectAngle(leader.Coordinate, pet.Coordinate, far))
        {
            if (now < _isLostUntil || CellOf(goal) == CellOf(pet.Coordinate) || goal == targetPoint && StoryBoard.ContainStoryBoard(pet.RoleID))
                return;
            targetPoint = goal;
            _petWasOut = false;
            if (!LinearMove(pet, goal, keepsPace ? GActions.Run : GActions.Walk)) _isLostUntil = now + LookPause;
        }
        else if (now - lastTick >= CallPause)
        {
            lastTick = now;
            GameInstance.Game.SpriteChangePos(pet.RoleID, MapCode, goal.X, goal.Y, CalcDirection(pet.Coordinate, leader.Coordinate));
        }
    }

    /// <summary>Where a pet stands beside the leader while he stands; null when others fill all the room.</summary>
    private static Point? PlaceOf(GSprite leader, GSprite pet)
    {
        foreach (var turn in FromBehind)
        {
            var cell = CellOf(leader.Coordinate);
            var step = Global.GetDirectionSubPoint((leader.Direction + turn) % 8);
            var steps = 0;
            while (steps < AtHeel && TakeStep(ref cell, step)) steps++;
            if (steps == AtHeel && HasRoom(pet, CenterOf(cell))) return CenterOf(cell);
        }
        return null;
    }

    /// <summary>It would stand in nobody there, nor in what is left of him. Whoever passes by is gone in a moment.</summary>
    private static bool HasRoom(GSprite pet, Point place)
    {
        foreach (var other in ObjectsManager.SpriteList.Values)
            if (other != pet && other.Action is not (GActions.Walk or GActions.Run)
                && Global.InCircle(other.Coordinate, place, other.SpriteType == GSpriteTypes.Leader ? RoomForTwo : RoomForOne))
                return false;
        return true;
    }

    public static bool CanShowOthersPet() => Global.Data.SysSetting is not { HideOtherPetes: true };

    /// <summary>Lets the leader's pet say why it picks up nothing any more. Not in a fight, where the sign over a foe looks the same.</summary>
    public void ShowPop()
    {
        var now = Global.GetCorrectLocalTime();
        if (now < _nextPopTime || Targets.IsInCombat)
            return;
        var isBagFull = ActivityTipManager_Main.GetActivityTipItem(PetHint) is { IsActive: true };
        _nextPopTime = now + (isBagFull ? HintPause : LookPause);
        if (!isBagFull)
            return;
        _popData.PopText = LangVO.GetContent(PetWords);
        _popData.Sprite = Leader?.Pet;
        UIEventCenter.Instance.Execute(EventType.ShowUIPopView, _popData);
    }
}

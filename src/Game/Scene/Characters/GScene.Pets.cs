namespace ZaVidaRideva.GameEngine.Scene;

// Pets of players, and how the leader's pet follows him.
public partial class GScene
{
    private const int RecalledState = 0, SummonedState = 1;

    // The pet's hint that the bag is full: ids of the condition and of the text, and times in ms.
    private const int BagFullTip = 1601, PetBagFullText = 831, BagCheckInterval = 1000, PetRetryDelay = 1000;

    /// <summary>In ms: time between two requests to teleport a pet that is too far away.</summary>
    private const int PetTeleportInterval = 2000;

    /// <summary>In cm: the room that a pet leaves around the leader, who has a companion at his side, and around others.</summary>
    private const int LeaderSpacing = 170, PetSpacing = 120;

    /// <summary>Where the pet stands next to the leader: the distance in cells, and the directions in eighths of a turn, behind him
    /// first.</summary>
    private const int PetDistance = 2;

    private static readonly int[] PetDirections = [3, 5, 4, 2, 6, 1, 7, 0];

    /// <summary>In cm: a pet follows the running leader at this distance, so that it never arrives before he has moved on.</summary>
    private const int RunningPetDistance = 100;

    private readonly UIPopViewData _popData = new() { Times = 3 };
    private long _nextBagCheck;

    /// <summary>Whether the pet has already said that the bag is full. Reset when the bag has room again.</summary>
    private bool _hasToldBagFull;

    /// <summary>Where the leader's pet was last sent to catch up with him.</summary>
    public Point targetPoint;

    /// <summary>When the server was last asked to teleport the pet, in ms.</summary>
    public long lastTick;

    /// <summary>Server time in ms until which no new path is searched for the pet. A failed search is expensive, because it covers the
    /// whole map.</summary>
    private long _nextPetSearch;

    /// <summary>Whether the pet is fetching loot now.</summary>
    public bool petIsPick { get; private set; }

    /// <summary>Whether the pet has fetched loot and is not back yet.</summary>
    private bool _isPetReturning;

    /// <summary>Called when a pet was summoned or sent away.</summary>
    public void PetCommond(PetData petData)
    {
        if (petData.State is not (RecalledState or SummonedState))
            return;
        if (ObjectsManager.FindSprite(petData.PetId) is { } before) Global.RemoveObject(before, true);
        if (petData.State == RecalledState) RemoveWaitingLoadPet(petData.PetId);
        // Pets have no table of their own, so all sprites on the map count.
        var hasRoom = ObjectsManager.SpriteList.Count < GData.MaxObjectsOfOneKind;
        var pet = petData.State == SummonedState && hasRoom ? LoadPet(petData) : null;
        var isOwn = petData.OwnerRoleID == Global.Data.RoleID;
        if ((isOwn ? Leader : ObjectsManager.FindSprite(petData.OwnerRoleID)) is { } master) master.Pet = pet;
        if (isOwn && pet != null) ClearPetPickUpList();
    }

    public GSprite LoadPet(PetData petData)
    {
        var sprite = new GSprite { SpriteType = GSpriteTypes.Pet, MasterRoleID = petData.OwnerRoleID, MoveSpeed = petData.MoveSpeed };
        sprite.SpriteChangeAction += ProcessMonsterChangeAction;
        sprite.CoordinateChanged += UpdatePetEvent;
        LoadSprite(sprite, petData.PetId, name: $"Role_{petData.PetId}", extensionID: petData.ExtensionId, life: 1,
            equipmentBody: petData.FashionPetCode,
            coordinate: new Point(petData.X, petData.Y), direction: petData.Direction, moveSpeed: petData.MoveSpeed,
            factionID: Global.Data.roleData?.HangHuiID ?? 0);
        sprite.LoadPetRoot();
        AddWaitingLoadPet(sprite);
        return sprite;
    }

    public static void UpdatePetEvent(GSprite pet) => pet.MoveOnGrid();

    /// <summary>Lets the leader's pet fetch loot or stay near him. It follows a walking leader, and has a place of its own next to a
    /// standing one.</summary>
    public void ProcessPetTrackingLeader()
    {
        if (Leader is not { Pet: { } pet } leader)
            return;
        petIsPick = AutoPickUp_Pet();
        var minCells = ConfigCWInFo.Instance.NearestRange;
        var isUnderWay = leader.Action is GActions.Walk or GActions.Run;
        // A pet that has caught up runs at the leader's speed. Otherwise it would reach him, stop and start again every few steps.
        var isRunning = !petIsPick && isUnderWay
            && IsInRectAngle(leader.Coordinate, pet.Coordinate, pet.Action == GActions.Run ? minCells : PetDistance);
        pet.MoveSpeed = isRunning ? leader.MoveSpeed : pet.SpriteMoveSpeed;
        if (petIsPick)
        {
            _isPetReturning = true;
            return;
        }
        ClearPetPickUpList();
        var isOnItsWay = StoryBoard.ContainStoryBoard(pet.RoleID);
        if (isUnderWay && isOnItsWay || !IsInRectAngle(leader.Coordinate, pet.Coordinate, minCells))
            MovePetToLeader(leader, pet, (isUnderWay ? null : PlaceOf(leader, pet))
                ?? GetAStepPoint(leader.Coordinate, pet.Coordinate, isUnderWay ? RunningPetDistance : minCells * 100), isRunning);
        else if (!isUnderWay && (_isPetReturning || !HasRoomForPet(pet, isOnItsWay ? pet.Destination : pet.Coordinate))
            && PlaceOf(leader, pet) is { } place)
        {
            _isPetReturning = false;
            LinearMove(pet, place, GActions.Walk);
        }
    }

    /// <summary>Brings the pet closer to the leader. If it is too far away, the server teleports it.</summary>
    /// <param name="isRunning">Whether the pet runs at the leader's speed.</param>
    private void MovePetToLeader(GSprite leader, GSprite pet, Point goal, bool isRunning)
    {
        var maxCells = ConfigCWInFo.Instance.FarthestRange;
        var now = Global.GetCorrectLocalTime();
        if (IsInRectAngle(leader.Coordinate, pet.Coordinate, maxCells))
        {
            if (now < _nextPetSearch || CellOf(goal) == CellOf(pet.Coordinate)
                || goal == targetPoint && StoryBoard.ContainStoryBoard(pet.RoleID))
                return;
            targetPoint = goal;
            _isPetReturning = false;
            if (!LinearMove(pet, goal, isRunning ? GActions.Run : GActions.Walk)) _nextPetSearch = now + PetRetryDelay;
        }
        else if (now - lastTick >= PetTeleportInterval)
        {
            lastTick = now;
            GameInstance.Game.SpriteChangePos(pet.RoleID, MapCode, goal.X, goal.Y, CalcDirection(pet.Coordinate, leader.Coordinate));
        }
    }

    /// <summary>Returns the pet's place next to the standing leader, or null if there is no room.</summary>
    private static Point? PlaceOf(GSprite leader, GSprite pet)
    {
        foreach (var turn in PetDirections)
        {
            var cell = CellOf(leader.Coordinate);
            var step = Global.GetDirectionSubPoint((leader.Direction + turn) % 8);
            var steps = 0;
            while (steps < PetDistance && TryStep(ref cell, step)) steps++;
            if (steps == PetDistance && HasRoomForPet(pet, CenterOf(cell))) return CenterOf(cell);
        }
        return null;
    }

    /// <summary>Whether a pet has room at this place. Dead sprites count as well, but not those that are walking by.</summary>
    private static bool HasRoomForPet(GSprite pet, Point place)
    {
        foreach (var other in ObjectsManager.SpriteList.Values)
            if (other != pet && other.Action is not (GActions.Walk or GActions.Run)
                && Global.InCircle(other.Coordinate, place, other.SpriteType == GSpriteTypes.Leader ? LeaderSpacing : PetSpacing))
                return false;
        return true;
    }

    public static bool CanShowOthersPet() => Global.Data.SysSetting is not { HideOtherPetes: true };

    /// <summary>Lets the leader's pet say once that the bag is full. Not in combat, where the warnings of enemies look the same.</summary>
    public void ShowPop()
    {
        var now = Global.GetCorrectLocalTime();
        if (now < _nextBagCheck || Targets.IsInCombat)
            return;
        _nextBagCheck = now + BagCheckInterval;
        var isBagFull = ActivityTipManager_Main.GetActivityTipItem(BagFullTip) is { IsActive: true };
        var isNew = isBagFull && !_hasToldBagFull;
        _hasToldBagFull = isBagFull;
        if (!isNew)
            return;
        _popData.PopText = LangVO.GetContent(PetBagFullText);
        _popData.Sprite = Leader?.Pet;
        UIEventCenter.Instance.Execute(EventType.ShowUIPopView, _popData);
    }
}

using System.Collections.Concurrent;
using System.Numerics;

namespace Dawnmere.Play;

/// <summary>Stations of the story, from the first fight to level 4.</summary>
internal sealed partial class Tour
{
    /// <summary>In cm: how far away the hero looks for a place outside all telegraphs.</summary>
    private const int DodgeDistance = 300;

    /// <summary>In cm: from here a sword hits without a step.</summary>
    private const int MeleeRange = 230;

    /// <summary>The number of a telegraph's decoration is this plus its radius in cm.</summary>
    private const int TelegraphDecoBase = 9000;

    /// <summary>In seconds of game time, for each part of the story.</summary>
    private const double StoryTimeout = 600;

    // IDs in the tables.
    private const int CleaveSkill = 101;
    private const int OldTuskerMonster = 111;
    private const int SmithNpc = 203;
    private const int NewSwordGoods = 2021;
    private const int YoungTuskerGoods = 6001;
    private const int SlimesQuest = 1005;
    private const int BoarsQuest = 1009;
    private const int SmithQuest = 1012;
    private const int OldTuskerQuest = 1013;

    /// <summary>Telegraphs on the map, in the order in which they appeared. Filled by the network thread.</summary>
    private readonly ConcurrentQueue<DecorationData> _telegraphs = [];

    private static RoleData Role => Global.Data.roleData!;

    private void PlayToLevelFour()
    {
        PlayStory("the first lamp", static () => Leader.Action == GActions.Collect);
        SaveStation("lighting a lamp");
        PlayStory("the first wounded monster",
            static () => ObjectsManager.SpriteList.Values
                .Any(static sprite => sprite.SpriteType == GSpriteTypes.Monster && sprite.VLife < sprite.VLifeMax));
        SaveStation("first fight");
        PlayStory("the first defeated slime", static () => Global.GetTaskDataByID(SlimesQuest) is { DoingTaskVal1: > 0 });
        SaveStation("first victory");
        PlayStory("level 2", static () => Role.Level > 1);
        LearnCleave();
        PlayStory("the first defeated boar", static () => Global.GetTaskDataByID(BoarsQuest) is { DoingTaskVal1: > 0 });
        ShowAimedCleave();
        PlayStory("the smith's reward", static () => Role.CompletedMainTaskID >= SmithQuest);
        SaveStation("the smith's reward");
        ShowRecipes();
        UnequipSword();
        PlayStory("the fight against Old Tusker", static () => FindMonster(OldTuskerMonster) is { } boar && boar.VLife < boar.VLifeMax);
        SaveStation("fight against Old Tusker");
        DieAndRevive();
        EquipNewSword();
        PlayStory("the victory over Old Tusker", static () => Global.GetTaskDataByID(OldTuskerQuest) is { DoingTaskVal1: > 0 });
        SaveStation("victory over Old Tusker");
        PlayStory("the reward for Old Tusker", static () => Role.CompletedMainTaskID >= OldTuskerQuest);
        Check("the hero has reached level 4", Role.Level >= 4);
        ShowActivities();
        Ride();
    }

    /// <summary>Clicks the first quest of the list whenever the hero is idle, until the condition holds. Travel and fights run
    /// automatically.</summary>
    /// <param name="what">For the error message.</param>
    /// <param name="isReached">Checked only while the hero is in the world.</param>
    private void PlayStory(string what, Func<bool> isReached)
    {
        var end = _gameTime + StoryTimeout;
        var nextClick = 0.0;
        for (; !IsInWorld || !isReached(); Step())
        {
            if (_gameTime > end) throw new TourException($"{what} was not reached within {StoryTimeout} s: {StateText}");
            DodgeTelegraph();
            if (IsOpen(UIDefine.Die) || IsOpen(UIDefine.eNPCDoingTaskPart)) Press(Key.Enter);
            else if (_gameTime > nextClick && IsIdle)
            {
                var unit = Screen.WindowHeight / InterfaceHeight;
                // A quest leads to a boss or elite, but starts no auto-fight.
                if (Global.Data.GameScene!.Targets.QuestTarget is { IsEliteOrBoss: true }) Press(Key.Z);
                else Click(new Vector3(Screen.WindowWidth - 129 * unit, 467 * unit, 0));
                nextClick = _gameTime + 2;
            }
        }
    }

    private static bool IsIdle =>
        IsInWorld && !Global.IsAutoFighting() && Global.Data.AutoRoadItemsList == null && Leader.Action == GActions.Stand;

    /// <summary>Takes a short step towards the most open side if the hero stands in a telegraph. Otherwise he would lose against Old
    /// Tusker. The auto-fight continues after it.</summary>
    private void DodgeTelegraph()
    {
        while (_telegraphs.TryPeek(out var first) && Global.GetCorrectLocalTime() > first.StartTicks + first.MaxLiveTicks)
            _telegraphs.TryDequeue(out _);
        if (_telegraphs.IsEmpty || !IsInWorld || !Global.IsAutoFighting() || Leader.VLife <= 0)
            return;
        if (DistanceToTelegraphs(Leader.Coordinate) > 0)
            return;
        var right = Global.MainCamera!.Transform.Right;
        (Key Key, float X, float Z)[] directions = [(Key.D, right.X, right.Z), (Key.A, -right.X, -right.Z), (Key.W, -right.Z, right.X),
            (Key.S, right.Z, -right.X)];
        var best = directions.MaxBy(way => DistanceToTelegraphs(
            new Point(Leader.cx + (int)(way.X * DodgeDistance), Leader.cy + (int)(way.Z * DodgeDistance))));
        Hold(best.Key, 0.7);

        // To the nearest edge, in cm; negative within a telegraph.
        double DistanceToTelegraphs(Point place) => _telegraphs.Min(telegraph =>
            Global.GetTwoPointDistance(place, new Point(telegraph.PosX, telegraph.PosY)) - (telegraph.DecoID - TelegraphDecoBase));
    }

    /// <summary>The state of the hero, for error messages.</summary>
    private static string StateText
    {
        get
        {
            var quests = Role.TaskDataList?.Select(static quest => $"{quest.DoingTaskID} (progress {quest.DoingTaskVal1})") ?? [];
            var panels = UIManager.Instance.AllPanels.Select(static panel => panel.GetPanelId());
            var leader = Global.Data.GameScene?.Leader;
            return $"level {Role.Level}, last completed quest {Role.CompletedMainTaskID}, active quests: {string.Join(", ", quests)}; "
                + $"map {Role.MapCode}, place {leader?.Coordinate}, action {leader?.Action}; open panels: {string.Join(", ", panels)}";
        }
    }

    private static bool IsInWorld =>
        Global.Data is { PlayGame: true, WaitingForMapChange: false, GameScene.Leader: not null } && !IsOpen(UIDefine.eLoadingMap);

    /// <summary>Returns a living monster of this kind, or null.</summary>
    private static GSprite? FindMonster(int id) =>
        ObjectsManager.SpriteList.Values.FirstOrDefault(sprite => sprite.ExtensionID == id && sprite.VLife > 0);

    private void ShowRecipes()
    {
        CloseIfOpen(UIDefine.eNPCDoingTaskPart);
        TalkTo(SmithNpc);
        if (IsOpen(UIDefine.eNPCDoingTaskPart)) ClickOtherOptions();
        WaitFor("the smith's options", static () => IsOpen(UIDefine.eNPCDialogPart), 0.5);
        ClickAt(-226, -165);
        WaitFor("the smith's recipes", static () => IsOpen(UIDefine.eHeChengPart), 0.5);
        SaveStation("recipes");
        Press(Key.Escape);
        Press(Key.Escape);
    }

    private void LearnCleave()
    {
        Press(Key.Digit1);
        WaitFor("the skill Cleave", static () => Global.GetSkillDataByID(CleaveSkill) != null, 0.5);
        SaveStation("skill learned");
        Press(Key.K);
        WaitFor("the skill window", static () => IsOpen(UIDefine.eSkillPart), 0.5);
        SaveStation("skills");
        Press(Key.Escape);
    }

    /// <summary>Aims Cleave at a monster by holding its key, until one hits. Monsters walk about, so the first ones may miss.</summary>
    private void ShowAimedCleave()
    {
        const int maxAttacks = 5;
        for (var attacks = 1; ; attacks++)
        {
            WaitFor("the cooldown of Cleave", static () => !CooldownManager.SkillCoolDown(CleaveSkill), 0);
            var target = ApproachEnemy();
            var life = target.VLife;
            FeedInput(static () => Input.FeedKey(Key.Digit1, true));
            for (var i = 0; i < 25; i++) FeedInput(() =>
            {
                // The target may die in the meantime.
                if (target.CurrTrans.Exists()) Input.FeedPointer(PixelOf(target));
            });
            if (attacks == 1) SaveStation("aiming Cleave");
            FeedInput(static () => Input.FeedKey(Key.Digit1, false));
            for (var end = _gameTime + 2; _gameTime < end && target.VLife >= life;) Step();
            if (target.VLife < life) break;
            Check($"one of {maxAttacks} aimed Cleaves hits", attacks < maxAttacks);
        }
        SaveStation("Cleave hits");
    }

    /// <summary>Runs to the next enemy with the normal attack, and stops the hero before he attacks again.</summary>
    private GSprite ApproachEnemy()
    {
        GSprite? target = null;
        WaitFor("an enemy in melee range", () =>
        {
            target = Global.Data.GameScene!.SelectedSprite;
            if (target is { VLife: > 0 } && Global.GetTwoPointDistance(target.Coordinate, Leader.Coordinate) < MeleeRange) return true;
            if (Leader.Action == GActions.Stand) Press(Key.Space);
            return false;
        }, 0);
        Hold(Key.S, 0.05);
        return target!;
    }

    private static Vector2 PixelOf(GSprite sprite)
    {
        var pixel = Global.MainCamera!.WorldToScreen(sprite.CurrTrans!.Position);
        return new Vector2(pixel.X, pixel.Y);
    }

    /// <summary>Takes off all weapons and turns automatic potions off, so that the hero is certain to lose against Old Tusker.</summary>
    private void UnequipSword()
    {
        ToggleAutoPotions();
        OpenHeroAndBag();
        PointAt(-52, 165);
        // More than once: if the bag holds a better sword, it is equipped in place of the one taken off.
        while (Role.GoodsDataList!.Find(IsEquippedWeapon) is { } weapon)
        {
            RightClick();
            WaitFor("the sword to be taken off", () => weapon.Using == 0, 0.5);
        }
        CloseHeroAndBag();

        static bool IsEquippedWeapon(GoodsData item)
        {
            var category = ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID)?.Categoriy;
            return item.Using > 0 && category is >= (int)ItemCategories.EquipWeaponMin and <= (int)ItemCategories.EquipWeaponMax;
        }
    }

    private void DieAndRevive()
    {
        for (var end = _gameTime + 90; !IsOpen(UIDefine.Die); Step())
            if (_gameTime > end) throw new TourException("Old Tusker did not defeat the hero within 90 s");
        for (var i = 0; i < 40; i++) Step();
        Press(Key.Enter);
        WaitFor("the hero to revive", static () => Leader.VLife > 0 && !IsOpen(UIDefine.Die), 1);
        SaveStation("revived at the gate");
        ToggleAutoPotions();
    }

    private void EquipNewSword()
    {
        OpenHeroAndBag();
        var sword = Role.GoodsDataList!.Find(static item => item.GoodsID == NewSwordGoods)
            ?? throw new TourException("the bag does not hold the sword of the smith's reward");
        PointAtGoods(sword);
        SaveStation("better sword");
        RightClick();
        WaitFor("the new sword to be equipped", () => sword.Using > 0, 0.5);
        SaveStation("better sword equipped");
        CloseHeroAndBag();
    }

    private void OpenHeroAndBag()
    {
        Press(Key.C);
        Press(Key.B);
        WaitFor("the hero window and the bag", static () => IsOpen(UIDefine.eCharactor) && IsOpen(UIDefine.eBackPack), 0.5);
    }

    private void CloseHeroAndBag()
    {
        Press(Key.Escape);
        Press(Key.Escape);
    }

    /// <summary>Points at an item in the open bag.</summary>
    private void PointAtGoods(GoodsData item) => PointAt(51 + item.BagIndex % 8 * 50, 171 - item.BagIndex / 8 * 50);

    /// <summary>Switches the option to drink potions automatically.</summary>
    private void ToggleAutoPotions()
    {
        OpenOptions();
        ClickAt(-30, 172);
        ClickAt(-218, 96);
        Press(Key.Escape);
    }

    /// <summary>Mounts the young boar from Old Tusker's reward.</summary>
    private void Ride()
    {
        CloseIfOpen(UIDefine.eNPCDoingTaskPart);
        Press(Key.B);
        var boar = Role.GoodsDataList!.Find(static item => item.GoodsID == YoungTuskerGoods)
            ?? throw new TourException("the bag does not hold the young boar of Old Tusker's reward");
        PointAtGoods(boar);
        SaveStation("mount in the bag");
        RightClick();
        WaitFor("the hero to mount the boar", static () => Role.HorseDbID > 0, 0.5);
        CloseIfOpen(UIDefine.eBackPack);
        Hold(Key.S, 1);
        SaveStation("riding");
    }
}

using System.Collections.Concurrent;
using System.Numerics;

namespace Dawnmere.Play;

/// <summary>From the first fight to the fourth level.</summary>
internal sealed partial class Tour
{
    private const int DodgeDistance = 300, Cleave = 101, OldTusker = 111, Smith = 203, SecondSword = 2021, YoungTusker = 6001;

    /// <summary>Of a sword.</summary>
    private const int MeleeRange = 230;

    /// <summary>What glows on the ground before a great blow has this number, and its radius in centimetres on top.</summary>
    private const int TelegraphDecoBase = 9000;

    /// <summary>In seconds of the game, until the story must have gone on.</summary>
    private const double StoryTimeout = 600;

    private readonly ConcurrentQueue<DecorationData> _telegraphs = [];

    private static RoleData Role => Global.Data.roleData!;

    private void PlayToLevelFour()
    {
        PlayStory("a lamp to light", static () => Leader.Action == GActions.Collect);
        SaveStation("lighting a lamp");
        PlayStory("the first foe", static () => ObjectsManager.SpriteList.Values.Any(static sprite => sprite.SpriteType == GSpriteTypes.Monster && sprite.VLife < sprite.VLifeMax));
        SaveStation("fight");
        PlayStory("the first victory", static () => Global.GetTaskDataByID(1005) is { DoingTaskVal1: > 0 });
        SaveStation("victory");
        PlayStory("the second level", static () => Role.Level > 1);
        LearnCleave();
        PlayStory("pigs in the wheat", static () => Global.GetTaskDataByID(1009) is { DoingTaskVal1: > 0 });
        ShowAimedCleave();
        PlayStory("the smith's reward", static () => Role.CompletedMainTaskID >= 1012);
        SaveStation("the smith's reward");
        ShowRecipes();
        UnequipSword();
        PlayStory("Old Tusker", static () => Find(OldTusker) is { } boar && boar.VLife < boar.VLifeMax);
        SaveStation("Old Tusker");
        DieAndRevive();
        EquipNewSword();
        PlayStory("the victory over Old Tusker", static () => Global.GetTaskDataByID(1013) is { DoingTaskVal1: > 0 });
        SaveStation("Old Tusker falls");
        PlayStory("his reward", static () => Role.CompletedMainTaskID >= 1013);
        Check("the hero has the fourth level", Role.Level >= 4);
        ShowActivities();
        Ride();
    }

    /// <summary>Clicks the first quest of the list again and again: the hero goes there by himself, fights by himself, and the player only answers.</summary>
    private void PlayStory(string what, Func<bool> isThere)
    {
        var end = _gameTime + StoryTimeout;
        var nextClick = 0.0;
        for (; !IsInWorld || !isThere(); Step())
        {
            if (_gameTime > end) throw new TimeoutException($"{what} does not come: {StateText}");
            DodgeTelegraph();
            if (IsOpen(UIDefine.Die) || IsOpen(UIDefine.eNPCDoingTaskPart)) Press(Key.Enter);
            else if (_gameTime > nextClick && IsInWorld && !Global.IsAutoFighting() && Global.Data.AutoRoadItemsList == null && Leader.Action == GActions.Stand)
            {
                var unit = Screen.WindowHeight / 720f;
                // A quest leads to a boss or elite, but starts no auto-fight.
                if (Global.Data.GameScene!.Targets.QuestTarget is { IsEliteOrBoss: true }) Press(Key.Z);
                else Click(new Vector3(Screen.WindowWidth - 129 * unit, 467 * unit, 0));
                nextClick = _gameTime + 2;
            }
        }
    }

    /// <summary>Nobody beats Old Tusker who stands where the ground glows. After a short step the hero fights on by himself.</summary>
    private void DodgeTelegraph()
    {
        while (_telegraphs.TryPeek(out var first) && Global.GetCorrectLocalTime() > first.StartTicks + first.MaxLiveTicks) _telegraphs.TryDequeue(out _);
        if (_telegraphs.IsEmpty || !IsInWorld || !Global.IsAutoFighting() || Leader.VLife <= 0 || Room(Leader.Coordinate) > 0)
            return;
        var right = Global.MainCamera!.Transform.Right;
        var ways = new[] { (Key.D, right.X, right.Z), (Key.A, -right.X, -right.Z), (Key.W, -right.Z, right.X), (Key.S, right.Z, -right.X) };
        Hold(ways.MaxBy(way => Room(new Point(Leader.cx + (int)(way.Item2 * DodgeDistance), Leader.cy + (int)(way.Item3 * DodgeDistance)))).Item1, 0.7);

        double Room(Point place) => _telegraphs.Min(circle => Global.GetTwoPointDistance(place, new Point(circle.PosX, circle.PosY)) - (circle.DecoID - TelegraphDecoBase));
    }

    /// <summary>For whoever reads why the tour has stopped.</summary>
    private static string StateText => $"level {Role.Level}, quests {Role.CompletedMainTaskID} done and "
        + $"{string.Join(' ', Role.TaskDataList?.Select(static quest => $"{quest.DoingTaskID}:{quest.DoingTaskVal1}") ?? [])} "
        + $"begun, land {Role.MapCode} at {Global.Data.GameScene?.Leader?.Coordinate}, "
        + $"{Global.Data.GameScene?.Leader?.Action}, windows {string.Join(' ', UIManager.Instance.AllPanels.Select(static panel => panel.GetPanelId()))}";

    private static bool IsInWorld => Global.Data is { PlayGame: true, WaitingForMapChange: false, GameScene.Leader: not null } && !IsOpen(UIDefine.eLoadingMap);

    private static GSprite? Find(int monster) => ObjectsManager.SpriteList.Values.FirstOrDefault(sprite => sprite.ExtensionID == monster && sprite.VLife > 0);

    /// <summary>The smith has a quest too: what else he does stands behind a button.</summary>
    private void ShowRecipes()
    {
        CloseIfOpen(UIDefine.eNPCDoingTaskPart);
        TalkTo(Smith);
        if (IsOpen(UIDefine.eNPCDoingTaskPart)) ClickAt(-342, -223);
        Wait("what else the smith can do", static () => IsOpen(UIDefine.eNPCDialogPart), 0.5);
        ClickAt(-226, -165);
        Wait("his recipes", static () => IsOpen(UIDefine.eHeChengPart), 0.5);
        SaveStation("recipes");
        Press(Key.Escape);
    }

    private void LearnCleave()
    {
        Press(Key.Digit1);
        Wait("the lesson", static () => Global.GetSkillDataByID(Cleave) != null, 0.5);
        SaveStation("a skill is learned");
        Press(Key.K);
        Wait("the skills", static () => IsOpen(UIDefine.eSkillPart), 0.5);
        SaveStation("skills");
        Press(Key.Escape);
    }

    /// <summary>Runs up to a foe, aims at him and strikes all who stand before the hero. Foes walk about: the first blow may miss.</summary>
    private void ShowAimedCleave()
    {
        for (var blows = 1; ; blows++)
        {
            Wait("the strength for another blow", static () => !CooldownManager.SkillCoolDown(Cleave), 0);
            var foe = ApproachEnemy();
            var life = foe.VLife;
            FeedInput(static () => Input.FeedKey(Key.Digit1, true));
            for (var i = 0; i < 25; i++) FeedInput(() =>
            {
                // It may fall meanwhile.
                if (foe.CurrTrans.Exists()) Input.FeedPointer(PixelOf(foe));
            });
            if (blows == 1) SaveStation("a blow is aimed");
            FeedInput(static () => Input.FeedKey(Key.Digit1, false));
            for (var end = _gameTime + 2; _gameTime < end && foe.VLife >= life;) Step();
            if (foe.VLife < life) break;
            Check("one of five wide blows hits", blows < 5);
        }
        SaveStation("a wide blow");
    }

    /// <summary>The first plain blow leads there; the hero stops before he strikes another.</summary>
    private GSprite ApproachEnemy()
    {
        GSprite? foe = null;
        Wait("a foe within reach", () =>
        {
            foe = Global.Data.GameScene!.SelectedSprite;
            if (foe is { VLife: > 0 } && Global.GetTwoPointDistance(foe.Coordinate, Leader.Coordinate) < MeleeRange) return true;
            if (Leader.Action == GActions.Stand) Press(Key.Space);
            return false;
        }, 0);
        Hold(Key.S, 0.05);
        return foe!;
    }

    private static Vector2 PixelOf(GSprite sprite) => Global.MainCamera!.WorldToScreen(sprite.CurrTrans!.Position) is var pixel ? new Vector2(pixel.X, pixel.Y) : default;

    /// <summary>Whoever meets Old Tusker without a sword and forgets to drink falls, however the blows fall.</summary>
    private void UnequipSword()
    {
        ToggleAutoPotions();
        OpenHeroAndBag();
        PointAt(-52, 165);
        // While the bag has a better one, that takes its place first.
        while (Role.GoodsDataList!.Find(static item => item.Using > 0
            && ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID) is { Categoriy: >= (int)ItemCategories.EquipWeaponMin and <= (int)ItemCategories.EquipWeaponMax }) is { } worn)
        {
            RightClick();
            Wait("that the sword is laid down", () => worn.Using == 0, 0.5);
        }
        CloseHeroAndBag();
    }

    private void DieAndRevive()
    {
        for (var end = _gameTime + 90; !IsOpen(UIDefine.Die); Step())
            if (_gameTime > end) throw new TimeoutException("Old Tusker does not win");
        for (var i = 0; i < 40; i++) Step();
        Press(Key.Enter);
        Wait("that the hero wakes", static () => Leader.VLife > 0 && !IsOpen(UIDefine.Die), 1);
        SaveStation("awake at the gate");
        ToggleAutoPotions();
    }

    private void EquipNewSword()
    {
        OpenHeroAndBag();
        var sword = Role.GoodsDataList!.Find(static item => item.GoodsID == SecondSword) ?? throw new TimeoutException("the smith has given no sword");
        PointAtGoods(sword);
        SaveStation("a better sword");
        RightClick();
        Wait("that it is worn", () => sword.Using > 0, 0.5);
        SaveStation("a better sword in the hand");
        CloseHeroAndBag();
    }

    private void OpenHeroAndBag()
    {
        Press(Key.C);
        Press(Key.B);
        Wait("the hero's window and the bag", static () => IsOpen(UIDefine.eCharactor) && IsOpen(UIDefine.eBackPack), 0.5);
    }

    private void CloseHeroAndBag()
    {
        Press(Key.Escape);
        Press(Key.Escape);
    }

    private void PointAtGoods(GoodsData item) => PointAt(51 + item.BagIndex % 8 * 50, 171 - item.BagIndex / 8 * 50);

    /// <summary>Whether potions are drunk without being asked for.</summary>
    private void ToggleAutoPotions()
    {
        OpenOptions();
        ClickAt(-30, 172);
        ClickAt(-218, 96);
        Press(Key.Escape);
    }

    /// <summary>Old Tusker's young one carries whoever has won.</summary>
    private void Ride()
    {
        CloseIfOpen(UIDefine.eNPCDoingTaskPart);
        Press(Key.B);
        var boar = Role.GoodsDataList!.Find(static item => item.GoodsID == YoungTusker) ?? throw new TimeoutException("there is no young boar");
        PointAtGoods(boar);
        SaveStation("a boar to ride");
        RightClick();
        Wait("that the boar carries the hero", static () => Role.HorseDbID > 0, 0.5);
        CloseIfOpen(UIDefine.eBackPack);
        Hold(Key.S, 1);
        SaveStation("riding");
    }
}

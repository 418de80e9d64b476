using System.Collections.Concurrent;
using System.Numerics;

namespace Dawnmere.Play;

/// <summary>From the first fight to the fourth level.</summary>
internal sealed partial class Tour
{
    private const int Stride = 300, Cleave = 101, OldTusker = 111, Smith = 203, SecondSword = 2021, YoungTusker = 6001;

    /// <summary>Of a sword.</summary>
    private const int Reach = 230;

    /// <summary>What glows on the ground before a great blow has this number, and its radius in centimetres on top.</summary>
    private const int Circle = 9000;

    /// <summary>In seconds of the game, until the story must have gone on.</summary>
    private const double StoryPatience = 600;

    private readonly ConcurrentQueue<DecorationData> _circles = [];

    private static RoleData Role => Global.Data.roleData!;

    private void GrowUp()
    {
        PlayStory("a lamp to light", static () => Leader.Action == GActions.Collect);
        Station("lighting a lamp");
        PlayStory("the first foe", static () => ObjectsManager.SpriteList.Values.Any(static sprite => sprite.SpriteType == GSpriteTypes.Monster && sprite.VLife < sprite.VLifeMax));
        Station("fight");
        PlayStory("the first victory", static () => Global.GetTaskDataByID(1005) is { DoingTaskVal1: > 0 });
        Station("victory");
        PlayStory("the second level", static () => Role.Level > 1);
        LearnToCleave();
        PlayStory("pigs in the wheat", static () => Global.GetTaskDataByID(1009) is { DoingTaskVal1: > 0 });
        StrikeMany();
        PlayStory("the smith's reward", static () => Role.CompletedMainTaskID >= 1012);
        Station("the smith's reward");
        LookAtRecipes();
        LayDownSword();
        PlayStory("Old Tusker", static () => Find(OldTusker) is { } boar && boar.VLife < boar.VLifeMax);
        Station("Old Tusker");
        FallAndRise();
        WearTheNewSword();
        PlayStory("the victory over Old Tusker", static () => Global.GetTaskDataByID(1013) is { DoingTaskVal1: > 0 });
        Station("Old Tusker falls");
        PlayStory("his reward", static () => Role.CompletedMainTaskID >= 1013);
        Check("the hero has the fourth level", Role.Level >= 4);
        LookAtOccasions();
        Ride();
    }

    /// <summary>Clicks the first quest of the list again and again: the hero goes there by himself, fights by himself, and the player only answers.</summary>
    private void PlayStory(string what, Func<bool> isThere)
    {
        var end = _now + StoryPatience;
        var nextClick = 0.0;
        for (; !IsInWorld || !isThere(); Step())
        {
            if (_now > end) throw new TimeoutException($"{what} does not come: {Where}");
            StepAside();
            if (Open(UIDefine.Die) || Open(UIDefine.eNPCDoingTaskPart)) Press(Key.Enter);
            else if (_now > nextClick && IsInWorld && !Global.IsAutoFighting() && Global.Data.AutoRoadItemsList == null && Leader.Action == GActions.Stand)
            {
                var unit = Screen.WindowHeight / 720f;
                Click(new Vector3(Screen.WindowWidth - 129 * unit, 467 * unit, 0));
                nextClick = _now + 2;
            }
        }
    }

    /// <summary>Nobody beats Old Tusker who stands where the ground glows. After a short step the hero fights on by himself.</summary>
    private void StepAside()
    {
        while (_circles.TryPeek(out var first) && Global.GetCorrectLocalTime() > first.StartTicks + first.MaxLiveTicks) _circles.TryDequeue(out _);
        if (_circles.IsEmpty || !IsInWorld || !Global.IsAutoFighting() || Leader.VLife <= 0 || Room(Leader.Coordinate) > 0)
            return;
        var right = Global.MainCamera!.Transform.Right;
        var ways = new[] { (Key.D, right.X, right.Z), (Key.A, -right.X, -right.Z), (Key.W, -right.Z, right.X), (Key.S, right.Z, -right.X) };
        Hold(ways.MaxBy(way => Room(new Point(Leader.cx + (int)(way.Item2 * Stride), Leader.cy + (int)(way.Item3 * Stride)))).Item1, 0.7);

        double Room(Point place) => _circles.Min(circle => Global.GetTwoPointDistance(place, new Point(circle.PosX, circle.PosY)) - (circle.DecoID - Circle));
    }

    /// <summary>For whoever reads why the tour has stopped.</summary>
    private static string Where => $"level {Role.Level}, quests {Role.CompletedMainTaskID} done and "
        + $"{string.Join(' ', Role.TaskDataList?.Select(static quest => $"{quest.DoingTaskID}:{quest.DoingTaskVal1}") ?? [])} "
        + $"begun, land {Role.MapCode} at {Global.Data.GameScene?.Leader?.Coordinate}, "
        + $"{Global.Data.GameScene?.Leader?.Action}, windows {string.Join(' ', UIManager.Instance.AllPanels.Select(static panel => panel.GetPanelId()))}";

    private static bool IsInWorld => Global.Data is { PlayGame: true, WaitingForMapChange: false, GameScene.Leader: not null } && !Open(UIDefine.eLoadingMap);

    private static GSprite? Find(int monster) => ObjectsManager.SpriteList.Values.FirstOrDefault(sprite => sprite.ExtensionID == monster && sprite.VLife > 0);

    /// <summary>The smith has a quest too: what else he does stands behind a button.</summary>
    private void LookAtRecipes()
    {
        PutAway(UIDefine.eNPCDoingTaskPart);
        TalkTo(Smith);
        if (Open(UIDefine.eNPCDoingTaskPart)) ClickAt(-342, -223);
        Wait("what else the smith can do", static () => Open(UIDefine.eNPCDialogPart), 0.5);
        ClickAt(-226, -165);
        Wait("his recipes", static () => Open(UIDefine.eHeChengPart), 0.5);
        Station("recipes");
        Press(Key.Escape);
    }

    private void LearnToCleave()
    {
        Press(Key.Digit1);
        Wait("the lesson", static () => Global.GetSkillDataByID(Cleave) != null, 0.5);
        Station("a skill is learned");
        Press(Key.K);
        Wait("the skills", static () => Open(UIDefine.eSkillPart), 0.5);
        Station("skills");
        Press(Key.Escape);
    }

    /// <summary>Runs up to a foe, aims at him and strikes all who stand before the hero. Foes walk about: the first blow may miss.</summary>
    private void StrikeMany()
    {
        for (var blows = 1; ; blows++)
        {
            Wait("the strength for another blow", static () => !CooldownManager.SkillCoolDown(Cleave), 0);
            var foe = RunUpToFoe();
            var life = foe.VLife;
            Feed(static () => Input.FeedKey(Key.Digit1, true));
            for (var i = 0; i < 25; i++) Feed(() =>
            {
                // It may fall meanwhile.
                if (foe.CurrTrans.Exists()) Input.FeedPointer(PixelOf(foe));
            });
            if (blows == 1) Station("a blow is aimed");
            Feed(static () => Input.FeedKey(Key.Digit1, false));
            for (var end = _now + 2; _now < end && foe.VLife >= life;) Step();
            if (foe.VLife < life) break;
            Check("one of five wide blows hits", blows < 5);
        }
        Station("a wide blow");
    }

    /// <summary>The first plain blow leads there; the hero stops before he strikes another.</summary>
    private GSprite RunUpToFoe()
    {
        GSprite? foe = null;
        Wait("a foe within reach", () =>
        {
            foe = Global.Data.GameScene!.SelectedSprite;
            if (foe is { VLife: > 0 } && Global.GetTwoPointDistance(foe.Coordinate, Leader.Coordinate) < Reach) return true;
            if (Leader.Action == GActions.Stand) Press(Key.Space);
            return false;
        }, 0);
        Hold(Key.S, 0.05);
        return foe!;
    }

    private static Vector2 PixelOf(GSprite sprite) => Global.MainCamera!.WorldToScreen(sprite.CurrTrans!.Position) is var pixel ? new Vector2(pixel.X, pixel.Y) : default;

    /// <summary>Whoever meets Old Tusker without a sword and forgets to drink falls, however the blows fall.</summary>
    private void LayDownSword()
    {
        SwitchDrinking();
        OpenBelongings();
        PointAt(-52, 165);
        // While the bag has a better one, that takes its place first.
        while (Role.GoodsDataList!.Find(static item => item.Using > 0
            && ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID) is { Categoriy: >= (int)ItemCategories.EquipWeaponMin and <= (int)ItemCategories.EquipWeaponMax }) is { } worn)
        {
            RightClick();
            Wait("that the sword is laid down", () => worn.Using == 0, 0.5);
        }
        CloseBelongings();
    }

    private void FallAndRise()
    {
        for (var end = _now + 90; !Open(UIDefine.Die); Step())
            if (_now > end) throw new TimeoutException("Old Tusker does not win");
        for (var i = 0; i < 40; i++) Step();
        Press(Key.Enter);
        Wait("that the hero wakes", static () => Leader.VLife > 0 && !Open(UIDefine.Die), 1);
        Station("awake at the gate");
        SwitchDrinking();
    }

    private void WearTheNewSword()
    {
        OpenBelongings();
        var sword = Role.GoodsDataList!.Find(static item => item.GoodsID == SecondSword) ?? throw new TimeoutException("the smith has given no sword");
        PointAtBelonging(sword);
        Station("a better sword");
        RightClick();
        Wait("that it is worn", () => sword.Using > 0, 0.5);
        Station("a better sword in the hand");
        CloseBelongings();
    }

    private void OpenBelongings()
    {
        Press(Key.C);
        Press(Key.B);
        Wait("the hero's window and the bag", static () => Open(UIDefine.eCharactor) && Open(UIDefine.eBackPack), 0.5);
    }

    private void CloseBelongings()
    {
        Press(Key.Escape);
        Press(Key.Escape);
    }

    private void PointAtBelonging(GoodsData item) => PointAt(51 + item.BagIndex % 8 * 50, 171 - item.BagIndex / 8 * 50);

    /// <summary>Whether potions are drunk without being asked for.</summary>
    private void SwitchDrinking()
    {
        OpenOptions();
        ClickAt(-30, 172);
        ClickAt(-218, 96);
        Press(Key.Escape);
    }

    /// <summary>Old Tusker's young one carries whoever has won.</summary>
    private void Ride()
    {
        PutAway(UIDefine.eNPCDoingTaskPart);
        Press(Key.B);
        var boar = Role.GoodsDataList!.Find(static item => item.GoodsID == YoungTusker) ?? throw new TimeoutException("there is no young boar");
        PointAtBelonging(boar);
        Station("a boar to ride");
        RightClick();
        Wait("that the boar carries the hero", static () => Role.HorseDbID > 0, 0.5);
        PutAway(UIDefine.eBackPack);
        Hold(Key.S, 1);
        Station("riding");
    }
}

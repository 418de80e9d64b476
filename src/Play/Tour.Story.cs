using System.Numerics;

namespace Dawnmere.Play;

/// <summary>From the first fight to the fourth level.</summary>
internal sealed partial class Tour
{
    private const int Cleave = 101, OldTusker = 111, Smith = 203, FirstSword = 2001, SecondSword = 2021, YoungTusker = 6001;

    /// <summary>In seconds of the game, until the story must have gone on.</summary>
    private const double StoryPatience = 600;

    private static RoleData Role => Global.Data.roleData!;

    private void GrowUp()
    {
        Fight();
        TakeGoods();
        FightByItself();
        PlayStory("a lamp to light", static () => Leader.Action == GActions.Collect);
        Station("lighting a lamp");
        PlayStory("the second level", static () => Role.Level > 1);
        LearnToCleave();
        PlayStory("pigs in the wheat", static () => Global.GetTaskDataByID(1009) is { DoingTaskVal1: > 0 });
        StrikeMany();
        PlayStory("the smith's reward", static () => Role.CompletedMainTaskID >= 1012);
        Station("the smith's reward");
        LookAtRecipes();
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
        for (var time = 0.0; !IsInWorld || !isThere(); time += FrameTime)
        {
            if (time > StoryPatience) throw new TimeoutException($"{what} does not come: the last quest is {Role.CompletedMainTaskID}, the level {Role.Level}");
            if (Open(UIDefine.Die) || Open(UIDefine.eNPCDoingTaskPart)) Press(Key.Enter);
            else if (IsInWorld && !Global.IsAutoFighting() && Global.Data.AutoRoadItemsList == null && Leader.Action == GActions.Stand)
            {
                var unit = Screen.WindowHeight / 720f;
                Click(new Vector3(Screen.WindowWidth - 129 * unit, 467 * unit, 0));
                for (var i = 0; i < 60; i++) Step();
                time += 1;
            }
            Step();
        }
    }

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

    /// <summary>Takes over from the automatic fight, aims at a foe and strikes all who stand before the hero. Foes walk about: the first blow may miss.</summary>
    private void StrikeMany()
    {
        Hold(Key.S, 0.1);
        for (var blows = 1; ; blows++)
        {
            Wait("the strength for another blow", static () => !CooldownManager.SkillCoolDown(Cleave), 0);
            var foe = ObjectsManager.SpriteList.Values.Where(static sprite => sprite.VLife > 0 && Global.Data.GameScene!.IsFoe(sprite)).MinBy(static sprite => Global.GetTwoPointDistance(sprite.Coordinate, Leader.Coordinate))!;
            GoTo(foe.cx, foe.cy);
            var life = foe.VLife;
            Feed(static () => Input.FeedKey(Key.Digit1, true));
            for (var i = 0; i < 25; i++) Feed(() =>
            {
                // It may fall meanwhile.
                if (foe.CurrTrans.Exists()) Input.FeedPointer(PixelOf(foe));
            });
            if (blows == 1) Station("a blow is aimed");
            Feed(static () => Input.FeedKey(Key.Digit1, false));
            for (var time = 0.0; time < 2 && foe.VLife >= life; time += FrameTime) Step();
            if (foe.VLife < life) break;
            Check("one of five wide blows hits", blows < 5);
        }
        Station("a wide blow");
    }

    private static Vector2 PixelOf(GSprite sprite) => Global.MainCamera!.WorldToScreen(sprite.CurrTrans!.Position) is var pixel ? new Vector2(pixel.X, pixel.Y) : default;

    /// <summary>Whoever fights without a sword and forgets to drink falls, and wakes at the gate.</summary>
    private void FallAndRise()
    {
        SwitchDrinking();
        var sword = Role.GoodsDataList!.Find(static item => item.GoodsID == FirstSword)!;
        OpenBelongings();
        PointAt(-52, 165);
        RightClick();
        Wait("that the hands are empty", () => sword.Using == 0, 0);
        CloseBelongings();
        for (var time = 0.0; !Open(UIDefine.Die); time += FrameTime)
            if (time > 6 * Patience) throw new TimeoutException("Old Tusker does not win");
            else Step();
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
        ClickAt(-218, 86);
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

    /// <summary>Goes to the weakest monster and strikes it until it falls.</summary>
    private void Fight()
    {
        var foe = ObjectsManager.SpriteList.Values.Where(Global.Data.GameScene!.IsFoe).MinBy(static sprite => sprite.ExtensionID)
            ?? throw new TimeoutException("there is nobody to fight");
        GoTo(foe.cx, foe.cy - 300);
        Press(Key.Tab);
        Press(Key.Space);
        Wait("the first blow", static () => ObjectsManager.SpriteList.Values.Any(static sprite => sprite.SpriteType == GSpriteTypes.Monster && sprite.VLife < sprite.VLifeMax), 0);
        Station("fight");
        var before = Role.Experience;
        Wait("the victory", () => Role.Experience > before, 0.5);
        Station("victory");
    }

    /// <summary>Not every monster leaves something: the hero fights until one does, and picks it up.</summary>
    private void TakeGoods()
    {
        for (var fights = 0; GoodsAround == 0; fights++)
        {
            if (fights == 12) throw new TimeoutException("nothing ever falls");
            var before = Role.Experience;
            Press(Key.Tab);
            Press(Key.Space);
            Wait("the next victory", () => Role.Experience != before, 0.5);
        }
        // Whoever stands on them takes them at once.
        var count = GoodsAround;
        Station("goods on the ground");
        Press(Key.F);
        Wait("the goods in the bag", () => GoodsAround < count, 0.3);
        Station("goods fly to the bag");
    }

    private static int GoodsAround => ObjectsManager.ObjectDict.Values.Count(static thing => thing is GGoodsPack && Global.InCircle(thing.Coordinate, Leader.Coordinate, 600));

    /// <summary>The hero fights by himself until he has won twice, and stops as soon as the player steers.</summary>
    private void FightByItself()
    {
        var gains = 0;
        var last = Role.Experience;
        Press(Key.Z);
        Wait("the automatic fight", Global.IsAutoFighting, 1.5);
        Station("automatic fight");
        Wait("two victories", () =>
        {
            if (Role.Experience != last) gains++;
            last = Role.Experience;
            return gains >= 2;
        }, 1);
        Station("after the automatic fight");
        Hold(Key.S, 0.3);
        Check("the player takes over", !Global.IsAutoFighting());
    }
}

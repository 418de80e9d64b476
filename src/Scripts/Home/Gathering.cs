using Dawnmere.Scripts.Net;
using Dawnmere.Scripts.Quests;

namespace Dawnmere.Scripts.Home;

/// <summary>Gathers plants, lights lamps and loots the corpses of bosses, with a progress bar. Moving or being hit interrupts it.</summary>
public sealed class Gathering : Behaviour
{
    private const double Duration = 2;

    /// <summary>In centimetres: how much larger the radius of a corpse is than that of the living boss.</summary>
    private const int CorpseMargin = 100;

    /// <summary>In centimetres: how far in front of a corpse the hero stops. He can still reach it from the next free position if another
    /// player stands there.</summary>
    private const int CorpseDistance = 20;

    private static Work? _work;

    /// <summary>The plant that the hero gathers or walks to: its role ID and its kind (the monster ID).</summary>
    private static (int Sprite, int Kind)? _targetPlant;

    public SceneObject Panel = null!;
    public UILabel Text = null!;
    public GImgProgressBar Progress = null!;

    public static bool IsBusy => _work is { IsActive: true };

    /// <summary>Whether gathering, lighting or looting this sprite has an effect now.</summary>
    public static bool CanGather(GSprite sprite) => !ArrivalAction.HasNoEffect(sprite)
        && (IsCorpse(sprite) || IsPlant(sprite) ? sprite.VLife > 0 : ArrivalAction.For(sprite).Action == ExtActionTypes.EXTACTION_CAIJI);

    /// <summary>Whether another player already stands at the plant.</summary>
    public static bool IsOccupied(GSprite plant)
    {
        foreach (var other in ObjectsManager.SpriteList.Values)
            if (other is { SpriteType: GSpriteTypes.Other, VLife: > 0 }
                && Global.InCircle(other.Coordinate, plant.Coordinate, ArrivalAction.InteractionRange))
                return true;
        return false;
    }

    /// <summary>Whether the sprite is the corpse of a boss.</summary>
    public static bool IsCorpse(GSprite sprite) => sprite is { SpriteType: GSpriteTypes.FakeRole, FakeRoleType: FakeRoleTypes.DeadBody };

    /// <summary>Whether the hero can gather, light or loot the sprite from `here`. Large corpses are reached from their edge, so that he
    /// does not stand inside them.</summary>
    public static bool IsInReach(GSprite sprite, Point here) =>
        Global.InCircle(sprite.Coordinate, here, ArrivalAction.InteractionRange + RadiusOf(sprite));

    public static bool IsPlant(GSprite sprite) => sprite is { SpriteType: GSpriteTypes.Monster, MonsterType: MonsterTypes.CaiJi };

    /// <summary>The caption of the action. The monster table may replace the usual verb, for plants and for corpses: piglets, for example,
    /// are caught and not gathered.</summary>
    public static string PromptFor(GSprite sprite)
    {
        var caption = "点灯";
        if (IsCorpse(sprite)) caption = "搜索{0}";
        else if (IsPlant(sprite)) caption = "采集{0}";
        if (FindMonsterRow(sprite) is { CaiJiName: { Length: > 0 } specialCaption }) caption = specialCaption;
        return string.Format(Global.GetLang(caption), sprite.DisplayName);
    }

    /// <summary>Starts gathering. If the hero is too far away, he walks there first.</summary>
    /// <param name="hasArrived">Whether he has just walked there and cannot get closer.</param>
    public static void Begin(GSprite sprite, bool hasArrived = false)
    {
        if (IsBusy || !CanGather(sprite) || Global.Data.GameScene is not { Leader: { VLife: > 0 } leader } scene)
            return;
        // If auto-travel has led the hero to an area with many plants, he still has to walk to this one.
        hasArrived &= !IsPlant(sprite) || _targetPlant?.Sprite == sprite.RoleID;
        _targetPlant = IsPlant(sprite) ? (sprite.RoleID, sprite.ExtensionID) : null;
        if (IsInReach(sprite, leader.Coordinate))
        {
            if (!hasArrived && ArrivalAction.For(sprite) is { IsGathering: true } arrivalAction)
            {
                scene.Approach(leader, sprite, arrivalAction, arrivalAction.Range);
                return;
            }
            scene.MovementControl.StopSteering();
            scene.StopMoving(leader);
            SendRequest(TCPGameServerCmds.CMD_SPR_CAIJI_START, new Work(leader, sprite.RoleID, Stage.Requested));
            return;
        }
        var destination = RadiusOf(sprite) is > 0 and var radius
            ? GScene.GetAStepPoint(sprite.Coordinate, leader.Coordinate, radius + CorpseDistance) : sprite.Coordinate;
        // If the hero could not get close enough, do not start walking again at once.
        if (scene.AutoFindRoad(scene.MapCode, destination,
            new ArrivalAction(ExtActionTypes.EXTACTION_CAIJI, sprite.RoleID - GScene.FirstNpcID)) && !hasArrived)
            scene.ProcessAutoFindRoad();
    }

    /// <summary>Handles the server's answer to the start or the end of gathering. Ignored if the hero does something else by now.</summary>
    /// <param name="error">0 if the server accepted, else an error code.</param>
    internal static void OnServerReply(int sprite, int error)
    {
        if (_work is not { IsActive: true, Stage: not Stage.Working and var stage, Hero: var hero } work || work.SpriteID != sprite)
            return;
        _work = null;
        var target = ObjectsManager.FindSprite(sprite);
        if (error is not (0 or StdErrorCode.Error_Goods_Not_Find)) ServerCommands.ShowError(error);
        // Gathered, or another player took it: go to the next one.
        else if (error != 0 || stage == Stage.Finished) QuestLog.GatherNext(target?.ExtensionID ?? 0);
        else
        {
            if (target != null) hero.Rotation = Global.FromToRotation(hero.Coordinate, target.Coordinate, hero.Rotation);
            hero.Action = GActions.Collect;
            _work = new Work(hero, sprite, Stage.Working);
        }
    }

    /// <summary>Returns the row of the monster table for a plant, or for the boss that left this corpse; null if there is none.</summary>
    private static MonsterVO? FindMonsterRow(GSprite sprite)
    {
        var id = IsPlant(sprite) ? sprite.ExtensionID : 0;
        if (IsCorpse(sprite)) id = Global.Data.FakeRoles.GetValueOrDefault(sprite.FakeRoleID)?.BossID ?? 0;
        return ConfigMonsters.GetMonsterXmlNodeByID(id);
    }

    /// <summary>Radius of a corpse in centimetres; 0 for everything else.</summary>
    private static int RadiusOf(GSprite sprite) =>
        IsCorpse(sprite) ? CorpseMargin + (int)(FindMonsterRow(sprite)?.CollideSize.Z * 50 ?? 0) : 0;

    private static void Stop()
    {
        _work = null;
        if (Global.Data.GameScene?.Leader is { Action: GActions.Collect } leader) leader.Action = GActions.Stand;
    }

    /// <summary>Called when the hero is hit while gathering. He fights back and then continues.</summary>
    internal static void OnHit()
    {
        var spriteID = _work?.SpriteID ?? 0;
        var kind = ObjectsManager.FindSprite(spriteID)?.ExtensionID ?? 0;
        Stop();
        if (Global.Data.GameScene is { Targets.LastAttacker: { } attacker } scene) scene.AutoRetaliation.Start(attacker, () =>
        {
            if (ObjectsManager.FindSprite(spriteID) is { } target && CanGather(target)) Begin(target);
            else QuestLog.GatherNext(kind);
        });
    }

    protected override void OnUpdate()
    {
        CheckTargetPlant();
        if (!IsBusy) _work = null;
        if (_work is { Stage: Stage.Working } finished && GameTime.Time >= finished.StartedAt + Duration)
        {
            Stop();
            SendRequest(TCPGameServerCmds.CMD_SPR_CAIJI_FINISH, new Work(finished.Hero, finished.SpriteID, Stage.Finished));
        }
        var current = _work is { Stage: Stage.Working } ? _work : null;
        Progress.Percent = current == null ? 0 : (GameTime.Time - current.StartedAt) / Duration;
        Panel.SetActive(current != null);
        if (current != null && ObjectsManager.FindSprite(current.SpriteID) is { } target) Text.text = PromptFor(target);
    }

    protected override void OnDestroyed()
    {
        _work = null;
        _targetPlant = null;
    }

    /// <summary>If another player has taken the plant, sends the hero to the next one, unless he does something else by now.</summary>
    private static void CheckTargetPlant()
    {
        if (_targetPlant is not { } target || ObjectsManager.FindSprite(target.Sprite) is { VLife: > 0 })
            return;
        // When the hero has gathered the plant himself, OnServerReply sends him to the next one.
        var isGatheringIt = _work is { Stage: not Stage.Finished } work && work.SpriteID == target.Sprite;
        var isStillWanted = isGatheringIt || IsWalkingTo(target.Sprite);
        _targetPlant = null;
        if (!isStillWanted)
            return;
        Stop();
        QuestLog.GatherNext(target.Kind);
    }

    private static bool IsWalkingTo(int sprite) =>
        Global.Data.AutoTravel is { ArrivalAction: { Action: ExtActionTypes.EXTACTION_CAIJI, TargetID: var plant } } autoTravel
            && plant == sprite - GScene.FirstNpcID
        && (autoTravel.Legs != null || StoryBoard.ContainStoryBoard(Global.Data.RoleID));

    private static void SendRequest(TCPGameServerCmds command, Work work)
    {
        _work = work;
        GameInstance.Game.Send(command, $"{work.Hero.RoleID}:{work.SpriteID}", inWorld: true);
    }

    /// <summary>Start requested, in progress, or end reported and not yet confirmed.</summary>
    private enum Stage { Requested, Working, Finished }

    private sealed record Work(GSprite Hero, int SpriteID, Stage Stage)
    {
        private readonly long _startActionTicks = Hero.LastActionTicks;

        public double StartedAt { get; } = GameTime.Time;

        /// <summary>False once the hero moves, attacks or dies.</summary>
        public bool IsActive => Hero == Global.Data.GameScene?.Leader && Hero.VLife > 0
            && (Stage == Stage.Working ? Hero.Action == GActions.Collect
            : Hero.Action is not (GActions.Walk or GActions.Run or GActions.Magic) || Hero.LastActionTicks == _startActionTicks);
    }
}

using Dawnmere.Scripts.Net;
using Dawnmere.Scripts.Quests;

namespace Dawnmere.Scripts.Home;

/// <summary>Picks what grows, lights lamps and searches the bodies of bosses. That takes a moment, which a bar shows; whoever moves or is hit begins anew.</summary>
public sealed class Gathering : Behaviour
{
    private const double Duration = 2;

    /// <summary>In centimetres: by how much a body is wider than it was alive, and how far before it the hero stands. He still reaches it
    /// when a friend has that place, and he the next one.</summary>
    private const int CorpseMargin = 100, CorpseDistance = 20;

    private static Work? _work;

    /// <summary>The plant that the hero works at or goes to, and its kind.</summary>
    private static (int Sprite, int Kind)? _targetPlant;

    public SceneObject Panel = null!;
    public UILabel Text = null!;
    public GImgProgressBar Progress = null!;

    public static bool IsBusy => _work is { IsActive: true };

    /// <summary>What grows, lamps and bodies, when something comes of it now.</summary>
    public static bool CanGather(GSprite sprite) => !ArrivalAction.HasNoEffect(sprite)
        && (IsCorpse(sprite) || IsPlant(sprite) ? sprite.VLife > 0 : ArrivalAction.For(sprite).Action == ExtActionTypes.EXTACTION_CAIJI);

    /// <summary>Another player stands there already.</summary>
    public static bool IsOccupied(GSprite plant)
    {
        foreach (var other in ObjectsManager.SpriteList.Values)
            if (other is { SpriteType: GSpriteTypes.Other, VLife: > 0 } && Global.InCircle(other.Coordinate, plant.Coordinate, ArrivalAction.InteractionRange)) return true;
        return false;
    }

    /// <summary>What is left of a great foe.</summary>
    public static bool IsCorpse(GSprite sprite) => sprite is { SpriteType: GSpriteTypes.FakeRole, FakeRoleType: FakeRoleTypes.DeadBody };

    /// <summary>The hands reach it from here. Whoever has felled a great foe stands before its body, not in it.</summary>
    public static bool IsInReach(GSprite sprite, Point here) => Global.InCircle(sprite.Coordinate, here, ArrivalAction.InteractionRange + RadiusOf(sprite));

    public static bool IsPlant(GSprite sprite) => sprite is { SpriteType: GSpriteTypes.Monster, MonsterType: MonsterTypes.CaiJi };

    /// <summary>What the hand does there. Piglets are caught, letters picked up: the monster's row may say so, also for what is left of it.</summary>
    public static string PromptFor(GSprite sprite)
    {
        var usual = IsCorpse(sprite) ? "搜索{0}" : IsPlant(sprite) ? "采集{0}" : "点灯";
        return string.Format(Global.GetLang(FindMonsterRow(sprite) is { CaiJiName: { Length: > 0 } word } ? word : usual), sprite.DisplayName);
    }

    /// <summary>From too far away the hero goes there first.</summary>
    /// <param name="hasCome">He has, and stands as near as he can.</param>
    public static void Begin(GSprite sprite, bool hasCome = false)
    {
        if (IsBusy || !CanGather(sprite) || Global.Data.GameScene is not { Leader: { VLife: > 0 } leader } scene)
            return;
        // Whom a quest has led to where many grow has come to none of them yet.
        hasCome &= !IsPlant(sprite) || _targetPlant?.Sprite == sprite.RoleID;
        _targetPlant = IsPlant(sprite) ? (sprite.RoleID, sprite.ExtensionID) : null;
        if (IsInReach(sprite, leader.Coordinate))
        {
            if (!hasCome && ArrivalAction.For(sprite) is { IsGathering: true } errand)
            {
                scene.Approach(leader, sprite, errand, errand.Range);
                return;
            }
            scene.MovementControl.StopSteering();
            scene.StopMoving(leader);
            SendRequest(TCPGameServerCmds.CMD_SPR_CAIJI_START, new Work(leader, sprite.RoleID, Stage.Requested));
            return;
        }
        var place = RadiusOf(sprite) is > 0 and var half ? GScene.GetAStepPoint(sprite.Coordinate, leader.Coordinate, half + CorpseDistance) : sprite.Coordinate;
        // Who can come no nearer takes his time before he tries again.
        if (scene.AutoFindRoad(scene.MapCode, place, new ArrivalAction(ExtActionTypes.EXTACTION_CAIJI, sprite.RoleID - GScene.FirstNpcID)) && !hasCome) scene.ProcessAutoFindRoad();
    }

    /// <summary>The server's answer to either question. Whoever has turned to something else meanwhile is not called back.</summary>
    /// <param name="refusal">0 when it has agreed.</param>
    internal static void OnServerReply(int sprite, int refusal)
    {
        if (_work is not { IsActive: true, Stage: not Stage.Working and var stage, Hero: var hero } work || work.Sprite != sprite)
            return;
        _work = null;
        var there = ObjectsManager.FindSprite(sprite);
        if (refusal is not (0 or StdErrorCode.Error_Goods_Not_Find)) Commands.ShowError(refusal);
        // This one is done, or somebody else was quicker.
        else if (refusal != 0 || stage == Stage.Finished) QuestLog.GatherNext(there?.ExtensionID ?? 0);
        else
        {
            if (there != null) hero.Rotation = Global.FromToRotation(hero.Coordinate, there.Coordinate, hero.Rotation);
            hero.Action = GActions.Collect;
            _work = new Work(hero, sprite, Stage.Working);
        }
    }

    /// <summary>The row of what grows there, or of whose body it is.</summary>
    private static MonsterVO? FindMonsterRow(GSprite sprite) =>
        ConfigMonsters.GetMonsterXmlNodeByID(IsPlant(sprite) ? sprite.ExtensionID : IsCorpse(sprite) ? Global.Data.FakeRoles.GetValueOrDefault(sprite.FakeRoleID)?.BossID ?? 0 : 0);

    /// <summary>From the middle of a body to its end, in centimetres; 0 for all that is small.</summary>
    private static int RadiusOf(GSprite sprite) => IsCorpse(sprite) ? CorpseMargin + (int)(FindMonsterRow(sprite)?.CollideSize.Z * 50 ?? 0) : 0;

    private static void Stop()
    {
        _work = null;
        if (Global.Data.GameScene?.Leader is { Action: GActions.Collect } leader) leader.Action = GActions.Stand;
    }

    /// <summary>Somebody has struck the hero at his work: he defends himself against that one, then works on.</summary>
    internal static void OnHit()
    {
        var work = _work?.Sprite ?? 0;
        var kind = ObjectsManager.FindSprite(work)?.ExtensionID ?? 0;
        Stop();
        if (Global.Data.GameScene is { Targets.LastAttacker: { } attacker } scene) scene.AutoRetaliation.Start(attacker, () =>
        {
            if (ObjectsManager.FindSprite(work) is { } there && CanGather(there)) Begin(there);
            else QuestLog.GatherNext(kind);
        });
    }

    protected override void OnUpdate()
    {
        CheckTargetPlant();
        if (!IsBusy) _work = null;
        if (_work is { Stage: Stage.Working } done && GameTime.Time >= done.StartedAt + Duration)
        {
            Stop();
            SendRequest(TCPGameServerCmds.CMD_SPR_CAIJI_FINISH, new Work(done.Hero, done.Sprite, Stage.Finished));
        }
        var now = _work is { Stage: Stage.Working } ? _work : null;
        Progress.Percent = now == null ? 0 : (GameTime.Time - now.StartedAt) / Duration;
        Panel.SetActive(now != null);
        if (now != null && ObjectsManager.FindSprite(now.Sprite) is { } there) Text.text = PromptFor(there);
    }

    protected override void OnDestroyed() => (_work, _targetPlant) = (null, null);

    /// <summary>Somebody else was quicker: the hero goes on to the next one, unless the player has sent him elsewhere.</summary>
    private static void CheckTargetPlant()
    {
        if (_targetPlant is not { } aim || ObjectsManager.FindSprite(aim.Sprite) is { VLife: > 0 })
            return;
        // What he has taken himself is gone, too: there the answer leads him on.
        var worksThere = _work is { Stage: not Stage.Finished } work && work.Sprite == aim.Sprite;
        var isMeant = worksThere || IsWalkingTo(aim.Sprite);
        _targetPlant = null;
        if (!isMeant)
            return;
        Stop();
        QuestLog.GatherNext(aim.Kind);
    }

    private static bool IsWalkingTo(int sprite) =>
        Global.Data.AutoTravel is { ArrivalAction: { Action: ExtActionTypes.EXTACTION_CAIJI, TargetID: var plant } } way && plant == sprite - GScene.FirstNpcID
        && (way.Legs != null || StoryBoard.ContainStoryBoard(Global.Data.RoleID));

    private static void SendRequest(TCPGameServerCmds command, Work work)
    {
        _work = work;
        GameInstance.Game.Send(command, $"{work.Hero.RoleID}:{work.Sprite}", inWorld: true);
    }

    /// <summary>He has asked whether he may, works, or has told that he is done. Only between the answers he works.</summary>
    private enum Stage { Requested, Working, Finished }

    private sealed record Work(GSprite Hero, int Sprite, Stage Stage)
    {
        private readonly long _startActionTicks = Hero.LastActionTicks;

        public double StartedAt { get; } = GameTime.Time;

        /// <summary>Whoever walks or strikes has let go.</summary>
        public bool IsActive => Hero == Global.Data.GameScene?.Leader && Hero.VLife > 0
            && (Stage == Stage.Working ? Hero.Action == GActions.Collect : Hero.Action is not (GActions.Walk or GActions.Run or GActions.Magic) || Hero.LastActionTicks == _startActionTicks);
    }
}

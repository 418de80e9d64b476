using Dawnmere.Scripts.Quests;

namespace Dawnmere.Scripts.Home;

/// <summary>Picks what grows, lights lamps and searches the bodies of bosses. That takes a moment, which a bar shows; whoever moves or is hit begins anew.</summary>
public sealed class Gathering : Behaviour
{
    private const double Span = 2;
    private const int Reach = 300;

    private static (int Sprite, double Since)? s_work;

    /// <summary>The plant that the hero works at or goes to, and its kind.</summary>
    private static (int Sprite, int Kind)? s_aim;

    public SceneObject Plate = null!;
    public UILabel Text = null!;
    public GImgProgressBar Progress = null!;

    public static bool IsBusy => s_work != null;

    /// <summary>What grows is only taken, and a lamp lit, when a quest asks for it: nothing else would come of it.</summary>
    public static bool IsFor(GSprite sprite) => IsBody(sprite) ? sprite.VLife > 0 : IsPlant(sprite) ? sprite.VLife > 0 && Global.IsWanted(sprite.ExtensionID) : sprite.SpriteType == GSpriteTypes.NPC
        && Global.GetCaiJiTaskID(sprite.ExtensionID) is > 0 and var quest && Global.GetTaskDataByID(quest) is { DoingTaskVal1: 0 };

    /// <summary>Another player stands there already.</summary>
    public static bool IsTaken(GSprite plant)
    {
        foreach (var other in ObjectsManager.SpriteList.Values)
            if (other is { SpriteType: GSpriteTypes.Other, VLife: > 0 } && Global.InCircle(other.Coordinate, plant.Coordinate, Reach)) return true;
        return false;
    }

    private static bool IsBody(GSprite sprite) => sprite is { SpriteType: GSpriteTypes.FakeRole, FakeRoleType: FakeRoleTypes.DeadBody };

    public static bool IsPlant(GSprite sprite) => sprite is { SpriteType: GSpriteTypes.Monster, MonsterType: MonsterTypes.CaiJi };

    /// <summary>What the hand does there. Piglets are caught, letters picked up: the monster's row may say so.</summary>
    public static string WordFor(GSprite sprite) => string.Format(Global.GetLang(IsBody(sprite) ? "搜索{0}" : !IsPlant(sprite) ? "点灯"
        : ConfigMonsters.GetMonsterXmlNodeByID(sprite.ExtensionID) is { CaiJiName: { Length: > 0 } word } ? word : "采集{0}"), Global.GetLang(sprite.VSName ?? ""));

    /// <summary>From too far away the hero goes there first.</summary>
    public static void Begin(GSprite sprite)
    {
        if (IsBusy || !IsFor(sprite) || Global.Data.GameScene is not { Leader: { VLife: > 0 } leader } scene)
            return;
        s_aim = IsPlant(sprite) ? (sprite.RoleID, sprite.ExtensionID) : null;
        if (Global.InCircle(sprite.Coordinate, leader.Coordinate, Reach))
        {
            Send(TCPGameServerCmds.CMD_SPR_CAIJI_START, sprite.RoleID);
            return;
        }
        scene.AutoFindRoad(scene.MapCode, sprite.Coordinate, new Errand(ExtActionTypes.EXTACTION_CAIJI, sprite.RoleID - GScene.FirstNpc));
    }

    /// <summary>The server has agreed.</summary>
    internal static void Start(int sprite)
    {
        if (Global.Data.GameScene?.Leader is not { } leader)
            return;
        if (ObjectsManager.FindSprite(sprite) is { } there) leader.Rotation = Global.FromToRotation(leader.Coordinate, there.Coordinate, leader.Rotation);
        leader.Action = GActions.Collect;
        s_work = (sprite, GameTime.Time);
    }

    internal static void End()
    {
        s_work = null;
        if (Global.Data.GameScene?.Leader is { Action: GActions.Collect } leader) leader.Action = GActions.Stand;
    }

    /// <summary>Somebody has struck the hero at his work: he defends himself against that one, then works on.</summary>
    internal static void Disturb()
    {
        var work = s_work?.Sprite ?? 0;
        var kind = ObjectsManager.FindSprite(work)?.ExtensionID ?? 0;
        End();
        if (Global.Data.GameScene is { Targets.Attacker: { } attacker } scene) scene.Defence.Begin(attacker, () =>
        {
            if (ObjectsManager.FindSprite(work) is { } there && IsFor(there)) Begin(there);
            else QuestBook.GoOnGathering(kind);
        });
    }

    protected override void OnUpdate()
    {
        LookOut();
        var work = s_work;
        // Whoever walks or strikes has let go.
        if (work != null && Global.Data.GameScene?.Leader is not { Action: GActions.Collect }) s_work = work = null;
        Plate.SetActive(work != null);
        if (work is not { } now)
            return;
        var share = (GameTime.Time - now.Since) / Span;
        Progress.Percent = Math.Min(1, share);
        Text.text = Global.GetLang(ObjectsManager.FindSprite(now.Sprite) is not { } there || !IsPlant(there) && !IsBody(there) ? "正在点灯" : IsBody(there) ? "正在搜索" : "正在采集");
        if (share < 1)
            return;
        End();
        Send(TCPGameServerCmds.CMD_SPR_CAIJI_FINISH, now.Sprite);
    }

    protected override void OnDestroyed() => (s_work, s_aim) = (null, null);

    /// <summary>Somebody else was quicker: the hero goes on to the next one, unless the player has sent him elsewhere.</summary>
    private static void LookOut()
    {
        if (s_aim is not { } aim || ObjectsManager.FindSprite(aim.Sprite) is { VLife: > 0 })
            return;
        var isMeant = s_work?.Sprite == aim.Sprite || Global.Data.Journey is { Legs: not null, Errand: { Action: ExtActionTypes.EXTACTION_CAIJI, Whom: var plant } } && plant == aim.Sprite - GScene.FirstNpc;
        s_aim = null;
        if (!isMeant)
            return;
        End();
        QuestBook.GoOnGathering(aim.Kind);
    }

    private static void Send(TCPGameServerCmds command, int sprite) => GameInstance.Game.Send(command, $"{Global.Data.roleData!.RoleID}:{sprite}", inWorld: true);
}

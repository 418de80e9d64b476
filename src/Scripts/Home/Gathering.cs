namespace Dawnmere.Scripts.Home;

/// <summary>Picks what grows and lights lamps. That takes a moment, which a bar shows; whoever moves or is hit begins anew.</summary>
public sealed class Gathering : Behaviour
{
    private const double Span = 2;
    private const int Reach = 300;

    private static (int Sprite, double Since)? s_work;

    public SceneObject Plate = null!;
    public UILabel Text = null!;
    public GImgProgressBar Progress = null!;

    public static bool IsBusy => s_work != null;

    /// <summary>What grows can always be taken, a lamp only be lit when a quest asks for it.</summary>
    public static bool IsFor(GSprite sprite) => IsPlant(sprite) ? sprite.VLife > 0 : sprite.SpriteType == GSpriteTypes.NPC
        && Global.GetCaiJiTaskID(sprite.ExtensionID) is > 0 and var quest && Global.GetTaskDataByID(quest) is { DoingTaskVal1: 0 };

    public static bool IsPlant(GSprite sprite) => sprite is { SpriteType: GSpriteTypes.Monster, MonsterType: MonsterTypes.CaiJi };

    /// <summary>From too far away the hero goes there first.</summary>
    public static void Begin(GSprite sprite)
    {
        if (IsBusy || !IsFor(sprite) || Global.Data.GameScene is not { Leader: { VLife: > 0 } leader } scene)
            return;
        if (Global.InCircle(sprite.Coordinate, leader.Coordinate, Reach))
        {
            Send(TCPGameServerCmds.CMD_SPR_CAIJI_START, sprite.RoleID);
            return;
        }
        (Global.Data.TargetNpcID, Global.Data.TargetMonsterID) = (sprite.ExtensionID, sprite.ExtensionID);
        scene.AutoFindRoad(scene.MapCode, sprite.Coordinate, 0, IsPlant(sprite) ? ExtActionTypes.EXTACTION_CAIJIMonster : ExtActionTypes.EXTACTION_CAIJI, 0);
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

    /// <summary>Somebody has struck the hero at his work: he defends himself.</summary>
    internal static void Disturb()
    {
        End();
        Global.Data.GameScene?.StartAutoFight(-1, false);
    }

    protected override void OnUpdate()
    {
        var work = s_work;
        // Whoever walks or strikes has let go.
        if (work != null && Global.Data.GameScene?.Leader is not { Action: GActions.Collect }) s_work = work = null;
        Plate.SetActive(work != null);
        if (work is not { } now)
            return;
        var share = (GameTime.Time - now.Since) / Span;
        Progress.Percent = Math.Min(1, share);
        Text.text = Global.GetLang(ObjectsManager.FindSprite(now.Sprite) is { } there && IsPlant(there) ? "正在采集" : "正在点灯");
        if (share < 1)
            return;
        End();
        Send(TCPGameServerCmds.CMD_SPR_CAIJI_FINISH, now.Sprite);
    }

    protected override void OnDestroyed() => s_work = null;

    private static void Send(TCPGameServerCmds command, int sprite) => GameInstance.Game.Send(command, $"{Global.Data.roleData!.RoleID}:{sprite}", inWorld: true);
}
